namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;

/// <summary>The mark and the colour of each type of tag.</summary>
public sealed class AlbumTagSpriteHolder : TintedSpriteHolder<MemoriesTagType>;
