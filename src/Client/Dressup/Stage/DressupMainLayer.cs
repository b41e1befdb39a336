/*
 * Paints the scene camera's view of two avatars into a picture on screen and moves them to the
 * places that belong to the current SelectType. Setup must come first: it hands over the camera,
 * the avatars and the footer's height, then calls UpdateSelect with force. A later UpdateSelect
 * without force builds one Sequence, held in move, which runs the avatars and the camera together.
 * OnLate lays the hit rects over the avatars, wherever they stand. Taps and flicks only raise
 * OnSelectIndex; the selection itself changes when UpdateSelect is called.
 */
namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

/// <summary>The stage with the two avatars. They stand in the scene's world, and its camera paints them into this screen.</summary>
[Screen(SubLayerType.DressupMain, LayerType.Back)]
public sealed partial class DressupMainLayer : AbstractSubLayer, ILightSource
{
    const double FadeTime = 0.2;
    const float QuickBlend = 0.1f, SlowBlend = 0.2f, PanelFrame = 8;

    /// <summary>All that rises with the footer.</summary>
    [FromTemplate] Box stage = null!;
    [FromTemplate] Picture avorinImage = null!;

    /// <summary>The part of the stage below the goods.</summary>
    [FromTemplate] Box? figureSpace = null;
    [FromTemplate] Mask? avorinMask = null;

    /// <summary>What shows of the avatars while a panel lies behind them: nothing sticks out over its frame.</summary>
    [FromTemplate] Box? window = null;
    [FromTemplate] Image makeupBackground = null!;
    [FromTemplate] Image[] fadePanel = [];
    [FromTemplate] DressupTouchGesture gester = null!;
    [FromTemplate] Box gestureRect = null!;

    /// <summary>One for each avatar, with its pivot at the feet. They take the taps and carry the shadows.</summary>
    [FromTemplate] Box[] hitRects = [];

    /// <summary>Of an avatar at scale 1, in the world's units.</summary>
    [FromTemplate] Vector2 hitSize = new(2.4f, 4.3f);
    [FromTemplate] float minGestureHeight = 300, maxGestureHeight = 600;

    [FromTemplate] Position[] selectWearingPosition = [], selectBodyScalePosition = [];
    [FromTemplate] Position[] selectAPosition = [], selectBPosition = [];
    [FromTemplate] Position[] makeupSelectAPosition = [], makeupSelectBPosition = [];

    readonly Property<bool> isLightOn = new(true);
    DressupAvorin[] avatars = [];
    Camera sceneCamera = null!;
    RenderTarget? target;
    SelectType currentSelectType;
    Action<Vector2>? onScroll;
    /// <summary>
    /// Set by RunToPlaces, and cleared when the run is done or the next UpdateSelect cuts it short.
    /// AnimationPlaying is no more than its null check, so a run that ends in a new way must clear
    /// it too.
    /// </summary>
    Sequence? move;
    int currentCharacterCreateIndex;
    float subFooterHeight;

    /// <summary>The number of the avatar that the player has tapped or flicked to.</summary>
    public Signal<int> OnSelectIndex { get; } = new();

    /// <summary>Notches of the wheel, which comes as a pinch, while there is nothing to zoom.</summary>
    public Signal<float> Wheeled { get; } = new();

    public bool AnimationPlaying => move != null;
    public bool IsMakeupState => currentSelectType.IsMakeup();
    public Observable<bool> IsLightOn => isLightOn;
    public override bool IgnoreBack => true;

    /// <summary>
    /// Entry i belongs to avatars[i]. An array that is too short makes RunToPlaces throw, while the
    /// forced path, which uses Zip, leaves the avatar where it is without a word.
    /// </summary>
    Position[] Places => currentSelectType switch
    {
        SelectType.SelectA => selectAPosition,
        SelectType.SelectB => selectBPosition,
        SelectType.MakeupSelectA => makeupSelectAPosition,
        SelectType.MakeupSelectB => makeupSelectBPosition,
        SelectType.BodyScale => selectBodyScalePosition,
        _ => selectWearingPosition,
    };

    /// <param name="onScroll">Hears of drags that don't move the camera, in points.</param>
    /// <param name="currentCharacterCreateIndex">0 or 1 if only this avatar takes part.</param>
    public void Setup(
        Camera sceneCamera, IReadOnlyDictionary<int, DressupAvorin> avorins, SelectType selectType, float footerHeight,
        Action<Vector2>? onScroll = null, int currentCharacterCreateIndex = -1)
    {
        this.sceneCamera = sceneCamera;
        this.onScroll = onScroll;
        this.currentCharacterCreateIndex = currentCharacterCreateIndex;
        // The dictionary counts the avatars from 1 and the array from 0, hence the index + 1
        // wherever a number leaves this class or is compared with ToAvorinIndex.
        avatars = [avorins[1], avorins[2]];
        subFooterHeight = footerHeight;

        var size = avorinImage.Box.Rect.Size;
        // The target takes the picture's size at this moment with fractions cut, so 750.6 by 900.2
        // gives 750 by 900. It is rented, and OnClose returns it.
        avorinImage.Source = sceneCamera.Target = target = RenderTarget.Rent((int)size.X, (int)size.Y);
        sceneCamera.Clear = Color.None;
        sceneCamera.Far = CameraFar;

        gester.OnTapped.Subscribe(Tapped).AddTo(this);
        gester.OnFlicked.Subscribe(flicked => Flicked(flicked.Flick)).AddTo(this);
        gester.OnPinch.Subscribe(PinchChange).AddTo(this);
        gester.OnTransform.Subscribe(Scroll).AddTo(this);

        // Wearing is the default of currentSelectType, so without force a first call with Wearing
        // would return early and place nothing.
        UpdateSelect(selectType, force: true);
        PlayAll(AnimationType.Idle, QuickBlend);
    }

    /// <param name="force">Puts the avatars in their places at once, where they would run there.</param>
    public void UpdateSelect(SelectType selectType, bool force)
    {
        if (!force && selectType == currentSelectType) return;

        currentSelectType = selectType;
        currentCameraOffset = null;
        UpdatePanels();
        StopCamera();
        // Run reads each avatar's position afresh, so the next run leads on from wherever this one
        // has brought it.
        move?.Kill();
        move = null;
        if (!force)
        {
            RunToPlaces();
            return;
        }

        PlaceCamera();
        PlaceAvatars();
        // PlaceAvatars sets positions alone, so scale and direction have to be set here.
        foreach (var (avatar, place) in avatars.Zip(Places))
        {
            avatar.SetScale(place.Scale);
            avatar.SetDirection(place.Direction);
        }
    }

    public void SwitchLight(bool isLightOn) => this.isLightOn.Value = isLightOn;

    /// <param name="height">By how much the footer is higher than its main bar.</param>
    public void UpdateFooterHeight(float height)
    {
        subFooterHeight = height;
        Tween.Kill(stage);
        // Makeup and zoom keep the stage down, but the height is remembered. With 120 the shift is
        // 0 in MakeupSelectA, and 120 again once UpdatePanels passes the stored value on for an
        // unzoomed SelectA.
        stage.TweenShiftY(IsMakeupState || IsZoomed ? 0 : height, FadeTime);
    }

    protected override void OnLate()
    {
        for (var i = 0; i < avatars.Length; i++)
        {
            var avatar = avatars[i];
            // Size is half the height that the camera sees. A picture 1000 points high with a Size
            // of 5 gives 100 points a unit, so a hitSize of 2.4 by 4.3 becomes 240 by 430 at scale
            // 1.
            var pointsPerUnit = avorinImage.Box.Rect.Height / (2 * sceneCamera.Size);
            hitRects[i].Active = TakesPart(i) && avatar.Entity.SafeActiveSelf;
            hitRects[i].Shift = sceneCamera.ToScreen(avatar.GetPosition());
            hitRects[i].Grow = hitSize * avatar.GetScale() * pointsPerUnit;
        }
    }

    protected override Task OnClose(bool force)
    {
        move?.Kill();
        zoomWait?.Kill();
        StopCamera();
        // An empty array leaves OnLate nothing to follow. The avatars came from the caller and are
        // not disposed here.
        avatars = [];
        target?.Return();
        return base.OnClose(force);
    }

    /// <summary>
    /// -1 lets both take part; 1 lets in only avatars[1], which is avatar number 2.
    /// </summary>
    bool TakesPart(int index) => currentCharacterCreateIndex < 0 || currentCharacterCreateIndex == index;

    /// <summary>
    /// SelectB gives 2 and so matches index 1. Wearing gives 3, which matches neither index, and
    /// therefore needs its own test.
    /// </summary>
    bool IsSelected(int index) => currentSelectType == SelectType.Wearing || currentSelectType.ToAvorinIndex() == index + 1;

    Vector3 TargetOf(Position place) => IsZoomed ? place.ZoomPosition : place.Place;

    void PlayAll(AnimationType type, float blendTime)
    {
        foreach (var avatar in avatars) avatar.PlayAnimation(type, blendTime, loop: true);
    }

    void PlaceAvatars()
    {
        foreach (var (avatar, place) in avatars.Zip(Places)) avatar.SetPosition(TargetOf(place));
    }

    void RunToPlaces()
    {
        move = new Sequence(this);
        for (var i = 0; i < avatars.Length; i++)
            if (TakesPart(i)) Run(avatars[i], Places[i], move, growsAtOnce: IsZoomed && IsSelected(i));
        // The camera takes the shortest time of the places: with 0.4 and 0.6 it arrives after 0.4,
        // while the sequence lasts as long as its slowest part.
        move.Join(TweenCamera(Places.Min(place => place.Time)));
        move.OnDone(() =>
        {
            move = null;
            // Only now may the unselected avatar vanish in the zoom, for Run switches on each one
            // that it moves.
            ShowAvatars();
            FollowOutfit();
        });
    }

    void Run(DressupAvorin avatar, Position place, Sequence sequence, bool growsAtOnce)
    {
        Vector3 from = avatar.GetPosition(), to = TargetOf(place);
        avatar.Entity.SetSafeActive(true);
        avatar.SetDirection(to.X >= from.X ? AvorinDef.Direction.RIGHT_DOWN : AvorinDef.Direction.LEFT_DOWN);
        avatar.PlayAnimation(AnimationType.Run, QuickBlend, loop: true);
        // A selected avatar that is zoomed in on takes its new scale in no time; the others grow
        // or shrink on the way.
        sequence.Join(Tween.Value(avatar.Entity, avatar.GetScale(), place.Scale, growsAtOnce ? 0 : place.Time, avatar.SetScale));
        // Each avatar stops running on its own arrival and doesn't wait for the slower one.
        sequence.Join(Tween.Value(avatar.Entity, from, to, place.Time, avatar.SetPosition).OnDone(() =>
        {
            avatar.PlayAnimation(AnimationType.Idle, SlowBlend, loop: true);
            avatar.SetDirection(place.Direction);
        }));
    }

    /// <summary>The zoom shows only who is selected.</summary>
    void ShowAvatars()
    {
        for (var i = 0; i < avatars.Length; i++) avatars[i].Entity.SetSafeActive(!IsZoomed || IsSelected(i));
    }

    void UpdatePanels()
    {
        Fade(makeupBackground, IsMakeupState);
        foreach (var panel in fadePanel) Fade(panel, IsZoomed);
        avorinMask?.Enabled = IsZoomed;
        // The window ends one frame's width below the panel's top: a maxGestureHeight of 600 gives
        // 592.
        var panelTop = IsMakeupState ? makeupBackground.Box.OffsetMax.Y : maxGestureHeight;
        window?.OffsetMax = window.OffsetMax with { Y = panelTop - PanelFrame };
        gestureRect.Grow = gestureRect.Grow with { Y = IsZoomed ? maxGestureHeight : minGestureHeight };
        UpdateFooterHeight(subFooterHeight);

        static void Fade(Image panel, bool shows)
        {
            // An unfinished fade would pull the alpha the other way. Hits changes at once, so a
            // panel that is fading out no longer takes touches.
            Tween.Kill(panel);
            panel.TweenAlpha(shows ? 1 : 0, FadeTime);
            panel.Hits = shows;
        }
    }

    void Tapped(Vector2 point)
    {
        // Where the rects overlap, the first match wins, which is avatar 1.
        var hit = Array.FindIndex(hitRects, rect => rect.Active && rect.Rect.Contains(rect.ToLocal(new(point, 0)).AsVector2()));
        if (hit >= 0 && zoomWait == null) OnSelectIndex.Raise(hit + 1);
    }

    void Flicked(Vector2 flick)
    {
        if (zoomWait != null || IsZoomed || !flick.IsSideways()) return;

        // A flick to the left leads from avatar 1 to 2, one to the right back again. While both
        // are selected the index is 3, which equals neither from, and nothing is raised.
        var (from, to) = flick.X < 0 ? (1, 2) : (2, 1);
        if (currentSelectType.ToAvorinIndex() == from) OnSelectIndex.Raise(to);
    }
}
