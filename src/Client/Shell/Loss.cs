namespace Varnel.Ostrel;

/// <summary>The question before unsaved work is dropped.</summary>
/// <param name="Question">It speaks of going back. Where the player leaves in another way, it names that one instead.</param>
/// <param name="Layer">Where it opens when the player goes back.</param>
public sealed record Loss(string Question, string Yes = "内容を破棄", string No = "編集を続ける", LayerType? Layer = null);
