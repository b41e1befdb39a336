/*
 * A list row that Setup ties to its list and buttons; UpdateData then fills it with the user at an
 * index, and taps raise that user through the list's signals.
 */
namespace Varnel.Ostrel.Reactions;

using Varnel.Ostrel.Friends;

/// <summary>The row of a player who has given a stamp.</summary>
public sealed class PeloraNoteReactionUserLayout : Component, IListItem
{
    [FromTemplate] PlayerPlate writer = null!;
    [FromTemplate] Q7Button visitButton = null!, profileButton = null!;

    PeloraNoteReactionUserListLayout list = null!;
    PeloraNoteReactionUserData user = null!;

    public void Setup(PeloraNoteReactionUserListLayout list)
    {
        this.list = list;
        // Reads the field at the time of the tap, so a refilled row reports the user it shows now.
        visitButton.Clicked.Subscribe(_ => list.VisitSubject.Raise(user)).AddTo(this);
        profileButton.Clicked.Subscribe(_ => list.ProfileSubject.Raise(user)).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        user = list.Users[index];
        writer.Show(user.Nickname, user.ThumbUrl1, user.ThumbUrl2, user.BadgeId, user.Mycode);
        visitButton.Node.Active = !user.IsMe;
        return true;
    }
}
