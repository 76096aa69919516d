using KivoChess.Content;

namespace KivoChess.Awards;

/// <summary>Address of the service with the catalogue of all awards.</summary>
public sealed class AwardsServerLink : ServiceLink
{
    public override string ModuleName => "Awards";
}

/// <summary>Address of the service with the awards of each player.</summary>
public sealed class UserProfileServerLink : ServiceLink
{
    public override string ModuleName => "UserProfile";
}
