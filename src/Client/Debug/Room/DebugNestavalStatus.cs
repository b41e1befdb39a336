/*
 * Turns the controls of a debug panel into word commands for the callback given to Setup, and into
 * events for capture and camera zoom. OnOpen wires the controls once and creates the item toggles,
 * while Setup supplies the callback and the starting values. Playing swaps the panel for a
 * background with its own buttons, and going back swaps them again. Values that arrive from
 * outside are shown quietly, so that they don't come back as commands.
 */
namespace Varnel.Ostrel.Develop;

using System.Globalization;
using Varnel.Ostrel.Proto;

/// <summary>Drives a room by hand. It never touches the room: each control becomes a command of words, or an event.</summary>
[Screen(SubLayerType.DebugNestavalStatus, LayerType.Debug)]
public sealed class DebugNestavalStatus : AbstractSubLayer
{
    /// <summary>
    /// Both ends belong to the range of item type values that get a toggle in CreateSlotToggles.
    /// </summary>
    const int FirstSlot = 400, LastSlot = 499;

    static readonly (string Button, bool All, bool Single)[] Captures =
    [
        ("SavePelorinButton", false, true), ("SaveAllButton", true, true),
        ("SaveGifPelorinButton", false, false), ("SaveGifAllButton", true, false),
    ];

    static readonly (string Toggle, string Word)[] Hides = [("LeftToggle", "left"), ("RightToggle", "right"), ("UIToggle", "ui")];
    static readonly (string Toggle, string Word)[] Focuses = [("BothToggle", "both"), ("RightToggle", "right"), ("LeftToggle", "left")];
    static readonly string[] Channels = ["RInput", "GInput", "BInput"];

    [FromTemplate] Button closeButton = null!, playButton = null!, nextButton = null!;
    [FromTemplate] Button captureStopButton = null!, pauseButton = null!, backButton = null!;
    [FromTemplate] Node panel = null!, backgroundPanel = null!;
    [FromTemplate] Node captureRoot = null!, hideRoot = null!, focusRoot = null!, colorRoot = null!, gifRoot = null!;
    [FromTemplate] Node careRoot = null!, moveRoot = null!, tapRoot = null!, timescaleRoot = null!, zoomRoot = null!;
    [FromTemplate] Toggle potHideToggleTemplate = null!;
    [FromTemplate] DebugNestavalAnimation animationStatus = null!;

    readonly List<(ItemType Type, Toggle Toggle)> potItemToggles = [];
    Action<string?[]>? action;

    public event Action<CaptureSetting>? StartCapture;
    public event Action? StopCapture, DeleteCapture;
    public event Action<float>? ChangeCameraZoom;

    Slider ZoomSlider => Part<Slider>(zoomRoot, "Slider");
    TextInput ZoomInput => Part<TextInput>(zoomRoot, "Input");

    /// <param name="action">Gets the commands; those before it are dropped.</param>
    public void Setup(string[] poseTypes, bool hideUi, float minCamera, float maxCamera, float currentCamera, Action<string?[]> action)
    {
        this.action = action;
        // A toggle that is on means shown, so hideUi true leaves the "ui" toggle off while left
        // and right start on. Quiet, because nothing has changed in the room yet.
        foreach (var (name, word) in Hides) Part<Toggle>(hideRoot, name).Set(word != "ui" || !hideUi, quiet: true);
        ZoomSlider.Min = minCamera;
        ZoomSlider.Max = maxCamera;
        ZoomSlider.Value = currentCamera;
        // Read back from the slider rather than from currentCamera, so the text agrees with what
        // the slider holds.
        ZoomInput.Text = OneDecimal(ZoomSlider.Value);
        animationStatus.SetPoseAnim(poseTypes);
    }

    public void Play()
    {
        ShowPlaying(playing: true);
        Action(GetStatus());
    }

    public void PlayNext()
    {
        // Moves the selection first, because Play sends whatever the dropdowns hold at that
        // moment.
        animationStatus.Next();
        Play();
    }

    public void Stop()
    {
        ShowPlaying(playing: false);
        Action("reset");
    }

    public void Action(params string?[] key) => action?.Invoke(key);

    /// <summary>
    /// The first dropdown entry gives 30 frames per second, and any other gives 60.
    /// </summary>
    public void Capture(bool all, bool single) =>
        StartCapture?.Invoke(new(all, single, Part<Dropdown>(gifRoot, "Dropdown").Index == 0 ? 30 : 60));

    public void UpdateCaptureMode(bool playing)
    {
        captureRoot.Active = !playing;
        captureStopButton.Node.Active = playing;
    }

    /// <summary>Sends the colour of the three channels, if all hold numbers from 0 to 255.</summary>
    public void UpdateColor()
    {
        var channels = new byte[Channels.Length];
        // An empty, negative or too large entry such as 256 ends the method with nothing sent, so
        // a half-typed colour has no effect.
        for (var i = 0; i < channels.Length; i++)
            if (!byte.TryParse(Part<TextInput>(colorRoot, Channels[i]).Text, out channels[i])) return;
        // Two hex digits for each channel in the order red, green, blue: 255, 128 and 0 become
        // FF8000.
        UpdateColor(Convert.ToHexString(channels));
    }

    /// <summary>
    /// Accepts a code with or without the leading #, since the typed code may have it and the one
    /// built from channels doesn't.
    /// </summary>
    public void UpdateColor(string code) => Action("color", code.StartsWith('#') ? code : "#" + code);

    public string?[] GetStatus() => animationStatus.GetStatus();

    /// <summary>Shows a zoom that came by other means, without reporting it.</summary>
    public void UpdateCameraZoom(float zoom)
    {
        ZoomInput.Text = OneDecimal(zoom);
        // Without quiet, the slider's handler would raise ChangeCameraZoom for a zoom that has
        // already happened.
        ZoomSlider.Set(zoom, quiet: true);
    }

    public IEnumerable<(ItemType Type, bool On)> GetPotHideStatus() => potItemToggles.Select(slot => (slot.Type, slot.Toggle.On));

    protected override Task OnOpen()
    {
        // The panel must be the visible half at the start, as OnBack takes an active background to
        // mean that something is playing.
        ShowPlaying(playing: false);
        ConnectButtons();
        ConnectToggles();
        CreateSlotToggles();
        Part<TextInput>(colorRoot, "CodeInput").Ended.Subscribe(UpdateColor).AddTo(this);
        foreach (var name in Channels) Part<TextInput>(colorRoot, name).Ended.Subscribe(_ => UpdateColor()).AddTo(this);
        ConnectSliders();
        return base.OnOpen();
    }

    protected override void OnBack(BackReason reason)
    {
        // While something plays, going back ends the playing and returns to the panel; only from
        // the panel does it reach the base behaviour.
        if (backgroundPanel.Active) Stop();
        else base.OnBack(reason);
    }

    void ShowPlaying(bool playing)
    {
        panel.Active = !playing;
        backgroundPanel.Active = playing;
    }

    void ConnectButtons()
    {
        OnClick(closeButton, () => Close());
        OnClick(playButton, Play);
        OnClick(nextButton, PlayNext);
        OnClick(pauseButton, () => Action("pause"));
        OnClick(backButton, Stop);
        OnClick(captureStopButton, () => StopCapture?.Invoke());
        OnClick(Part<Button>(gifRoot, "Button"), () => DeleteCapture?.Invoke());
        // The loop variables are fresh for each entry, so each handler keeps its own pair of
        // flags.
        foreach (var (name, all, single) in Captures) OnClick(Part<Button>(captureRoot, name), () => Capture(all, single));

        void OnClick(Button button, Action act) => button.Clicked.Subscribe(_ => act()).AddTo(this);
    }

    void ConnectToggles()
    {
        // The command says whether to hide, the toggle whether to show, hence the negation:
        // switching "left" off sends hide, left, True.
        foreach (var (name, word) in Hides) OnChange(hideRoot, name, on => Action("hide", word, $"{!on}"));
        // The toggles are read when one changes: if none of them is on, the word is "off",
        // otherwise it is the word of the toggle that changed.
        foreach (var (name, word) in Focuses)
            OnChange(focusRoot, name, _ => Action("focus", Focuses.Any(one => Part<Toggle>(focusRoot, one.Toggle).On) ? word : "off"));
        OnChange(careRoot, "Toggle", on => Action("care_state", $"{on}"));
        OnChange(moveRoot, "Toggle", on => Action("move", $"{on}"));
        OnChange(tapRoot, "Toggle", on => Action("tap", $"{on}"));

        void OnChange(Node root, string name, Action<bool> act) => Part<Toggle>(root, name).Changed.Subscribe(act).AddTo(this);
    }

    void CreateSlotToggles()
    {
        // Create has already subscribed this toggle to send "pothide" with "all". The slots then
        // follow quietly, so one press sends one command rather than one for each slot.
        Create("All", "all").Changed.Subscribe(on => potItemToggles.ForEach(slot => slot.Toggle.Set(on, quiet: true))).AddTo(this);
        foreach (var type in Enum.GetValues<ItemType>().Where(type => (int)type is >= FirstSlot and <= LastSlot))
            potItemToggles.Add((type, Create($"{type}", $"{type}")));

        Toggle Create(string label, string word)
        {
            var toggle = potHideToggleTemplate.Spawn(potHideToggleTemplate.Node.Parent);
            // Set before the subscription and quietly, so creating the toggles sends no commands.
            toggle.Set(true, quiet: true);
            toggle.Node.Below<Label>()[0].Text = label;
            toggle.Changed.Subscribe(on => Action("pothide", word, $"{on}")).AddTo(this);
            return toggle;
        }
    }

    void ConnectSliders()
    {
        Part<Slider>(timescaleRoot, "Slider").Changed.Subscribe(scale =>
        {
            Part<Label>(timescaleRoot, "Label").Text = OneDecimal(scale);
            // The label is rounded to one decimal, but the command carries the full value, with a
            // point as the decimal sign in any culture.
            Action("time_scale", scale.ToString(CultureInfo.InvariantCulture));
        }).AddTo(this);

        ZoomSlider.Changed.Subscribe(zoom =>
        {
            ChangeCameraZoom?.Invoke(zoom);
            ZoomInput.Text = OneDecimal(zoom);
        }).AddTo(this);
        ZoomInput.Ended.Subscribe(text =>
        {
            // TryParse also accepts NaN and infinities, which must not reach the camera or the
            // slider.
            if (!float.TryParse(text, CultureInfo.InvariantCulture, out var zoom) || !float.IsFinite(zoom)) return;

            ChangeCameraZoom?.Invoke(zoom);
            // Quiet, since the slider's own handler would report the zoom a second time and
            // rewrite the text.
            ZoomSlider.Set(zoom, quiet: true);
        }).AddTo(this);
    }

    /// <summary>
    /// The name must exist below root and carry a T; nothing here handles a missing one.
    /// </summary>
    static T Part<T>(Node root, string name) where T : class => root.Search(name)!.Get<T>()!;

    static string OneDecimal(float value) => value.ToString("F1", CultureInfo.InvariantCulture);
}
