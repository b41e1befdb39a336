/*
 * Builds the pages of the debug menu and turns their inputs into developer calls. AddMainContents
 * fills the main page, whose buttons open sub pages, and some of those open a third level. Pages
 * that call the server come from CreateOnlinePage and are skipped when it gives null. Inputs are
 * found by their key on the page and read only when a button is pressed. Calls go through
 * DebugNetwork, and nothing here waits for their answers or shows them.
 */
namespace Varnel.Ostrel.Develop;

using Corvel.Develop;
using Varnel.Ostrel.Proto;
using UpdateTarget = Varnel.Ostrel.Proto.ChangeUserRelatedInfoRequest.Types.UpdateTarget;

// The pages of the menu.
partial class DebugHandler
{
    /// <summary>
    /// MostItems caps a single grant. FirstStepFlag is the first tutorial flag that the tutorial
    /// page leaves out.
    /// </summary>
    const int MostItems = 9999, FirstStepFlag = 10009;

    /// <summary>
    /// The order here is the order of the dropdown on the item page.
    /// </summary>
    static readonly ItemCategory[] ItemProvideCategories =
        [ItemCategory.Fashion, ItemCategory.Pot, ItemCategory.PelorinPerfume, ItemCategory.PelorinFruit, ItemCategory.Badge];

    /// <summary>Where the pages send their developer calls.</summary>
    public DebugNetwork DebugNetwork { get; set; } = new();

    /// <summary>
    /// Called within a ForceAddScope, so these rows survive the dialog's Clear when a scene
    /// unloads.
    /// </summary>
    void AddMainContents(DebugContent page)
    {
        page.AddButton("system", "System >", OpenSystemContents);
        page.AddButton("mirai", "未来ちゃん >", OpenUserTime);
        page.AddButton("time_scale", "タイムスケール >", OpenTimeScale);
        page.AddButton("user_data", "ユーザーデータ>", OpenUserData);
        page.AddButtonDouble("debug_coord", "ファッション\n確認", "ポット\n確認",
            () => TransitionDebugScene(SceneType.Dressup), () => TransitionDebugScene(SceneType.PotLayout));
    }

    void OpenSystemContents()
    {
        var page = dialog!.CreateSubContent("system");
        page.AddButton("env", "Environment", () => ToggleEnvironmentAsync().Forget(Gone));
        page.AddButton("log", "DebugLog", OpenLogView);
        page.AddSeparate("sp");
        page.AddButton("vesk", "open vesk", VeskService.showVeskContent);
        // The toggle starts from the emitter's present state, so reopening the page shows what is
        // in force.
        page.AddToggle("tap_emit", "TapEffect", TapEffectEmitter.IsEmit, on => TapEffectEmitter.IsEmit = on);
        page.AddButton("toast", "toast", () => appOperator.Service.Header.AddToast("test"));
        page.AddInputField("deep_link", onEndEdit: null);
        // Reads the field at the press, not when the page is built, so it takes the text as last
        // edited.
        page.AddButton("deep_link_invoke", "run", () => appOperator.Service.RunDeepLink(page.GetValue<string>("deep_link")!));
        // The id arrives in a callback, which then adds the field with the id as its value.
        page.AddButton("adid", "広告ID", () => AdsHelper.GetAdsId(id => page.AddInputField("adid_label", id, onEndEdit: null)));
        page.AddInputField("adid_label", onEndEdit: null);
    }

    void OpenUserTime()
    {
        if (CreateOnlinePage("mirai") is not { } page) return;

        page.AddInputDate("mirai_date", TimeUtility.CurrentUtc.ToLocal(), onChanged: null);
        // DebugNetwork is looked up at the press as well, so replacing it also affects pages that
        // are already open.
        page.AddButton("mirai_apply", "反映", () => DebugNetwork.SetUserTimeAsync(page.GetValue<DateTime>("mirai_date")).Forget());
        page.AddButton("mirai_reset", "リセット", () => DebugNetwork.ResetUserTimeAsync().Forget());
    }

    void OpenTimeScale()
    {
        var page = dialog!.CreateSubContent("time_scale");
        // Writes the scale directly, within the slider's own range of 0 to 2, and not through
        // SetTimeScale with its wider limit.
        page.AddSlider("slider", value: 1, min: 0, max: 2, scale => Time.Scale = scale);
        page.AddButton("reset", "リセット", () => Time.Scale = 1);
        page.AddButton("stop", "ストップ", () => Time.Scale = 0);
    }

    void OpenUserData()
    {
        if (CreateOnlinePage("user_data") is not { } page) return;

        page.AddButton("provide_item", "アイテム付与 >", OpenItemProvide);
        page.AddButton("update_coin", "zu、ziv変更 >", OpenUpdateCoin);
        page.AddButton("user_related", "ユーザ関連 >", OpenUserRelatedInfo);
        page.AddButton("tutorial_skip", "チュートリアル >", OpenUpdateTutorial);
    }

    void OpenUpdateCoin()
    {
        if (CreateOnlinePage("zu、ziv変更") is not { } page) return;

        page.AddText("タイプ：");
        // AddChoice returns a function, not a value: calling it in the button's handler gives the
        // choice of that moment.
        var currency = AddChoice(page, "currency_type", Enum.GetValues<CurrencyType>());
        page.AddText("値：");
        page.AddInputField("amount", "0", onEndEdit: null);
        page.AddButton("update_coin", "変更", () =>
        {
            // Text that is no whole number sends nothing. There is no clamp here, so "-5" is
            // passed on as -5.
            if (NumberOf(page, "amount") is { } amount) DebugNetwork.UpdateCoin(currency(), amount).Forget();
        });
    }

    void OpenUserRelatedInfo()
    {
        if (CreateOnlinePage("ユーザ情報変更") is not { } page) return;

        page.AddText("タイプ：");
        var target = AddChoice(page, "info_categories", Enum.GetValues<UpdateTarget>());
        page.AddText("変更後：");
        page.AddInputField("updated_value", "0", onEndEdit: null);
        page.AddButton("update_info", "変更", () =>
        {
            // As with coins, an unreadable number ends the press without a call, and the value is
            // passed on unclamped.
            if (NumberOf(page, "updated_value") is { } value) DebugNetwork.UpdateUserInfo(target(), value).Forget();
        });
    }

    void OpenUpdateTutorial()
    {
        if (CreateOnlinePage("チュートリアル") is not { } page) return;

        // Keeps the flags numbered below FirstStepFlag: 10008 would be offered, 10009 would not.
        var tips = Array.FindAll(Enum.GetValues<TutorialFlag>(), flag => (int)flag < FirstStepFlag);
        page.AddText("ステップ：");
        var tip = AddChoice(page, "tutorial_type", tips);
        page.AddToggle("skip_all", "all", value: false, onChanged: null);
        // With "all" on, every offered flag is sent and the dropdown is ignored; otherwise just
        // the chosen one. They travel as names because UpdateTutorialStep parses names back into
        // flags.
        page.AddButton("update_info", "スキップ", () =>
            DebugNetwork.UpdateTutorialStep(NamesOf(page.GetValue<bool>("skip_all") ? tips : [tip()])).Forget());
    }

    void OpenItemProvide()
    {
        if (CreateOnlinePage("アイテム付与") is not { } page) return;

        page.AddText("アイテムの種類");
        var category = AddChoice(page, "item_categories", ItemProvideCategories);
        page.AddText("アイテム数");
        page.AddInputField("item_count", "1", onEndEdit: null);
        page.AddToggle("not_have_only", "未所持のみ", value: true, onChanged: null);
        page.AddButton("provide_item_add", "付与", () => ProvideCategory(page, category()));
        page.AddSeparate("pi_2");
        page.AddText("アイテム ID");
        page.AddInputField("item_id", onEndEdit: null);
        page.AddInputField("item_count_with_id", "1", onEndEdit: null);
        // Grants one item by its id. The category comes from the master data and not from the
        // dropdown above, and an id that the master data lacks does nothing.
        page.AddButton("provide_item_add_with_id", "付与", () =>
        {
            if (appOperator.Master.Item.TryGet(page.GetValue<string>("item_id")!, out var item))
                Provide(item.Category, [item.Id], NumberOf(page, "item_count_with_id"));
        });
    }

    void ProvideCategory(DebugContent page, ItemCategory category)
    {
        // Both filters are lazy and run once, when the ids are spread into the array below. With
        // "not_have_only" on, items the player has at least one of are dropped; the array may end
        // up empty and is still passed on.
        var ids = appOperator.Master.Item.Settings.Where(item => item.Category == category).Select(item => item.Id);
        if (page.GetValue<bool>("not_have_only")) ids = ids.Where(id => appOperator.UserModel.OwnItem.HavingCount(id) < 1);
        Provide(category, [.. ids], NumberOf(page, "item_count"));
    }

    void Provide(ItemCategory category, string[] ids, int? count)
    {
        // A null count, from unreadable text, cancels the grant. Other counts are forced into 1 to
        // 9999: 0 becomes 1 and 20000 becomes 9999.
        if (count is { } wanted) DebugNetwork.ProvideItem(category, ids, Math.Clamp(wanted, 1, MostItems)).Forget();
    }

    /// <summary>
    /// Null while the network is not ready or when the dialog is gone, so callers must check before
    /// adding rows.
    /// </summary>
    DebugContent? CreateOnlinePage(string title) => appOperator.Network.IsReady ? dialog.Live()?.CreateSubContent(title) : null;

    /// <summary>Adds a list of the values' names, and gives the way to read the choice.</summary>
    static Func<T> AddChoice<T>(DebugContent page, string key, T[] values) where T : struct, Enum
    {
        page.AddDropdown(key, NamesOf(values), defaultValue: "", onChanged: null);
        // The names were made from the same array in the same order, so the dropdown's index picks
        // the matching value. The array must not be reordered while the page is in use.
        return () => values[page.GetValue<(int Index, string Text)>(key).Index];
    }

    static string[] NamesOf<T>(T[] values) where T : struct, Enum => Array.ConvertAll(values, value => value.ToString());

    /// <summary>
    /// Null for empty text, for anything but a whole number, and for numbers outside the range of
    /// int, such as "9999999999".
    /// </summary>
    static int? NumberOf(DebugContent page, string key) => int.TryParse(page.GetValue<string>(key), out var number) ? number : null;
}
