/*
 * Turns one help filter into a set of toggles and back again, with AvailableForHelp standing for
 * all the normal kinds at once.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>Which trees the player wants to help with.</summary>
public sealed class FriendListFilterSelector : Component
{
    [FromTemplate] List<FriendListHelpFilterItem> helpItems = [];

    public void UpdateToggles(FriendFilterHelp help)
    {
        // AvailableForHelp switches every toggle on; another value switches on just the toggle of
        // its own type. No change events are raised.
        foreach (var item in helpItems) item.Toggle.SetIsOnWithoutNotify(help == FriendFilterHelp.AvailableForHelp || help == item.Type);
    }

    public FriendFilterHelp GetFriendFilterHelp()
    {
        var chosen = helpItems.Where(item => item.Toggle.On).Select(item => item.Type).ToList();
        // With every normal kind on, the result is AvailableForHelp. Otherwise it is the first
        // chosen type in the template's order, or the enum's zero value if none is on.
        return FriendDefines.AllNormalFilterHelp.All(chosen.Contains) ? FriendFilterHelp.AvailableForHelp : chosen.FirstOrDefault();
    }

    sealed class FriendListHelpFilterItem
    {
        [FromTemplate] public Q7Toggle Toggle { get; init; } = null!;
        [FromTemplate] public FriendFilterHelp Type { get; init; }
    }
}
