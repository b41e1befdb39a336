/*
 * Gives the note tests one object per signed-in player, with short calls for what they do on the
 * board. JoinAsync makes a new player ready to write, and the other methods send requests over
 * that player's connection, while Id and Code let tests name the player in setup and requests.
 */
namespace Varnel.Ostrel.Server.Tests.Notes;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;
using Varnel.Ostrel.Server.World;

/// <summary>A player at the note board.</summary>
sealed class Reader(TestWorld test, TestPlayer player)
{
    public const int Water = 1, Fruit = 2, Trade = 3, Diary = 4, Meeting = 8;

    public long Id => player.Id;
    public PeloraNote.PeloraNoteClient Board { get; } = new(player.Connection);
    /// <summary>
    /// Asked of the world at each use, as seen by the player themselves.
    /// </summary>
    public string Code => test.Server.World.Act(Id, call => call.Describe(Id).Mycode);
    public IEnumerable<string> Badges => new Notice.NoticeClient(player.Connection).GetList(new()).NoticeList.Select(notice => notice.Key);

    /// <summary>
    /// Level 3 is the lowest that may write, so the default gives a player who can post at once; a
    /// lower one is passed to test the refusal.
    /// </summary>
    public static async Task<Reader> JoinAsync(TestWorld test, int level = 3)
    {
        var player = await test.JoinAsync();
        test.Server.World.Act(player.Id, call => call.Edit<Growth>(call.Me).Level = level);
        return new(test, player);
    }

    /// <summary>A sign-in lasts an hour.</summary>
    public async Task<Reader> AgainAsync() => new(test, await test.SignInAsync(player.SignIn.Uid));

    public static CreatePageParam Page(string subject, PeloraNoteRangeType range = PeloraNoteRangeType.Public, int category = Diary) =>
        new() { Subject = subject, Description = "本文", CategoryId = category, Range = range };

    public string Write(CreatePageParam page) => Board.CreatePage(page).PageId;

    public CommentInfo Comment(string page, string text) => Board.WriteComment(new() { PageId = page, Comment = text });

    public PageReply Thread(string page, int offset = 0, int limit = 1000) =>
        Board.GetPageComments(new() { PageId = page, ListParam = new() { Offset = offset, Limit = limit } });

    /// <summary>All slices.</summary>
    public List<PageInfo> Feed(EveryoneNoteRequestParam? request = null)
    {
        request ??= new();
        var pages = new List<PageInfo>();
        // Starts at offset 0 and follows NextOffset until it is negative. The ListParam of a
        // request passed in is replaced, so paging set by the caller has no effect.
        for (request.ListParam = new(); request.ListParam.Offset >= 0;)
        {
            var slice = Board.GetEveryoneNote(request);
            pages.AddRange(slice.PageInfos);
            request.ListParam.Offset = slice.NextOffset;
        }
        return pages;
    }

    public NoteReply NoteOf(Reader other) => Board.GetNote(new() { MycodeRequest = new() { Mycode = other.Code } });
}
