/*
 * Names the two orders for players to mention, by their first comment's time.
 */
namespace Varnel.Ostrel.Noteboard;

public enum PeloraNoteMentionSortType { CommentDesc, CommentAsc }
