/*
 * Shows the menu rows that fit the place it was opened from, and reports the chosen one to its
 * owner. Setup decides which rows are visible and tidies the dividing lines. ShowMycode and
 * ShowNotifications fill in the rest and can be called again when values change.
 */
namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Proto;
using static SettingHandler;
using static SettingHandler.SettingType;

/// <summary>The settings menu. The avatars keep silent while it is open.</summary>
[Screen(SubLayerType.SettingLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class SettingLayer : AbstractSubLayer
{
    static readonly SettingType[] HomeOnly =
    [
        SettingType.Account, VoziBalance, BlockList, SettingType.Notification, SettingType.Care, NgWord, Withdrawal,
        SettingType.Photo, Twitter,
    ];

    [FromTemplate] Label mycodeText = null!;
    [FromTemplate] Node notificationsOn = null!;
    [FromTemplate] Node notificationsOff = null!;
    [FromTemplate] List<MenuRow> rows = [];

    Action<SettingType>? onSelect;

    protected override bool MutesAvatars => true;

    public void Setup(bool isTitle, bool hasAccount, Action<SettingType> onSelect)
    {
        this.onSelect = onSelect;
        foreach (var row in rows)
        {
            // On the title Sound stays and NgWord goes, while the home hub shows both. Login is
            // the reverse case, and MyCode depends on the account alone.
            row.Button.Node.Active = row.Type switch
            {
                Login => isTitle,
                MyCode => hasAccount,
                _ => !isTitle || !HomeOnly.Contains(row.Type),
            };
        }

        // The last visible row of each panel loses its dividing line, so this must follow the loop
        // above: with the third of three rows hidden, the second loses it. A panel without visible
        // rows forms no group, so MaxBy always finds a node. Lines are only switched off here,
        // which relies on one Setup per menu.
        foreach (var panel in rows.Select(row => row.Button.Node).Where(node => node.Active).GroupBy(node => node.Parent))
            panel.MaxBy(node => node.Index)!.Find("common_line_dot")!.Active = false;
    }

    public void ShowMycode(string mycode) => mycodeText.Text = mycode;

    /// <summary>Shows whether any notification is wanted; nothing while that isn't known.</summary>
    public void ShowNotifications(IUserNotificationSettingModel model)
    {
        // The quiet hours are no kind of notification, and hidden types can't be changed by the
        // player. If only BlockTime is on, the menu therefore shows off.
        var offered = model.PushTypeSetting.Where(type => type.Key != PushType.BlockTime && !model.HiddenTypes.Contains(type.Key)).ToList();
        notificationsOn.Active = offered.Exists(type => type.Value);
        notificationsOff.Active = offered.Count > 0 && !notificationsOn.Active;
    }

    protected override Task OnOpen()
    {
        // The callback is looked up at the click, so the rows may be wired before Setup has run.
        foreach (var row in rows) row.Button.Clicked.Subscribe(_ => onSelect?.Invoke(row.Type)).AddTo(this);
        return base.OnOpen();
    }

    sealed class MenuRow
    {
        [FromTemplate] public SettingType Type { get; init; }
        [FromTemplate] public Q7Button Button { get; init; } = null!;
    }
}
