/*
 * Draws one TagInfo as a chip whose name and images take the colour of the tag's type, and reports
 * that tag when pressed.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Memories;

/// <summary>A tag's chip. Without a tag it hides.</summary>
public sealed class PhotoTagItem : Component
{
    [FromTemplate] Label nameLabel = null!;
    [FromTemplate] Image tagImage = null!, subImage = null!;
    [FromTemplate] Label? postCountLabel = null;
    [FromTemplate] Q7Button? button = null;
    [FromTemplate] AlbumTagSpriteHolder holder = null!;

    TagInfo tag = new();

    /// <summary>
    /// The tag is read at the press, so a reused chip reports what it shows now. Without a button,
    /// nothing is reported.
    /// </summary>
    public Observable<TagInfo> Selected => button?.Clicked.Select(_ => tag) ?? Observable.Empty<TagInfo>();

    /// <param name="lessCount">Fewer posts than this aren't told exactly.</param>
    public void UpdateTag(TagInfo shown, int lessCount = 0)
    {
        tag = shown;
        Node.Active = tag.Type != MemoriesTagType.None;

        var (sprite, color) = holder.Get(tag.Type);
        nameLabel.Text = tag.Name;
        nameLabel.Color = tagImage.Color = subImage.Color = color;
        tagImage.Sprite = sprite;
        // With lessCount 10, a count of 9 reads as fewer than 10, and 10 is told exactly.
        postCountLabel?.Text = tag.Count < lessCount ? $"投稿{lessCount}件未満" : $"投稿数{tag.Count}件";
    }
}
