using KivoChess.Core;

namespace KivoChess.DailyChallenge;

/// <summary>Error for a pack that could not be downloaded.</summary>
/// <param name="Id">Key of the month, or null if the service does not have the month.</param>
public sealed record PackageFallbackData(string? Id = null, IFallbackData? InternalFallBackData = null) : IFallbackData
{
    public int Code => 0;
}
