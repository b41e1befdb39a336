namespace Varnel.Ostrel.Avatar;

using Varnel.Ostrel.Proto;

public partial class AvorinAnimation
{
    /// <summary>Events before this many seconds belong to a clip's first picture.</summary>
    const double ClipOpening = 0.05;

    readonly Property<PersonalityConfig?> personality = new(null);
    readonly Signal<Unit> clearAllObject = new();
    readonly List<ActionObjectParam> personalityObjects = [];
    bool changedPersonality, pausedWithoutPersonality;

    public ReadOnlyReactiveProperty<PersonalityConfig?> Personality => personality;

    /// <summary>Reports each change of personality, with which all objects go.</summary>
    public Observable<Unit> ClearAllObjectObservable => clearAllObject;

    /// <summary>Whether the objects show that the perfume brings.</summary>
    public bool PersonalityObjectEnable
    {
        get;
        set
        {
            field = value;
            if (value) AddPersonalityObjects();
            else foreach (var param in personalityObjects) actionEvent.DelObject(param.Index);
        }
    } = true;

    /// <summary>Whether the avatar idles after a clip that doesn't loop; else it holds the last picture.</summary>
    public bool PlayDefault
    {
        get;
        set
        {
            field = value;
            if (!value || !animation.HasDefault) RenewDefaultClip();
        }
    } = true;

    /// <summary>A loop goes on in the new personality's way. Without one the avatar stands still.</summary>
    public void UpdatePersonality(PersonalityConfig? config)
    {
        changedPersonality = true;
        actionEvent.DelObjectAll();
        clearAllObject.Raise(default);
        personalityObjects.Clear();
        personality.Value = config;
        RenewDefaultClip();

        if (config == null || pausedWithoutPersonality && !pauseMode) Pause(config == null);
        pausedWithoutPersonality = config == null;
        if (config == null) return;

        foreach (var text in config.PerfumeObjectPaths)
            if (text.Count('@') == 2 && ActionObjectParam.TryParse(text, out var param)) personalityObjects.Add(param);
        if (lastPlayLoop) Play(lastPlayType, loop: true);
        AddPersonalityObjects();
    }

    void RenewDefaultClip()
    {
        pendingDefault.Disposable = null;
        animation.SetDefault(null);
        if (PlayDefault && personality.Value is { } config)
            Load(config.GetAnimationPath(AnimationType.Idle), pendingDefault, animation.SetDefault);
    }

    void AddPersonalityObjects()
    {
        if (!PersonalityObjectEnable) return;

        foreach (var param in personalityObjects) actionEvent.AddObject(param);
    }

    /// <summary>A clip may open by putting the perfume's objects away or by bringing others; neither may flicker for a frame.</summary>
    void RenewPersonalityObjects(Clip clip)
    {
        // Plain loops, since this runs at every pass of a loop and must not allocate.
        var events = clip.Events;
        var opening = 0;
        var putsAway = false;
        for (; opening < events.Count && events[opening].Time < ClipOpening; opening++) putsAway |= PutsAway(events[opening]);

        if (!putsAway) AddPersonalityObjects();
        for (var i = 0; i < opening; i++)
            if (events[i].Name == nameof(AvorinActionEvent.AddObject)) actionEvent.Action(events[i], pauseMode);
    }

    bool PutsAway(ClipEvent what)
    {
        if (what.Name != nameof(AvorinActionEvent.DelObject)) return false;

        foreach (var param in personalityObjects)
            if (param.Index == what.Number) return true;
        return false;
    }
}
