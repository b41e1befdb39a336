namespace Varnel.Ostrel.Friends;

/// <summary>The icons of a profile's footer.</summary>
public sealed class ProfileTypeSpriteHolder : SpriteHolder<ProfileActionType>;
