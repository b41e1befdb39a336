namespace Varnel.Ostrel.Friends;

/// <summary>A friend to mark with the tag that is being edited.</summary>
public sealed class FriendListLayoutItemTag : FriendListLayoutItem
{
    [FromTemplate] Q7Button toggleButton = null!;
    [FromTemplate] Node toggleOn = null!;

    protected override IEnumerable<(Q7Button, FriendActionType)> Buttons => [(toggleButton, FriendActionType.TagSelect)];

    protected override void Show(LayoutData data) => data.TagSelect.Subscribe(on => toggleOn.Active = on).AddTo(Binding);
}
