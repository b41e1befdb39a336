namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>The two-coloured chip of the tag that the player has given a friend.</summary>
public sealed class FriendTagItem : Component
{
    [FromTemplate] Image? firstImage;
    [FromTemplate] Image? secondImage;
    [FromTemplate] Label? nameLabel;
    [FromTemplate] FriendTagColorHolder colorHolder = null!;

    SerialDisposable? following;

    /// <summary>Shows the tag that this player has, and each that follows.</summary>
    public void Follow(string mycode) =>
        (following ??= new SerialDisposable().AddTo(this)).Disposable = Relation.With(mycode).Tag.Subscribe(Setup);

    /// <summary>Hides the chip of a friend without a tag.</summary>
    public void Setup(FriendTagID tag)
    {
        Node.Active = tag != FriendTagID.TagNone;
        if (Node.Active) UpdateTag(tag);
    }

    public void Setup(FriendTagID tag, string name)
    {
        UpdateTag(tag);
        UpdateName(name);
    }

    public void Setup(FriendTagID tag, Observable<string> nameProperty) => Setup(Observable.Return(tag), nameProperty);

    public void Setup(Observable<FriendTagID> tagProperty, Observable<string> nameProperty)
    {
        tagProperty.Subscribe(UpdateTag).AddTo(this);
        nameProperty.Subscribe(UpdateName).AddTo(this);
    }

    public void UpdateTag(FriendTagID tag)
    {
        var (first, second) = colorHolder.Get(tag);
        firstImage?.Color = first;
        secondImage?.Color = second;
    }

    public void UpdateName(string name) => nameLabel?.Text = name;
}
