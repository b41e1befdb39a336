namespace Varnel.Ostrel.Proto.PeloraNote;

partial class PageInfo : IRelated;

partial class CommentInfo : IRelated;

partial class ReactionUserInfo : IRelated;
