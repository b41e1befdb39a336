namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>One edit of a tag: its new name, and the friends who get or lose it, by their codes.</summary>
public sealed class EditTagParam(FriendTagID target, string tagName)
{
    public EditTagParam(EditTagParam other) : this(other.Target, other.TagName) => ChangeList = new(other.ChangeList);

    public FriendTagID Target => target;
    public string TagName { get; set; } = tagName;
    public Dictionary<string, ChangeTagParam> ChangeList { get; } = [];
}
