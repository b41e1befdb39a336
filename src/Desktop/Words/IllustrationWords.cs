namespace Desktop;

using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Room;

/// <summary>Shoots the pictures of tips, pages and empty lists: cards on which real avatars, rooms and items explain something.</summary>
static class IllustrationWords
{
    const int FaceSide = 128;

    /// <summary>"illustrations FOLDER TEMPLATE": one JPEG for each child of the template, under its name.</summary>
    [Word("illustrations")]
    static void Illustrations(Drive drive, string rest)
    {
        if (rest.Split(' ') is not [var folder, var template]) throw new InvalidOperationException("It takes FOLDER and a template");

        var pile = BannerWords.Show(drive, template);
        var cards = pile.Children.Cast<Box>().ToList();
        foreach (var card in cards) card.Active = false;
        foreach (var card in cards)
        {
            card.Active = true;
            Fill(drive, card);
            drive.Phone.Run(1.2);
            BannerWords.Shoot(drive, Path.Combine(folder, card.Name + ".jpg"), card.Rect.Size);
            card.Destroy();
        }
        pile.Destroy();
    }

    /// <summary>Each piece of showcase/tips tells by its name what it shows.</summary>
    static void Fill(Drive drive, Box card)
    {
        var content = drive.World.Content;
        foreach (var piece in card.Children)
        {
            var words = piece.Name.Split(' ');
            if (piece.Find("thumbnail")?.Get<Q7Image>() is { } thumbnail)
                thumbnail.SetItemThumbnailAsync(IconSize.L, content.Items[piece.Name].Id, setNativeSize: false, variant: "");
            if (piece.Find("mask/portrait")?.Get<Picture>() is { } portrait)
                portrait.Source = PictureWords.Portrait(drive, content.Look(piece.Name), FaceSide);
            if (piece.Find("view")?.Get<Picture>() is { } view)
            {
                // The room's frame stands before the camera and would cross the middle of a wide picture.
                var items = content.Room(words[0]).EquipItems.Where(item => content.Items[item.ItemId].Type != ItemType.Frame);
                view.Source = PictureWords.View(drive, items, view.Box.Rect.Size * 2, words[1], words[2]);
            }
            if (piece.Find("model")?.Get<Picture>() is { } model)
            {
                using var sheet = new AvatarSheet(drive, columns: 4, ground: Color.None);
                sheet.Add(AvatarWords.Outfit(drive, words[0]), words[1], facesRight: words is [.., "right"]);
                model.Source = sheet.Cells[0];
            }
        }
    }
}
