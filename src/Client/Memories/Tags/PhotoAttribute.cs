namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.Memories;

/// <summary>A photo's comment and tag, or the tag and item that photos are searched by. "No tag" is a tag without a type.</summary>
public sealed class PhotoAttribute(string comment = "", TagInfo? tag = null, ClientItemMst? item = null)
{
    public PhotoAttribute(PhotoAttribute other) : this(other.Comment, other.Tag.Value, other.Item.Value) { }

    public string Comment { get; set; } = comment;
    public Property<TagInfo> Tag { get; } = new(tag ?? new());
    public Property<ClientItemMst?> Item { get; } = new(item);

    public bool HasTag => Tag.Value.Type != MemoriesTagType.None;

    public void CopyFrom(PhotoAttribute other)
    {
        Comment = other.Comment;
        Tag.Value = other.Tag.Value;
        Item.Value = other.Item.Value;
    }

    public void Clear() => CopyFrom(new());
}
