namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

/// <summary>A theme's screen, and what it needs before it can show.</summary>
/// <param name="Flow">Hears what the screen reports.</param>
/// <param name="Id">Under which its story and its preview count as seen.</param>
/// <param name="Status">The kind of list from which it was opened.</param>
public sealed record ThemePage(ThemeFlow Flow, string Id, IShopSelector Selector, LootBoxStatusType Status, ShopHeaderView Headers)
{
    /// <summary>The store from which the theme was reached, and to which it returns; empty for the lists.</summary>
    public string UndoStoreId { get; init; } = "";

    /// <summary>The player comes back from a draw or a purchase.</summary>
    public bool IsReturn { get; init; }

    /// <summary>All that the stage and the lists show.</summary>
    public IEnumerable<string> ItemIds { get; init; } = [];

    /// <summary>The pictures' addresses; some may be empty.</summary>
    public string[] Pictures { get; init; } = [];

    /// <summary>Of the master's story, which plays by itself at the first visit.</summary>
    public string StoryId { get; init; } = "";

    /// <summary>What the two in the story wear.</summary>
    public IReadOnlyList<Coordinate>? StoryOutfits { get; init; }

    /// <summary>A story that is due counts as seen.</summary>
    public bool SkipsStory { get; init; }

    /// <summary>At the first visit a room item plays its animation.</summary>
    public bool HasPreview { get; init; }

    /// <summary>Null for a theme that is open to everybody.</summary>
    public LockedPageInfo? Lock { get; init; }
}
