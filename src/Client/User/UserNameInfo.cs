namespace Varnel.Ostrel;

/// <summary>The player's and the two avatars' names, with what is shown beside them.</summary>
public sealed class UserNameInfo(
    string nickname, string badgeId, string pelorinName1, string thumbUrl1, string pelorinName2, string thumbUrl2)
{
    public string Nickname => nickname;

    /// <summary>The fruit badge that the player wears; empty when none.</summary>
    public string BadgeId => badgeId;

    public IReadOnlyList<string> PelorinName { get; } = [pelorinName1, pelorinName2];
    public IReadOnlyList<string> PelorinThumbUrl { get; } = [thumbUrl1, thumbUrl2];
}
