/*
 * Shows and edits profiles, checks texts and looks ahead to the next level's rewards. GetMyInfo,
 * GetInfo and EditV3 all answer through Describe, which joins ProfileState with level, outfits and
 * badges. The Check helpers refuse bad input by throwing, whereas the CheckName and CheckText
 * calls report the result as Ok, so that a client can ask before it saves.
 */
namespace Varnel.Ostrel.Server.Player;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>What players tell of themselves, and what the next level brings.</summary>
public sealed class ProfileService(World world) : Profile.ProfileBase
{
    /// <summary>
    /// Compared with string.Length, which counts UTF-16 units: an emoji made of a surrogate pair
    /// takes two of a name's twelve.
    /// </summary>
    const int LongestName = 12, LongestWelcome = 20, LongestText = 100;

    public override Task<ProfileInfo> GetMyInfo(Empty request, ServerCallContext context) =>
        world.Run(context, call => Describe(call, call.Me));

    public override Task<ProfileInfo> GetInfo(MycodeRequest request, ServerCallContext context) =>
        world.Run(context, call => Describe(call, Players.Find(call, request.Mycode)));

    public override Task<ProfileInfo> EditV3(ProfileEditRequestV3 request, ServerCallContext context) => world.Run(context, call =>
    {
        string[] names = [request.UserName, request.AvorinName1, request.AvorinName2];
        string[] introductions = [request.UserIntroduction, request.AvorinIntroduction1, request.AvorinIntroduction2];
        // Every check comes before the first Edit, so a refused request leaves the profile as it
        // was.
        foreach (var name in names) CheckName(name);
        foreach (var text in introductions) CheckLength(text, LongestText);
        CheckLength(request.WelcomeMessage, LongestWelcome);
        call.Rules.Of<WordingRules>().Check([.. names, .. introductions, request.WelcomeMessage]);
        // An empty id passes unchecked, and saving it takes the badge off.
        if (request.FruitBadgeId != "") CheckBadge(call, request.FruitBadgeId);

        var profile = call.Edit<ProfileState>(call.Me);
        profile.Nickname = request.UserName;
        profile.Introduction = request.UserIntroduction;
        profile.Welcome = request.WelcomeMessage;
        profile.BadgeId = request.FruitBadgeId;
        // Both arrays must keep two entries, avatar 1 first, since Describe reads the
        // introductions by index and UserFace pairs the names with the portraits by position.
        profile.AvatarNames = [request.AvorinName1, request.AvorinName2];
        profile.AvatarIntroductions = [request.AvorinIntroduction1, request.AvorinIntroduction2];
        call.Count(QuestTask.ProfileUpdate);
        return Describe(call, call.Me);
    });

    /// <summary>
    /// Applies the same length and wording rules as EditV3 does to a name, but answers false where
    /// that one throws.
    /// </summary>
    public override Task<CheckNameReply> CheckName(CheckNameRequest request, ServerCallContext context) =>
        world.Run(context, call => new CheckNameReply { Ok = IsName(request.Name) && call.Rules.Of<WordingRules>().Allows(request.Name) });

    public override Task<CheckTextReply> CheckText(CheckTextRequest request, ServerCallContext context) =>
        world.Run(context, call => new CheckTextReply { Ok = call.Rules.Of<WordingRules>().Allows(request.Text) });

    public override Task<LevelInfoReply> LevelInfo(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        var (levels, level) = (call.Rules.Of<LevelRules>(), call.Get<Growth>(call.Me).Level);
        var exp = call.WithBonuses(levels.TreeExp).TotalExp;
        // At the top level there is nothing to look forward to, so the reply carries the
        // experience alone.
        if (level >= levels.Top) return new LevelInfoReply { Exp = exp };

        // The next level's own rewards are listed already.
        var special = levels.Special.Keys.Where(key => key > level + 1).DefaultIfEmpty().Min();
        // At level 9, with special levels 10 and 20, Rewards lists level 10 and PickupLv is 20.
        // When no special level is left, Min falls back to 0 and Pickup stays empty.
        return new LevelInfoReply
        {
            Exp = exp,
            Rewards = { levels.RewardsOf(level + 1) },
            PickupLv = special,
            Pickup = { special == 0 ? [] : levels.RewardsOf(special) },
        };
    });

    public override Task<Empty> UpdateEquipBadge(UpdateEquipBadgeRequest request, ServerCallContext context) => world.Do(context, call =>
    {
        CheckBadge(call, request.FruitBadgeId);
        call.Edit<ProfileState>(call.Me).BadgeId = request.FruitBadgeId;
    });

    static ProfileInfo Describe(Call call, long player)
    {
        var profile = call.Get<ProfileState>(player);
        // FruitBadgeCount counts different badges, not copies, and the stock test drops those the
        // player once had but has no more.
        return call.Gather(player, new ProfileInfo
        {
            UserInfo = call.Describe(player),
            UserIntroduction = profile.Introduction,
            WelcomeMessage = profile.Welcome,
            UserLevel = call.Get<Growth>(player).Level,
            FruitBadgeId = profile.BadgeId,
            FruitBadgeCount = Items.Of(call, player, ItemCategory.Badge).Count(badge => badge.Stock > 0),
            AvorinIntroduction1 = profile.AvatarIntroductions[0],
            AvorinIntroduction2 = profile.AvatarIntroductions[1],
            Coord = call.Get<Outfits>(player).ToBundle(),
        });
    }

    static bool IsName(string name) => !string.IsNullOrWhiteSpace(name) && name.Length <= LongestName;

    static void CheckName(string name)
    {
        if (!IsName(name)) throw new Refusal($"名前は1～{LongestName}文字で入力してください。");
    }

    /// <summary>
    /// An empty text passes, so introductions and the welcome may be left blank, unlike names.
    /// </summary>
    static void CheckLength(string text, int longest)
    {
        if (text.Length > longest) throw new Refusal($"{longest}文字以内で入力してください。");
    }

    /// <summary>
    /// The item must be a badge, and the acting player must have at least one copy in stock.
    /// </summary>
    static void CheckBadge(Call call, string badgeId)
    {
        if (call.Item(badgeId).Category != ItemCategory.Badge || call.StockOf(badgeId) < 1)
            throw new Refusal("持っているバッジを選んでください。");
    }
}
