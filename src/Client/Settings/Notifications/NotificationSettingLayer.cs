/*
 * Shows the notification switches and the two times of the quiet hours, and writes what the player
 * changes through to the model. Setup fills the controls from the model, while OnCreate wires them
 * so that a flipped switch or a new time ends in Save. Save copies the switches to the model and
 * then has the owner's callback send it. Picking a time is left to another callback.
 */
namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Proto;

/// <summary>
/// A switch for each kind of notification, and the quiet hours. They are saved at each change, for the window may close, and when the
/// screen closes.
/// </summary>
[Screen(SubLayerType.NotificationSettingLayer, LayerType.Front, LayerStyle.Page)]
public sealed class NotificationSettingLayer : AbstractSubLayer
{
    [FromTemplate] List<PushToggle> toggles = [];
    [FromTemplate] QuietTimeButton startTime = null!;
    [FromTemplate] QuietTimeButton endTime = null!;

    IUserNotificationSettingModel? model;
    Action? updateSettings;
    Action<QuietTimeButton>? openTimeSetLayer;

    /// <param name="model">Has been loaded.</param>
    public void Setup(IUserNotificationSettingModel model, Action updateSettings, Action<QuietTimeButton> openTimeSetLayer)
    {
        this.model = model;
        this.openTimeSetLayer = openTimeSetLayer;
        // Filled before the times, because UpdateTime below raises Changed and so runs Save, which
        // copies the states of the switches back into the model. A type without an entry throws
        // here, hence the need for a loaded model.
        foreach (var row in toggles) row.Toggle.SetIsOnWithoutNotify(model.PushTypeSetting[row.Type]);
        ToggleOf(PushType.EventFleaMarket).Node.Parent!.Active = !model.HiddenTypes.Contains(PushType.EventFleaMarket);

        startTime.UpdateTime(model.BlockTimeSetting.StartAtHr, model.BlockTimeSetting.StartAtMin);
        endTime.UpdateTime(model.BlockTimeSetting.EndAtHr, model.BlockTimeSetting.EndAtMin);
        EnableTimes(ToggleOf(PushType.BlockTime).On);
        // Assigned last: until then Save only touches the model, so filling in the times sends no
        // request.
        this.updateSettings = updateSettings;
    }

    protected override void OnCreate()
    {
        ToggleOf(PushType.BlockTime).Changed.Subscribe(EnableTimes).AddTo(this);
        foreach (var row in toggles) row.Toggle.Changed.Subscribe(_ => Save()).AddTo(this);
        Bind(startTime, isStartTime: true);
        Bind(endTime, isStartTime: false);
    }

    protected override Task OnClose(bool force)
    {
        Save();
        return base.OnClose(force);
    }

    void Bind(QuietTimeButton time, bool isStartTime)
    {
        time.Selected.Subscribe(_ => openTimeSetLayer?.Invoke(time)).AddTo(this);
        time.Changed.Subscribe(_ =>
        {
            model?.SetSettingBlockTime(time.Hour, time.Minute, isStartTime);
            Save();
        }).AddTo(this);
    }

    void Save()
    {
        // Marks the model as changed even where no value differs, so closing the screen sends the
        // settings once more.
        foreach (var row in toggles) model?.SetSetting(row.Type, row.Toggle.On);
        updateSettings?.Invoke();
    }

    void EnableTimes(bool isOn)
    {
        startTime.SetEnabled(isOn);
        endTime.SetEnabled(isOn);
    }

    Q7Toggle ToggleOf(PushType type) => toggles.Single(row => row.Type == type).Toggle;

    sealed class PushToggle
    {
        [FromTemplate] public PushType Type { get; init; }
        [FromTemplate] public Q7Toggle Toggle { get; init; } = null!;
    }
}
