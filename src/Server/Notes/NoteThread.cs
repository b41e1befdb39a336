namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Server.World;

/// <summary>The comments of the page with the same id, oldest first. Deleted ones keep their place.</summary>
public sealed class NoteThread : Document
{
    public List<Comment> Comments { get; set; } = [];

    public sealed class Comment
    {
        public string Id { get; set; } = "";
        public NoteEntry Entry { get; set; } = new();

        /// <summary>0 for nobody.</summary>
        public long Mentioned { get; set; }
        public bool Deleted { get; set; }
    }
}
