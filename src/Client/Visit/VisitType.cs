namespace Varnel.Ostrel.Visit;

/// <summary>How the room of a visit is chosen.</summary>
public enum VisitType
{
    None,
    Random,

    /// <summary>Among those who have visited the player lately.</summary>
    Return,
    Friend,

    /// <summary>Among the friends who have a certain tree.</summary>
    TreeFriend,
}
