namespace Varnel.Ostrel.Noteboard;

/// <summary>The entries of one reply.</summary>
/// <param name="NextOffset">Where the following batch starts; -1 at the end.</param>
/// <param name="ReloadOffset">Where to look for entries that have come since.</param>
/// <param name="ContainsNgWord">The search text holds one of the player's hidden words.</param>
public sealed record NoteBatch(List<PeloraNoteData> Entries, int NextOffset, int ReloadOffset, bool ContainsNgWord = false);
