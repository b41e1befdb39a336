namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Memories;

/// <summary>A photo in a list.</summary>
/// <param name="lastOpenTime">What was saved later is new.</param>
public sealed class AlbumLayoutItemData(
    ThumbnailPhotoInfo info, AlbumMainCategory category, long lastOpenTime, bool deleteCheck,
    ReadOnlyReactiveProperty<AlbumDeleteMode> deleteMode)
{
    public string PhotoId => info.PhotoId;
    public string PhotoUrl => info.ThumbUrl;
    public UserInfo UserInfo => info.UserInfo ?? new();
    public string CompanionMycode => info.CompanionMycode;
    public bool Notice => info.SaveDate > lastOpenTime;
    public bool ShowName => !category.IsAlbum();
    public bool ShowReaction => category != AlbumMainCategory.Edit;

    /// <summary>Only the own album shows from the beginning what is locked; other lists show what the player locks meanwhile.</summary>
    public Property<bool> Locked { get; } = new(info.Locked && category == AlbumMainCategory.Edit);
    public Property<int> ReactionCount { get; } = new(info.ReactionCount);
    public Property<ReactionType> SelfReaction { get; } = new(info.Reaction);
    public Property<bool> DeleteCheck { get; } = new(deleteCheck);
    public ReadOnlyReactiveProperty<AlbumDeleteMode> DeleteMode => deleteMode;
}
