namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Server.World;

/// <summary>Tells that the neighbours' albums have been made.</summary>
public sealed class AlbumsPlanted : Document;
