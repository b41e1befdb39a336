namespace Varnel.Ostrel.Server.World;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.ActiveMenu;
using Varnel.Ostrel.Proto.Master;

/// <summary>The game's numbers, from <c>rules.json</c>, and what a new player begins with.</summary>
/// <param name="Settings">What clients know of the rules, as one of their master tables.</param>
/// <param name="Limits">The limits that items can raise.</param>
public sealed record Rules(
    ClientRules Client,
    SignInRules SignIn,
    StartRules Start,
    LevelRules Levels,
    TreeRules Tree,
    CareRules Care,
    BookRules Books,
    UserMaxCountInfo Limits,
    IReadOnlyList<ActiveMenuList> Banners,
    ClientSettingMstReplyV2 Settings)
{
    public static Rules Read(string path) => DocumentJson.ReadFile<Rules>(path);
}
