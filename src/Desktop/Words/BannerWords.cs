/*
 * Composes a banner from a template, with colours, a title, items or a picture, and posed avatars,
 * then cuts it out of a screenshot. Banner fills the clone that Show returns, renders the models
 * into a texture of their own, runs the game and hands over to Shoot. Show, Shoot and
 * LooksWellAlone also serve the other words that take pictures. Whoever calls Show owns the clone
 * and must destroy it.
 */
namespace Desktop;

using System.Numerics;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.Room;
using static Varnel.Ostrel.Avatar.AvorinDef.Direction;

/// <summary>Shoots a theme's banner with the game's own renderer.</summary>
static class BannerWords
{
    const float CameraSize = 2.25f;
    const int JpegQuality = 93;

    /// <summary>The first look stands in front, small enough for the tallest hat.</summary>
    static readonly AvatarLayout[] Places =
    [
        new(active: true, new(2.7f, -2.28f), scale: 0.78f, LEFT_DOWN),
        new(active: true, new(1.05f, -1.95f), scale: 0.65f, RIGHT_DOWN),
        new(active: true, new(4.35f, -1.95f), scale: 0.65f, LEFT_DOWN),
    ];

    /// <summary>
    /// "banner FILE.png THEME GROUND INK TITLE LOOK LOOK LOOK": with the theme's rarest items, or in their place the picture that THEME
    /// names, such as "bags/starbag/cover.svg". "/" breaks the title.
    /// Items with commas between them, in place of the theme, make a store's banner.
    /// </summary>
    [Word("banner")]
    static void Banner(Drive drive, string rest)
    {
        if (rest.Split(' ') is not [var file, var theme, var groundText, var inkText, var title, .. var looks]
            || !Color.TryParse("#" + groundText, out var ground) || !Color.TryParse("#" + inkText, out var ink))
            throw new InvalidOperationException("It takes FILE.png, a theme, two colours as RRGGBB, a title and three looks");

        var banner = Show(drive, "showcase/Banner");
        banner.Find("ground")!.Get<Image>()!.Color = ground;
        // Each label gets the same text. Those named "rim" are outlined in white and the others in
        // the ink colour.
        foreach (var label in banner.Below<Label>())
        {
            label.Text = title.Replace('/', '\n');
            label.OutlineColor = label.Name == "rim" ? Color.White : ink;
        }

        var content = drive.World.Content;
        // The slash is tested before the comma, so an address that contains commas still counts as
        // a picture. A name with neither is looked up as a theme.
        if (theme.Contains('/')) ShowPicture(banner, content.Address(theme));
        else if (theme.Contains(',')) ShowShopfront(banner, theme.Split(',').Select(id => content.Items[id]));
        else ShowItems(banner, content.Get<ItemTheme>(theme).ItemIdList.Select(id => content.Items[id]));

        // The texture has twice the banner's width and height: 600 by 300 gives 1200 by 600. The
        // renderer is disposed only when the method ends, after the shot, because the banner shows
        // its texture until then.
        using var renderer = new AvorinRawRenderer(CameraSize, banner.Rect.Size * 2, clipPlane: 10);
        banner.Find("models")!.Get<Picture>()!.Source = renderer.Texture;
        var models = drive.Finish(renderer.CreateAsync(looks.Select(content.Look), Places))!;
        // Only so much nearer that wide pigtails stay behind the others' faces.
        models[0].Node.Position -= new Vector3(0, 0, 0.05f);
        // Paused before the run, so that the avatars hold their pose while the pictures load.
        foreach (var model in models) model.Animation.Pause(true);
        drive.Phone.Run(1.2);
        Shoot(drive, file, banner.Rect.Size);
        banner.Destroy();
    }

    /// <summary>
    /// Swaps the pattern for the shopfront and moves the title to suit it, then fills the icons as
    /// for a theme.
    /// </summary>
    static void ShowShopfront(Box banner, IEnumerable<ClientItemMst> items)
    {
        banner.Find("pattern")!.Active = false;
        banner.Find("shopfront")!.Active = true;
        ((Box)banner.Find("title")!).Shift += new Vector2(10, -14);
        ShowItems(banner, items);
    }

    static void ShowItems(Box banner, IEnumerable<ClientItemMst> items)
    {
        // After sorting by falling rarity, the first of each type stays: of two tops with rarity 5
        // and 4 and shoes with 3, the first top and the shoes remain. Equal rarities keep the
        // order given.
        var rarest = items.Where(LooksWellAlone).OrderByDescending(item => item.Rarity).DistinctBy(item => item.Type);
        // Surplus items are dropped, and surplus icons stay as the template has them.
        foreach (var (icon, item) in banner.Below<Q7Image>().Zip(rarest))
            icon.SetItemThumbnailAsync(IconSize.L, item.Id, setNativeSize: false, variant: "");
    }

    static void ShowPicture(Box banner, string address)
    {
        // The icon's parent is switched off, so whatever else it holds disappears too.
        foreach (var icon in banner.Below<Q7Image>()) icon.Node.Parent!.Active = false;
        banner.Below<Q7RawImage>(sleeping: true)[0].SetTextureAsync(address, setNativeSize: false);
    }

    internal static bool LooksWellAlone(ClientItemMst item) => item.Type is not (ItemType.Hair or ItemType.Eye or ItemType.Mouth);

    internal static Box Show(Drive drive, string template)
    {
        var loaded = drive.Finish(Bundle.Builtin.LoadAsync<Node>(template))!;
        return (Box)loaded.Clone(drive.Provider.LayerHandler.GetLayerCanvasTransform(LayerType.System));
    }

    /// <summary>The screen's top left corner.</summary>
    internal static void Shoot(Drive drive, string file, Vector2 size)
    {
        // The file first receives the whole screen, then is read back and overwritten with the
        // part.
        drive.Phone.Shot(file);
        var screen = Texture.Decode(File.ReadAllBytes(file))!;
        var part = new Texture((int)size.X, (int)size.Y);
        // The rows differ in length, so each is copied by itself: with a screen 1000 wide and a
        // part 300 wide, row 2 is read from pixel 2000 and written at 600. The part must fit
        // within the screen.
        for (var row = 0; row < part.Height; row++)
            screen.Pixels.Slice(row * screen.Width, part.Width).CopyTo(part.Pixels[(row * part.Width)..]);
        // A name that ends in ".jpg" gets JPEG data, any other name PNG data.
        File.WriteAllBytes(file, file.EndsWith(".jpg") ? part.ToJpeg(JpegQuality) : part.ToPng());
        screen.Destroy();
        part.Destroy();
    }
}
