namespace KivoChess.Service;

/// <summary>
/// Adds the endpoints of all features. This class sets a prefix for each feature, and the feature defines its own paths
/// below it.
/// </summary>
internal static class AllEndpoints
{
    public static void Map(IEndpointRouteBuilder paths, ServiceParts parts)
    {
        foreach (var mirror in Mirrors.Paths)
            paths.MapGet($"{mirror}/{{**path}}", parts.Packs.SendFile);
        ContentEndpoints.Map(paths.MapGroup("content/api/v2"), parts);
        EventsEndpoints.Map(paths.MapGroup("events/api"), parts);
        var awards = new AwardsCatalogue(parts);
        AwardsEndpoints.Map(paths.MapGroup("awards/api/v1"), parts, awards);
        UserAwardsEndpoints.Map(paths.MapGroup("profile/api/v1"), parts, awards);
        DailyChallengeEndpoints.Map(paths.MapGroup("daily/api/v1"), parts);
        TournamentsEndpoints.Map(paths.MapGroup("tournaments"), parts);
    }
}
