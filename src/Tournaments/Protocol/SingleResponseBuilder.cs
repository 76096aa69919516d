using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>Reads a response, and rejects it if it is invalid or does not fit the saved one.</summary>
public sealed class SingleResponseBuilder(IJsonProvider jsonProvider, TournamentsManagerData data)
{
    public BackendSingleResponse? BuildResponseData(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return null;
        BackendSingleResponse? response;
        try
        {
            response = jsonProvider.FromJson<BackendSingleResponse>(text);
        }
        catch (Exception damage)
        {
            World.Current.Log.Error($"[tournaments] The response cannot be read: {damage.Message}");
            return null;
        }
        if (response is null)
            return null;
        return (data.SingleResponse is { } known ? FitsSaved(known, response) : IsComplete(response)) ? response : null;
    }

    private static bool IsComplete(BackendSingleResponse response) =>
        !string.IsNullOrEmpty(response.UserName)
        && response.Application is not null
        && response.Tournament is null or { IsValid: true, Info: not null }
        && response.TournamentResult is null or { IsValid: true, Info: not null };

    /// <summary>
    /// Returns whether a response can follow the saved one. Another tournament may only come together with the result
    /// of the current one.
    /// </summary>
    private static bool FitsSaved(BackendSingleResponse known, BackendSingleResponse response)
    {
        if (
            response.TournamentResult is { } result
            && !response.IsForceKill
            && (!result.IsValid || known.Tournament?.Uuid != result.Uuid)
        )
            return false;
        if (response.Tournament is not { } tournament)
            return true;
        return tournament.IsValid
            && (
                response.TournamentResult is not null
                || known.Tournament is null
                || known.Tournament.Uuid == tournament.Uuid
            );
    }
}
