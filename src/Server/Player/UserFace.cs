/*
 * Fills the part of a UserInfo that shows who a player is, from their ProfileState and
 * AccountState.
 */
namespace Varnel.Ostrel.Server.Player;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>A player's code, names, portraits and badge, wherever the player is shown.</summary>
sealed class UserFace : IReplyFiller<UserInfo>
{
    public void Fill(Call call, long player, UserInfo reply)
    {
        var profile = call.Get<ProfileState>(player);
        reply.Mycode = call.Get<AccountState>(player).Mycode;
        reply.Nickname = profile.Nickname;
        reply.FruitBadgeId = profile.BadgeId;
        // Names and portraits are paired by position, and Zip stops at the shorter array, so a
        // name without a portrait would be left out.
        reply.AvorinInfos.Add(profile.AvatarNames.Zip(profile.Portraits, (name, portrait) => new AvorinInfo
        {
            Name = name,
            ThumbUrl = call.Address(portrait),
        }));
    }
}
