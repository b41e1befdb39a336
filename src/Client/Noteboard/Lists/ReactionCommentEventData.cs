namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;

/// <summary>A stamp chosen in a thread.</summary>
/// <param name="CommentData">The comment, or the page for the first row.</param>
public sealed record ReactionCommentEventData(PeloraNoteData PageData, PeloraNoteData CommentData, ReactionType ReactionType);
