namespace Varnel.Ostrel.Noteboard;

/// <summary>A row of a premium shop's chat, whose page has a picture in place of a writer.</summary>
public sealed class PeloraNotePremiumCommentLayout : AbstractPeloraNoteCommentLayout
{
    [FromTemplate] Q7RawImage descriptionImg = null!;

    protected override void RefreshHeader(bool isMasked) =>
        descriptionImg.SetTextureAsync(Entry.PageInfo?.ImageUrl ?? "", setNativeSize: true, FitPicture);

    void FitPicture()
    {
        var picture = descriptionImg.Box;
        var room = ((Box)picture.Parent!).Rect.Width;
        if (picture.Grow.X > room) picture.Grow *= room / picture.Grow.X;
        Layout.Now(Box);
    }
}
