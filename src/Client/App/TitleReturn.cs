namespace Varnel.Ostrel;

/// <summary>
/// Where the player stands after a failure. One popup tells of it; of others that come meanwhile only the wishes for the title and its
/// login are kept.
/// </summary>
sealed class TitleReturn
{
    Stage stage;

    enum Stage
    {
        None,

        /// <summary>The popup is open, and play goes on after it.</summary>
        Told,

        /// <summary>The popup is open, and the title follows.</summary>
        ToldLast,

        /// <summary>The title is loading. Nobody needs to hear what else fails of what is left behind.</summary>
        Leaving,

        /// <summary>The same, below a popup that is about the title itself.</summary>
        LeavingTold,
    }

    /// <summary>The title is to offer another account.</summary>
    public bool WantsLogin { get; private set; }

    public bool IsTelling => stage is Stage.Told or Stage.ToldLast or Stage.LeavingTold;

    /// <summary>Whatever the player has begun leads nowhere any more.</summary>
    public bool IsCertain => stage >= Stage.ToldLast;

    public bool IsLeaving => stage >= Stage.Leaving;

    /// <summary>False if the failure needs no popup of its own.</summary>
    public bool Tell(ErrorPopupParam failure)
    {
        WantsLogin |= failure.ShouldActiveLogin;
        if (IsTelling || IsLeaving && failure.ReturnTitle)
        {
            if (stage == Stage.Told && failure.ReturnTitle) stage = Stage.ToldLast;
            return false;
        }

        stage = IsLeaving ? Stage.LeavingTold : failure is { ReturnTitle: true, Select: false } ? Stage.ToldLast : Stage.Told;
        return true;
    }

    /// <summary>The player has closed the popup. True if the title follows.</summary>
    public bool Heard()
    {
        var isLast = stage == Stage.ToldLast;
        stage = stage == Stage.LeavingTold ? Stage.Leaving : Stage.None;
        return isLast;
    }

    public void Leave()
    {
        stage = Stage.Leaving;
        WantsLogin = false;
    }

    /// <summary>The title has come, or has failed itself, which the player must hear.</summary>
    public void End()
    {
        if (IsLeaving) stage = stage == Stage.LeavingTold ? Stage.Told : Stage.None;
    }
}
