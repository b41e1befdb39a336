/*
 * Plays a pair in the look of its higher rarity. Play shows the fitting Look, fills both cards and
 * starts that look's timeline; the handlers set in OnOpen let the base class accept the closing
 * tap once the timeline stops.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>Presents a pair of received items side by side, as the rarer of them deserves.</summary>
[Screen(SubLayerType.ItemGetBivar, LayerType.Front, LayerStyle.Popup)]
public sealed class ItemGetBivarLayer : ItemPresentationLayer
{
    [FromTemplate] List<Look> looks = [];
    [FromTemplate] Animator backAnimation = null!;
    [FromTemplate] ItemCard left = null!;
    [FromTemplate] ItemCard right = null!;

    public void Play(IReadOnlyList<UserItemData> rewards, Action? onFinish, bool notClose = false)
    {
        // A normal item beside a super rare one gets the super rare look and jingle. Each reward
        // needs a master here.
        var rarity = Presentable(rewards.Max(reward => reward.Master!.Rarity));
        foreach (var look in looks)
        {
            look.Director.Stop();
            look.Root.Active = look.Rarity == rarity;
        }
        // Begin turns the tap off, so it follows the stopping of the directors, whose Stopped
        // handlers turn it on.
        Begin(rarity, notClose, onFinish);
        Show(left, rewards[0]);
        Show(right, rewards[1]);

        // Single throws unless exactly one look has this rarity, so the template needs one for
        // each value that Presentable can return.
        var chosen = looks.Single(look => look.Rarity == rarity);
        backAnimation.Play(chosen.Background);
        chosen.Director.Play();
    }

    public void PlayNotClose(IReadOnlyList<UserItemData> rewards, Action? onFinish) => Play(rewards, onFinish, notClose: true);

    protected override Task OnOpen()
    {
        foreach (var look in looks) look.Director.Stopped.Subscribe(_ => AwaitTap(true)).AddTo(this);
        return base.OnOpen();
    }

    static void Show(ItemCard side, UserItemData item) => side.Show(item.Master!, item.Master!.Name, count: "", item.IsNew);

    sealed class Look
    {
        [FromTemplate] public ItemRarity Rarity { get; init; }
        [FromTemplate] public Node Root { get; init; } = null!;

        /// <summary>The presentation ends when it has run out.</summary>
        [FromTemplate] public Timeline Director { get; init; } = null!;

        /// <summary>A state of the background's animator.</summary>
        [FromTemplate] public string Background { get; init; } = "";
    }
}
