/*
 * Lays out the effects and items of bonus steps as panels, either all at once and tappable, or as
 * effects that pop up in turn. NormalDisplay and Play both clear the old panels first and add new
 * ones through AddPanel, which shares the current row and the running count with Clear.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.MonthTotalBonus;

/// <summary>The panels of bonus steps, in rows of three.</summary>
public sealed class ShowBillingBonus : Component
{
    const int Columns = 3;
    const double Interval = 0.1, PopTime = 0.3;

    /// <summary>
    /// Label goes on the panel, Detail into the text passed on by a tap. The server's value
    /// replaces {0} in both.
    /// </summary>
    static readonly Dictionary<MonthBonusType, (string Label, string Detail)> Messages = new()
    {
        [MonthBonusType.Exp] = ("<size=20>獲得経験値</size>\n{0}倍", "今月獲得できる経験値が\n<color=red>{0}倍</color>になります"),
        [MonthBonusType.VoziYellSendLimit] =
            ("<size=20>zuエールを送る</size>\n{0}人", "今月zuエールを送れる人数が\n<color=red>{0}人</color>になります"),
        [MonthBonusType.NextMonthVoziIncreasel] =
            ("<size=20>zu購入</size>\n{0}%増量", "翌月初の7日間は、初回のzu購入が\n<color=red>{0}%増量</color>になります"),
        [MonthBonusType.PresentPriceDiscount] =
            ("<size=20>ギフト送料</size>\n{0}%OFF", "今月ギフト送付時の送料が\n<color=red>{0}%OFF</color>になります"),
    };

    [FromTemplate] Node contentRoot = null!;
    [FromTemplate] Node contentItemTemplate = null!;
    [FromTemplate] BonusPanel itemTemplate = null!;

    Node row = null!;
    int count;

    /// <summary>
    /// A type without an entry yields the default tuple, whose null text becomes an empty string
    /// instead of making Format throw.
    /// </summary>
    public static string GetBonusDesc(MonthBonusType type, string value) =>
        string.Format(Messages.GetValueOrDefault(type).Detail ?? "", value);

    /// <summary>All effects and items of one step at once. Each leads to its detail.</summary>
    public void NormalDisplay(
        BonusInfo step, Func<string, ClientItemMst?> getMaster,
        Action<MonthBonusDistItemType, string, string> onTapItem, Action<MonthBonusType, string> onTapBonusItem)
    {
        Clear();
        foreach (var effect in step.MonthBonusItemList)
            AddEffect(effect).Clicked.Subscribe(_ => onTapBonusItem(effect.Type, GetBonusDesc(effect.Type, effect.Value))).AddTo(this);

        foreach (var item in step.MonthBonusDistItemList)
        {
            // Skipped before a panel is added, so an item without master data leaves no gap in the
            // row.
            if (getMaster(item.ItemId) is not { } master) continue;

            // This text is only for the tap callback; the panel's own label comes from ShowItem.
            // Invitations bring their description, functions and the currency get none, and the
            // rest state their count.
            var text = item.Type == MonthBonusDistItemType.ShopInvitation ? item.Description
                : master.Category is ItemCategory.Function or ItemCategory.CurrencyVozi ? ""
                : master.Category.ToDetailCountString(item.Cnt);
            var panel = AddPanel();
            panel.ShowItem(item.FrameUrl, master, item.Cnt);
            panel.Clicked.Subscribe(_ => onTapItem(item.Type, item.ItemId, text)).AddTo(this);
        }
    }

    /// <summary>Lets effects pop up one after another.</summary>
    public void Play(IEnumerable<MonthBonusItem> effects)
    {
        Clear();
        foreach (var (index, effect) in effects.Index())
        {
            var panel = AddEffect(effect);
            panel.IsTappable = false;
            // Hidden from the start, because the tween waits for its delay. With an interval of
            // 0.1 the third panel begins at 0.2 and ends at 0.5.
            panel.Node.Scale = Vector3.Zero;
            panel.Node.TweenScale(Vector3.One, PopTime).Ease(Ease.OutBack).Delay(index * Interval);
        }
    }

    public void Clear()
    {
        contentRoot.RemoveChildren();
        // Without this reset the next panel could be spawned into a row that was just removed.
        count = 0;
    }

    BonusPanel AddEffect(MonthBonusItem effect)
    {
        var panel = AddPanel();
        panel.ShowEffect(effect.IconUrl, string.Format(Messages.GetValueOrDefault(effect.Type).Label ?? "", effect.Value));
        return panel;
    }

    BonusPanel AddPanel()
    {
        // Counts 0, 3 and 6 open a new row, so seven panels fill two rows and start a third.
        if (count++ % Columns == 0) row = contentItemTemplate.Spawn(contentRoot);
        return itemTemplate.Spawn(row);
    }
}
