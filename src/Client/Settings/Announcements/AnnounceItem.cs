namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto.Announcement;
using Coordinate = Proto.Coordinate;

/// <summary>The content of an announcement: a text under a banner, or a large picture with living avatars.</summary>
public sealed class AnnounceItem : Component, IDisposable
{
    [FromTemplate] Label title = null!;
    [FromTemplate] AnnouncePicture image = null!;

    // Only the template for texts has the first, only that for pictures the others.
    [FromTemplate] Label? body;
    [FromTemplate] Label? date;
    [FromTemplate] Q7RawImage? frontImage;
    [FromTemplate] Picture? avatarRawImage;

    AvorinRawRenderer? avatarRawRenderer;

    public void Setup(AnnouncementDetailReply detail, IReadOnlyList<Coordinate> userCoordes, Action onPictureShown)
    {
        title.Text = detail.Title;
        title.Node.Parent!.Active = detail.IsViewDetailTitle;
        if (body != null)
        {
            body.Text = detail.Text.Replace(@"\n", "\n");
            image.Show(detail.BannerUrl, detail.SaleTerm);
            return;
        }

        date!.Text = TimeExtention.FormatTimeUntil(detail.EndDate, FormatTimeFlag.OmitUnderMessage | FormatTimeFlag.ShowDateOverDay);
        date.Node.Parent!.Active = detail.IsViewDetailDate;
        image.Show(detail.ImageUrl, detail.SaleTerm, onPictureShown);
        frontImage!.Node.Active = detail.FrontImageUrl != "";
        frontImage.SetTextureAsync(detail.FrontImageUrl, setNativeSize: false);
        if (detail.AvatarDetail is { } avatars) ShowAvatarsAsync(avatars, userCoordes).Forget(Gone);
    }

    /// <summary>Releases the avatars.</summary>
    public void Dispose()
    {
        avatarRawImage?.Node.Active = false;
        avatarRawImage?.Source = null;
        avatarRawRenderer?.Dispose();
        avatarRawRenderer = null;
    }

    protected override void OnDestroy() => avatarRawRenderer?.Dispose();

    async Task ShowAvatarsAsync(AvatarAnnouncementDetail detail, IReadOnlyList<Coordinate> userCoordes)
    {
        if (AvatarLayoutList.FromJson(detail.LayoutJson) is not [_, ..] layouts) return;

        var outfits = detail.UseUserAvatar.Select((isOwn, i) => (isOwn ? userCoordes : detail.AvatarCoorde).ElementAtOrDefault(i))
            .TakeWhile(outfit => outfit?.Wearing != null).Cast<Coordinate>();
        var renderer = avatarRawRenderer = new(orthographicSize: 6, avatarRawImage!.Box.Rect.Size, clipPlane: 3);
        if (await renderer.CreateAsync(outfits, layouts) is not { } avorins) return;

        foreach (var (index, avorin) in avorins.Index()) avorin.Render.UpdateOrderForce(avorins.Length - index);
        avatarRawImage.Source = renderer.Texture;
        avatarRawImage.Node.Active = true;
        renderer.Play();
    }
}
