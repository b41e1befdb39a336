namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;

/// <summary>A presentation of received items. It can't be skipped; once it has ended, a tap anywhere finishes it.</summary>
public abstract class ItemPresentationLayer : AbstractSubLayer
{
    [FromTemplate] Node tapHint = null!;

    bool awaitsTap, staysOpen;
    Action? onFinish;

    /// <summary>What has no rarity is presented like a normal item.</summary>
    protected static ItemRarity Presentable(ItemRarity rarity) => (ItemRarity)Math.Clamp((int)rarity, 1, (int)ItemRarity.SuperRare);

    /// <param name="notClose">The tap calls <paramref name="finish"/> and leaves the screen open for its owner to close.</param>
    protected void Begin(ItemRarity jingle, bool notClose, Action? finish)
    {
        AwaitTap(false);
        staysOpen = notClose;

        // Whoever began an earlier presentation here still waits to hear of its end.
        onFinish += finish;
        PlayJingle(jingle switch
        {
            ItemRarity.SuperRare => JingleType.ItemGetSuperRare.ToName(),
            ItemRarity.Rare => JingleType.ItemGetRare.ToName(),
            _ => JingleType.ItemGetNormal.ToName(),
        });
    }

    /// <summary>Nothing follows on this screen any more, so the tap closes it.</summary>
    public void EndSequence() => staysOpen = false;

    protected override bool TakesBackWhileLocked => true;

    protected void AwaitTap(bool awaits) => awaitsTap = tapHint.Active = awaits;

    protected override void OnBack(BackReason reason)
    {
        if (!awaitsTap) return;

        if (!staysOpen) base.OnBack(reason);
        else
        {
            AwaitTap(false);
            Finish();
        }
    }

    protected override async Task OnClose(bool force)
    {
        await base.OnClose(force);
        Finish();
    }

    void Finish()
    {
        var finish = onFinish;
        onFinish = null;
        finish?.Invoke();
    }
}
