namespace Varnel.Ostrel.Server.Notes;

using System.Text.Json.Serialization;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>A page of the note board. Pages belong to the world, so that their id alone finds them.</summary>
public sealed class NotePage : Document
{
    public NoteEntry Entry { get; set; } = new();
    public string Subject { get; set; } = "";
    public int Category { get; set; }
    public PeloraNoteRangeType Range { get; set; } = PeloraNoteRangeType.Public;
    public PeloraNoteCommentLimitType CommentLimit { get; set; }
    public long EditedAt { get; set; }
    public bool Pinned { get; set; }

    /// <summary>A locked page can't be deleted.</summary>
    public bool Locked { get; set; }

    /// <summary>Kept here, like <see cref="CommentedAt"/> and <see cref="Commenters"/>, so that lists needn't read the threads.</summary>
    public int CommentCount { get; set; }
    public long CommentedAt { get; set; }
    public List<long> Commenters { get; set; } = [];

    /// <summary>The neighbours who answer the new page, some of them later.</summary>
    public List<long> Readers { get; set; } = [];

    public List<long> ClippedBy { get; set; } = [];

    /// <summary>The writer and those who have clipped it, while they haven't read its latest comments.</summary>
    public List<long> UnreadBy { get; set; } = [];

    [JsonIgnore] public long Writer => Entry.Writer;
    [JsonIgnore] public bool IsChat => Writer == 0;
}
