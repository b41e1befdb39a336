namespace Varnel.Ostrel.Server.World;

/// <summary>Tells that its owner has uploaded the picture whose file name is its id.</summary>
public sealed class Picture : Document;
