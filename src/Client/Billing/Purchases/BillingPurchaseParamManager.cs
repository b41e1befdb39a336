namespace Varnel.Ostrel.Billing;

/// <summary>The journal of unsettled purchases, shared by all players of the device. It outlives an abrupt end of the program.</summary>
public sealed class BillingPurchaseParamManager(ILogger logger)
{
    public const string BILLING_PURCHASE_PARAM_LIST_KEY = "BILLING_PURCHASE_PARAM_LIST";
    const int HISTORY_COUNT_MAX = 50, HISTORY_COUNT_DEFAULT = 20, HISTORY_DAYS = 7;

    BillingPurchaseParamList billingPurchaseParamList = new();

    List<BillingPurchaseParam> Records => billingPurchaseParamList.list;

    /// <summary>A stored text that is no journal counts as none.</summary>
    public void Load()
    {
        var stored = Json.Read<BillingPurchaseParamList>(Prefs.Get(BILLING_PURCHASE_PARAM_LIST_KEY));
        billingPurchaseParamList = stored?.list is null ? new() : stored;
        LogRecords("課金未完了履歴をロードしました");
        try
        {
            if (billingPurchaseParamList != stored) Save();
            else DeleteTooManyHistories();
        }
        catch (IOException error)
        {
            // A full disk mustn't keep the game from starting. The player is told at the next write that fails.
            logger.Log(error.Message);
        }
    }

    public void Save()
    {
        Prefs.Set(BILLING_PURCHASE_PARAM_LIST_KEY, Json.Write(billingPurchaseParamList));
        Prefs.Save();
        LogRecords("課金未完了履歴を保存しました");
    }

    public void Add(BillingPurchaseParam param)
    {
        Records.Insert(0, param);
        LogRecords("課金未完了履歴を追加しました");
    }

    public void Remove(long mid, string productId) => Remove(record => record.mid == mid && record.productId == productId);

    public void Remove(Predicate<BillingPurchaseParam> match)
    {
        if (Records.RemoveAll(match) > 0) LogRecords("課金未完了履歴を削除しました");
    }

    /// <summary>The newest record of a player's product.</summary>
    public BillingPurchaseParam? Find(long mid, string productId)
    {
        var found = Records.Find(record => record.mid == mid && record.productId == productId);
        if (Records.Count == 0) logger.Log("billingPurchaseParamList が空なので find できませんでした。");
        else if (found is not null) logger.Log($"課金未完了履歴を見つけました: '{productId}'");
        return found;
    }

    public IEnumerable<BillingPurchaseParam> Where(Func<BillingPurchaseParam, bool> predicate) => Records.Where(predicate);

    void DeleteTooManyHistories()
    {
        var before = Records.Count;
        var now = DateUtil.getCurrenctnixTime();
        Records.RemoveAll(record => now - record.createUnixTime >= TimeSpan.FromDays(HISTORY_DAYS).TotalSeconds);
        if (Records.Count >= HISTORY_COUNT_MAX) Records.RemoveRange(HISTORY_COUNT_DEFAULT, Records.Count - HISTORY_COUNT_DEFAULT);
        if (Records.Count == before) return;

        Save();
        logger.Log("billingPurchaseParamList が 多くなりすぎたので古い履歴を削除しました。");
    }

    void LogRecords(string what) => logger.Log($"{what}: '{string.Join(", ", Records)}'");
}
