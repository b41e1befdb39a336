namespace Varnel.Ostrel;

/// <summary>
/// How far a failure has led the player back to the title. One popup tells of it; of others that come meanwhile only the wishes for the
/// title and its login are kept.
/// </summary>
sealed class TitleReturn
{
    Way way;

    enum Way { None, AfterPopup, Loading }

    public bool IsTelling { get; private set; }

    /// <summary>The title is to offer another account.</summary>
    public bool WantsLogin { get; private set; }

    /// <summary>Whatever the player has begun leads nowhere any more.</summary>
    public bool IsCertain => way != Way.None;

    public bool IsLoading => way == Way.Loading;

    /// <summary>False if the failure needs no popup of its own. While the title loads nobody needs to hear what fails of what is left behind.</summary>
    public bool Tell(ErrorPopupParam failure)
    {
        WantsLogin |= failure.ShouldActiveLogin;
        var isNews = !IsTelling && !(IsLoading && failure.ReturnTitle);
        if (way == Way.None && failure.ReturnTitle && !(isNews && failure.Select)) way = Way.AfterPopup;
        IsTelling |= isNews;
        return isNews;
    }

    /// <summary>The player has closed the popup. True if the title follows.</summary>
    public bool Heard()
    {
        IsTelling = false;
        return way == Way.AfterPopup;
    }

    public void Leave() => (way, WantsLogin) = (Way.Loading, false);

    /// <summary>The title has come, or has failed itself, which the player must hear.</summary>
    public void End()
    {
        if (IsLoading) way = Way.None;
    }
}
