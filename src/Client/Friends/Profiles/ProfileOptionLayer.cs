/*
 * Offers the actions that fit the relation to a player and hands the chosen one back as a task.
 * Setup shows or hides the template's buttons by asking Offers, which holds all the rules and
 * needs no layer. ChooseAsync then waits for a click.
 */
namespace Varnel.Ostrel.Friends;

/// <summary>A profile's further actions. Each of its buttons closes it.</summary>
[Screen(SubLayerType.ProfileOption, LayerType.Middle, LayerStyle.Sheet)]
public sealed class ProfileOptionLayer : AbstractSubLayer
{
    [FromTemplate] List<Entry> options = [];

    public void Setup(bool isFriend, bool isBlocking, bool isLockDown, bool isMyself)
    {
        foreach (var entry in options) entry.Button.Node.Active = Offers(entry.Type, isFriend, isBlocking, isLockDown, isMyself);
        // The lowest visible entry has no dividing line. This relies on the list being in display
        // order, on the loop above having run, and on at least one entry being visible.
        options.FindLast(entry => entry.Button.Node.Active)!.Button.Node.Find("common_line_dot")!.Active = false;
    }

    /// <summary>Ends as cancelled if the menu closes without a choice.</summary>
    public Task<ProfileOption> ChooseAsync() => AnswerAsync<ProfileOption>(answer =>
        options.Select(entry => entry.Button.Clicked.Select(_ => entry.Type)).Merge().Subscribe(answer).AddTo(this));

    /// <summary>
    /// The order of the cases matters: once the first two have dealt with the own profile, the rest
    /// need only think of others. A hidden friend who isn't blocked gets FriendDelete, Unblock,
    /// LockDown and Report; a blocked stranger only UnlockDown and Report.
    /// </summary>
    public static bool Offers(ProfileOption option, bool isFriend, bool isBlocking, bool isLockDown, bool isMyself) => option switch
    {
        ProfileOption.EditProfile or ProfileOption.ReceivedLike => isMyself,
        _ when isMyself => false,
        ProfileOption.FriendPoint or ProfileOption.FriendTag => isFriend && !isBlocking && !isLockDown,
        ProfileOption.FriendDelete => isFriend,
        ProfileOption.Block => !isBlocking && !isLockDown,
        ProfileOption.Unblock => isBlocking && !isLockDown,
        ProfileOption.LockDown => !isLockDown,
        ProfileOption.UnlockDown => isLockDown,
        _ => true,
    };

    protected override void OnCreate()
    {
        foreach (var entry in options) entry.Button.Clicked.Subscribe(_ => Close()).AddTo(this);
    }

    sealed class Entry
    {
        [FromTemplate] public ProfileOption Type { get; init; }
        [FromTemplate] public Q7Button Button { get; init; } = null!;
    }
}
