namespace KivoChess.Service;

/// <summary>Who answers what. Each feature maps its own paths below the one that is named here.</summary>
internal static class FeatureEndpoints
{
    public static void Map(IEndpointRouteBuilder paths, ServiceParts parts)
    {
        foreach (var mirror in Mirrors.Paths) paths.MapGet($"{mirror}/{{**path}}", parts.Packs.SendFile);
        ContentEndpoints.Map(paths.MapGroup("content/api/v2"), parts);
        EventsEndpoints.Map(paths.MapGroup("events/api"), parts);
        var awards = new AwardsCatalogue(parts);
        AwardsEndpoints.Map(paths.MapGroup("awards/api/v1"), parts, awards);
        UserAwardsEndpoints.Map(paths.MapGroup("profile/api/v1"), parts, awards);
        DailyChallengeEndpoints.Map(paths.MapGroup("daily/api/v1"), parts);
        TournamentsEndpoints.Map(paths.MapGroup("tournaments"), parts);
    }
}
