namespace Varnel.Ostrel.Noteboard;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;

/// <summary>Makes every call of the note board, turns the replies into view data, and keeps what the device remembers of it.</summary>
public sealed partial class PeloraNoteModel(INetworkHandler network, UserPrefs localData)
{
    const string PageNotFoundCode = "PeloraNotePageNotFound";

    IReadOnlyList<CategoryInfo> categories = [];

    /// <summary>Absent until the player's own note has been opened.</summary>
    public MyNoteListData? MyNoteListData { get; private set; }

    public void UpdateMyselfNoteListData(string mycode, NoteReply reply)
    {
        MyNoteListData ??= new(mycode);
        MyNoteListData.PageNum.Value = reply.PageNum;
        MyNoteListData.PageNumMax.Value = reply.PageMax;
    }

    public bool IsMaxPage() => MyNoteListData is { } note && note.PageNum.Value >= note.PageNumMax.Value;

    public Task<CategoryListReply?> GetCategoryListAsync() => network.TryCallAsync(to => Notes(to).GetCategoryListAsync(new Empty()));

    /// <summary>False if the call has failed; the earlier list then stays.</summary>
    public async Task<bool> ReloadCategoryList()
    {
        if (await GetCategoryListAsync() is not { } reply) return false;

        categories = reply.CategoryInfos;
        return true;
    }

    public CategoryInfo? GetCategoryInfo(int categoryId) => categories.FirstOrDefault(category => category.CategoryId == categoryId);

    public CategoryInfo? GetCategoryInfoByName(string name) => categories.FirstOrDefault(category => category.CategoryName == name);

    public string GetCategoryName(int categoryId) => categoryId == 0 ? "" : GetCategoryInfo(categoryId)?.CategoryName ?? "";

    /// <param name="isUseDefault">Begins with the entry for all categories.</param>
    public List<CategoryInfo> GetSelectableCategories(bool isUseDefault)
    {
        var selectable = categories.Where(category => category.Selectable);
        return [.. isUseDefault ? selectable.Prepend(PeloraNoteDefine.DefaultSearchCategory) : selectable];
    }

    public async Task<TreeInfo?> GetCurrentTreeInfoAsync() =>
        (await network.TryCallAsync(to => new Tree.TreeClient(to).GetTreeInfoV3Async(new Empty())))?.TreeInfo;

    /// <summary>The chat page of a premium shop closes once the server no longer knows it.</summary>
    public static void PremiumNoteCloseCheck(IPeloraNoteLayer noteLayer, string statusMessage)
    {
        if (noteLayer.ParentNoteData is { IsSpecialNote: true } && statusMessage == PageNotFoundCode)
            noteLayer.ScreenObject.Live()?.Close();
    }

    static PeloraNote.PeloraNoteClient Notes(CallInvoker to) => new(to);

    /// <summary>The reply, or null after <see cref="PremiumNoteCloseCheck"/>.</summary>
    async Task<TRes?> TryCallOnPageAsync<TRes>(
        Func<CallInvoker, AsyncUnaryCall<TRes>> call, IPeloraNoteLayer? noteLayer = null, bool repeatable = false)
        where TRes : class
    {
        try
        {
            return await network.CallAsync(call, repeatable: repeatable);
        }
        catch (GrpcClientException failure)
        {
            if (noteLayer != null) PremiumNoteCloseCheck(noteLayer, failure.StatusMessage);
            return null;
        }
    }
}
