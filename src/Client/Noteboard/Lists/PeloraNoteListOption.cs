namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;

/// <summary>How a list shows its entries.</summary>
public sealed class PeloraNoteListOption
{
    /// <summary>The thread of one of the player's own pages.</summary>
    public bool IsOwnerNote { get; init; }

    public bool IsShowProfile { get; init; }
    public bool IsShowLock { get; init; }
    public bool IsShowClip { get; init; }
    public bool IsShowPin { get; init; }
    public bool IsShowCommentText { get; init; }
    public bool IsShowCopyButton { get; init; }

    /// <summary>Marks each page as the player's own or the partner's.</summary>
    public bool IsShowOwner { get; init; }

    public PeloraNoteOptionButtonType ShowOtherButtonType { get; init; }
    public bool IgnoreSelectPage { get; init; }
    public bool IgnoreSelectItem { get; init; }

    /// <summary>In the friends' feed, pages made after <see cref="LastOpenFriendNoteListTime"/> are marked as new.</summary>
    public PeloraNoteFilterType? FilterType { get; init; }

    public long LastOpenFriendNoteListTime { get; init; }

    /// <summary>The last of the pinned pages that the list begins with, or -1.</summary>
    public int PinTailIndex { get; private set; } = -1;

    public int LoadedTailIndex { get; private set; } = -1;
    public bool IsAllLoaded { get; private set; }

    /// <summary>Brings up to date what follows from the entries. The list calls it before each redraw.</summary>
    public void Refresh(IReadOnlyList<PeloraNoteData> entries, int nextOffset)
    {
        if (IsShowPin) PinTailIndex = entries.TakeWhile(entry => entry.Pinned).Count() - 1;
        LoadedTailIndex = entries.Count - 1;
        IsAllLoaded = nextOffset == -1;
    }
}
