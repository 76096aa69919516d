using KivoChess.Core;

namespace KivoChess.DailyChallenge;

/// <summary>A month's pack could not be had.</summary>
/// <param name="Id">The month's key; null when the service has no such month.</param>
public sealed record PackageFallbackData(string? Id = null, IFallbackData? InternalFallBackData = null) : IFallbackData
{
    public int Code => 0;
}
