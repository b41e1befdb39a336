namespace Varnel.Ostrel.Server.World;

/// <summary>What a write does to a document. A text is null where there is none.</summary>
/// <param name="Old">What the store holds so far.</param>
public readonly record struct Change(string Type, long Owner, string Id, string? Old, string? New);
