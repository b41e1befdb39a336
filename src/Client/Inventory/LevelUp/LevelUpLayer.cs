/*
 * Runs as a chain of steps: CelebrateAsync shows the avatars and the level, and PlayStepAsync
 * calls Advance when its panel has run out, which starts the next one. A tap calls the same
 * Advance early. The waiting PlayStepAsync then finds that step has changed and stops without
 * advancing again. With two rewards step goes -1, 0, 1, 2, and at 2 the hint appears and a tap
 * closes the screen.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>Celebrates a new level with both avatars, then presents its rewards one by one. A tap skips ahead or closes it.</summary>
[Screen(SubLayerType.LevelUp, LayerType.Front, LayerStyle.Popup)]
public sealed class LevelUpLayer : AbstractSubLayer
{
    /// <summary>Each step ignores taps for this long, so that a hasty finger doesn't skip it unseen.</summary>
    const double UnskippableSeconds = 1;
    const int LevelStep = -1;

    [FromTemplate] Animator levelupObj = null!;
    [FromTemplate] Animator itemgetObj = null!;
    [FromTemplate] CheeringAvatars avatars = null!;
    [FromTemplate] ItemCard card = null!;

    /// <summary>The ones first.</summary>
    [FromTemplate] Image[] digits = [];
    [FromTemplate] NumberSpriteHolder numberSprites = null!;
    [FromTemplate] Node tapHint = null!;

    UserItemData[] items = [];
    Action? onComplete;

    /// <summary>The level, then the index of each reward, then their count.</summary>
    int step = LevelStep;
    /// <summary>
    /// The maximum blocks taps until the first panel starts, and again once closing has begun.
    /// </summary>
    double skippableAt = double.MaxValue;

    protected override LayerTransitionType InTransitionType => LayerTransitionType.FADE_IN;
    protected override bool TakesBackWhileLocked => true;

    public void Setup(int level, IEnumerable<UserItemData> items, IReadOnlyList<Coordinate> coordinates, Action? onComplete)
    {
        // Advance relies on each remaining item having a master.
        this.items = [.. items.Where(item => item.Master != null)];
        this.onComplete += onComplete;
        CelebrateAsync(level, coordinates).Forget(Gone);
    }

    protected override void OnBack(BackReason reason)
    {
        if (Time.Now < skippableAt) return;

        // Without rewards there is nothing to skip to, so a tap closes the screen even during the
        // level panel.
        if (step == items.Length || items.Length == 0) Close();
        else Advance();
    }

    protected override Task OnClose(bool force)
    {
        skippableAt = double.MaxValue;
        onComplete?.Invoke();
        return base.OnClose(force);
    }

    async Task CelebrateAsync(int level, IReadOnlyList<Coordinate> coordinates)
    {
        await avatars.ShowAsync(coordinates, SafeAreaSize.Bottom);
        // The screen may have been closed while the avatars were being prepared.
        if (IsClosing || this.Live() == null) return;

        ShowDigits(level);
        PlayJingle(JingleType.ItemGetSuperRare.ToName());
        await PlayStepAsync(levelupObj, "Levelup");
    }

    void ShowDigits(int level)
    {
        foreach (var digit in digits)
        {
            // The test is on what is left of the level, not on the digit, so level 10 shows its 0
            // and its 1 and hides the places above.
            digit.Sprite = level == 0 ? null : numberSprites.Get(level % 10);
            digit.NativeSize();
            digit.Node.Parent!.Active = digit.Sprite != null;
            level /= 10;
        }
    }

    void Advance()
    {
        // The comparison uses the old step, so the avatars leave just once, on the way out of the
        // level.
        if (step++ == LevelStep) avatars.Play(AnimationType.ItemGetLeave, loop: false);
        if (step == items.Length)
        {
            tapHint.Active = true;
            return;
        }

        var item = items[step];
        var master = item.Master!;
        var count = master.ToDetailCountString(item.Amount, includeName: false);
        var (name, amount, isNew) = master.Category switch
        {
            ItemCategory.GachaTicket or ItemCategory.EventTicket => (master.Name, count, false),
            ItemCategory.CurrencyVozi or ItemCategory.Function => (count, "", false),
            _ => (master.Name, item.Amount >= 2 ? count : "", item.IsNew),
        };
        card.Show(master, name, amount, isNew);
        PlayStepAsync(itemgetObj, "Levelup_itemget").Forget(Gone);
    }

    /// <summary>Plays a panel and goes on at its end, unless a tap has done so.</summary>
    async Task PlayStepAsync(Animator panel, string state)
    {
        var playing = step;
        skippableAt = Time.Now + UnskippableSeconds;
        levelupObj.Node.Active = itemgetObj.Node.Active = false;
        panel.Node.Active = true;
        panel.Play(state);
        // The wait ends by a tap or by the animation; only in the second case is step unchanged
        // below.
        await Wait.Until(() => step != playing || panel.Now().Progress >= 1, Gone);
        if (step == playing && !IsClosing) Advance();
    }
}
