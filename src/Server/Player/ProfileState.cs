namespace Varnel.Ostrel.Server.Player;

using Varnel.Ostrel.Server.World;

/// <summary>What a player tells of themselves and of their two avatars.</summary>
public sealed class ProfileState : Document
{
    public string Nickname { get; set; } = "";
    public string Introduction { get; set; } = "";
    public string Welcome { get; set; } = "";
    public string BadgeId { get; set; } = "";

    public string[] AvatarNames { get; set; } = ["", ""];
    public string[] AvatarIntroductions { get; set; } = ["", ""];

    /// <summary>The avatars' pictures, by folder and name.</summary>
    public string[] Portraits { get; set; } = ["", ""];
}
