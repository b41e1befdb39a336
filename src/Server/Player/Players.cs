namespace Varnel.Ostrel.Server.Player;

using System.Security.Cryptography;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.Tutorial;
using Varnel.Ostrel.Server.World;

/// <summary>Finds players and makes new ones.</summary>
public static class Players
{
    const string CodeLetters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";
    const string NotFound = "プレイヤーが見つかりませんでした。";
    const int CodeLength = 8;

    /// <summary>A new player with all that they begin with.</summary>
    public static AccountState Create(Call call)
    {
        var account = Open(call);
        Equip(call, account.Owner);
        if (call.Options.NewPlayer == NewPlayer.Room) SkipTutorial(call, account.Owner);
        else FirstSteps.GiveChoices(call, account.Owner);
        return account;
    }

    /// <summary>A new account that has nothing yet.</summary>
    public static AccountState Open(Call call)
    {
        var account = call.Edit<AccountState>(call.NewNumber());
        account.Uid = RandomNumberGenerator.GetHexString(32, lowercase: true);
        account.Mycode = NewCode(call);
        account.CreatedAt = call.Now;
        return account;
    }

    /// <summary>The player's number behind a code that came in a request. Whoever has blocked the acting player can't be found.</summary>
    public static long Find(Call call, string mycode) =>
        FindAnyone(call, mycode) is var player && !Blocks.IsBlockedBy(call, player) ? player : throw new Refusal(NotFound);

    /// <summary>The same regardless of blocks, for the calls that show nothing of the other.</summary>
    public static long FindAnyone(Call call, string mycode) =>
        call.All<AccountState>().FirstOrDefault(account => account.Mycode == mycode && !account.Withdrawn)?.Owner
        ?? throw new Refusal(NotFound);

    static void Equip(Call call, long player)
    {
        var start = call.Rules.Of<StartRules>();
        call.Edit<ProfileState>(player).Portraits = [.. start.Portraits];

        var outfits = call.Edit<Outfits>(player);
        outfits.First = call.Content.Look(start.Looks[0]);
        outfits.Second = call.Content.Look(start.Looks[1]);
        var room = call.Edit<RoomLayout>(player);
        room.Items = [.. call.Content.Room(start.Room).EquipItems];

        call.Give(player, Equipment.GoodsOf(call, start.Looks.Select(call.Content.Look), room), Source.Start);
        call.Give(player, start.Goods, Source.Start);
    }

    static void SkipTutorial(Call call, long player)
    {
        call.Edit<TutorialState>(player).SkipFirst();
        var start = call.Rules.Of<StartRules>();
        var profile = call.Edit<ProfileState>(player);
        profile.Nickname = start.Nickname;
        profile.AvatarNames = [.. start.AvatarNames];
    }

    static string NewCode(Call call)
    {
        while (true)
        {
            var code = new string(call.Random.GetItems<char>(CodeLetters, CodeLength));
            if (call.All<AccountState>().All(account => account.Mycode != code)) return code;
        }
    }
}
