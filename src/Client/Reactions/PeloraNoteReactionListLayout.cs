namespace Varnel.Ostrel.Reactions;

/// <summary>The kinds of stamps that an entry has got, each behind the one before, and their total.</summary>
public sealed class PeloraNoteReactionListLayout : Component
{
    [FromTemplate] Q7Button openDetailButton = null!;
    [FromTemplate] Image iconTemplate = null!;
    [FromTemplate] Label countText = null!;
    [FromTemplate] PeloraNoteReactionSpriteHolder spriteHolder = null!;

    /// <summary>From one icon to the next, and from the last to the total.</summary>
    [FromTemplate] float step = 30, textOffset = 55;

    readonly List<Image> icons = [];

    public Observable<Unit> OpenDetailObservable => openDetailButton.Clicked;

    public void UpdateData(ReactionList reactions)
    {
        var total = reactions.GetTotalCount();
        openDetailButton.Node.Active = countText.Node.Active = total > 0;
        countText.Text = $"{total}";

        var count = 0;
        foreach (var sprite in reactions.GetAllReactionType().Select(spriteHolder.Get).OfType<Sprite>())
        {
            if (count == icons.Count) AddIcon();
            icons[count++].Sprite = sprite;
        }
        for (var i = 0; i < icons.Count; i++) icons[i].Node.Active = i < count;
        countText.Box.Shift = new((count - 1) * step + textOffset, 0);
    }

    void AddIcon()
    {
        var icon = iconTemplate.Clone(iconTemplate.Node.Parent);
        icon.Box.Shift = new(icons.Count * step, 0);
        icon.Node.Index = 0;
        icons.Add(icon);
    }
}
