using KivoChess.Content;

namespace KivoChess.Awards;

/// <summary>The service that knows all awards there are.</summary>
public sealed class AwardsServerLink : ServiceLink
{
    public override string ModuleName => "Awards";
}

/// <summary>The service that knows which of them a player has.</summary>
public sealed class UserProfileServerLink : ServiceLink
{
    public override string ModuleName => "UserProfile";
}
