namespace Varnel.Ostrel.Events;

/// <summary>How an action has changed the experience in an event.</summary>
/// <param name="NeedExp">0 at the top level.</param>
public sealed record EventExpItemData(string ExpItemId, int BeforeExp, int AfterExp, int BeforeLevel, int AfterLevel, int NeedExp);
