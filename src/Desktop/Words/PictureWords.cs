namespace Desktop;

using System.Globalization;
using System.Numerics;
using Engine;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.Tutorial;

/// <summary>Words that shoot the content's photographs with the game's own renderer.</summary>
static class PictureWords
{
    /// <summary>As large as the portraits that players' games upload.</summary>
    const int PortraitSide = 200;

    /// <summary>Far above the room that stands in the scene.</summary>
    const float Aside = 1000;

    /// <summary>"portraits FOLDER [LOOK ...]": one for each look, also in what is worn instead of it out of season, under its name.</summary>
    [Word("portraits")]
    static void Portraits(Drive drive, string rest)
    {
        var words = rest.Split(' ');
        var content = drive.World.Content;
        var others = drive.World.Rules.Of<SeasonRules>().Instead.SelectMany(row => row.Value, (row, clothes) => $"{row.Key}.{clothes}");
        var dressed = content.All<Character>().SelectMany(who => who.Wardrobes,
            (who, one) => who.Avatars.Zip(one.Clothes, (avatar, clothes) => $"{avatar.Look}.{clothes}")).SelectMany(names => names);
        var all = content.Names<Coordinate>().Concat(others).Concat(dressed.Where(name => !name.EndsWith('.'))).Distinct();
        foreach (var name in words.Length > 1 ? words[1..] : all)
            Save(Portrait(drive, content.Look(name), PortraitSide, TakeIn), Path.Combine(words[0], name + ".png"));
    }

    /// <summary>Unlike a player's own picture, a look's shows a whole high hat, and tails of hair that stand off.</summary>
    static (float Middle, float Size) TakeIn(Avorin avatar)
    {
        const float Middle = 2.8f, Size = 1.6f, Air = 0.12f, Most = 1.4f;
        var lacking = avatar.Height > Middle + Size ? Math.Min(avatar.Height + Air - Middle - Size, Most) : 0;
        var feet = avatar.Node.WorldPosition.X;
        var hair = avatar.AttachItemList.Where(item => item.IsHair).SelectMany(item => item.RootObject.Below<BoneSprite>())
            .Where(part => part.Sprite is { Area.Width: > 1 })
            .Select(part => Math.Max(part.WorldBounds.Right - feet, feet - part.WorldBounds.Left));
        return (Middle + lacking * 0.625f, Math.Max(Size + lacking * 0.375f, hair.DefaultIfEmpty().Max()));
    }

    internal static Texture Portrait(Drive drive, Coordinate outfit, int side, Func<Avorin, (float, float)>? reframe = null) =>
        drive.Finish(new PelorinThumbnailCreator(outfit, side, side, isTorso: false, near: true) { Reframe = reframe }.CreateTextureAsync())!;

    /// <summary>"hairstyles CONTENT": the pictures by which new players choose hair, on the faces that the avatars begin with.</summary>
    [Word("hairstyles")]
    static void Hairstyles(Drive drive, string content)
    {
        var world = drive.World;
        var rules = world.Rules.Of<CreationRules>();
        foreach (var (presets, face) in new[] { rules.First, rules.Second }.Zip(world.Rules.Of<StartRules>().Looks))
        {
            foreach (var preset in presets)
            {
                var outfit = world.Content.Look(face);
                var hair = world.Content.Look(preset.Look).Wearing;
                outfit.Wearing.FrontHair = hair.FrontHair;
                outfit.Wearing.BackHair = hair.BackHair;
                // On a short avatar even high hair stays inside the portrait.
                outfit.BodyAdjust = new() { Scale = -1 };
                Save(Portrait(drive, outfit, PortraitSide), Path.Combine(content, preset.Picture));
            }
        }
    }

    /// <summary>"backdrop FILE.png SIZE HEIGHT ITEM...": room pieces on a whole screen, with the camera's size and height.</summary>
    [Word("backdrop")]
    static void Backdrop(Drive drive, string rest)
    {
        if (rest.Split(' ') is not [var file, var size, var height, .. var ids])
            throw new InvalidOperationException("It takes FILE.png, the camera's size and height, and items");

        var items = ids.Select(id => RoomSlots.EquipItem(drive.World.Content.Items[id].Type, id));
        Save(View(drive, items, new(Screen.Width, Screen.Height), size, height), file);
    }

    internal static Texture View(Drive drive, IEnumerable<PotEquipItem> items, Vector2 pixels, string size, string height)
    {
        using var creator = new PotOverviewTextureCreator(
            (int)pixels.X, (int)pixels.Y, Aside, Number(size), [.. items], drive.Provider.Asset);
        drive.Finish(creator.CreateAsync());
        var room = creator.Layouter!;
        room.DisplayAllItems(skipStart: true);
        (room.Find(ItemType.Tree) as TreeObject)?.GrowFruitForce();
        creator.Camera.Node.Position = new(0, Number(height), 0);
        drive.Phone.Run(1);

        return drive.Finish(creator.ShotAsync());
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    static void Save(Texture picture, string path)
    {
        File.WriteAllBytes(path, picture.ToPng());
        picture.Destroy();
    }
}
