/*
 * Turns the server's gacha themes and stores into one shape, so that lists and cards needn't tell
 * them apart. Each public constructor passes the common fields to the private one, which converts
 * the times and judges whether the theme is still open, and then fills in what only its own kind
 * has. Fields of the other kind keep their defaults. Afterwards only WaitCount is meant to change;
 * HasStarted and IsEnableTime compare the fixed dates with a time.
 */
namespace Varnel.Ostrel.Shop;

using System.Globalization;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

/// <summary>One entry of a theme list: a gacha theme, a store, a lucky bag or an event.</summary>
public sealed class ThemeItem
{
    /// <summary>
    /// Folds the variants of a gacha into one icon. A type missing here gets no icon, because
    /// TypeToThemeInfo leaves it out.
    /// </summary>
    static readonly Dictionary<GachaType, ThemeIconType> GachaIcons = new()
    {
        [GachaType.Fashion] = ThemeIconType.Fashion,
        [GachaType.FashionA] = ThemeIconType.Fashion,
        [GachaType.FashionB] = ThemeIconType.Fashion,
        [GachaType.Pot] = ThemeIconType.Pot,
        [GachaType.PotA] = ThemeIconType.Pot,
        [GachaType.PotB] = ThemeIconType.Pot,
        [GachaType.Mix] = ThemeIconType.Mix,
        [GachaType.FashionPair] = ThemeIconType.FashionPair,
    };

    /// <summary>
    /// StoreType isn't set here and keeps its default, Gacha.
    /// </summary>
    public ThemeItem(ThemeInfo info)
        : this(info.ThemeId.ToString(CultureInfo.InvariantCulture), info.Name, info.Thumbnail, info.StartDate, info.EndDate)
    {
        Types = TypeToThemeInfo(info.TypeInfo, [info.AllRatioChangeTerm, info.IndividualRatioChangeTerm]);
        FirstDiscountRate = info.FirstDiscountRate;
        DiscountLabel = info.DiscountLabel;
        IsRatioChange = info.IsRatioChange;
        IsLastDay = info.IsLastDay;
        // The count is checked because All is true for an empty list. With one duplicate-free
        // gacha out of two, this is false and AnyNotDuplicate true; with two out of two it is the
        // other way round.
        AllNotDuplicate = info.TypeInfo.Count > 0 && info.TypeInfo.All(type => type.IsKaburinashi);
        AnyNotDuplicate = !AllNotDuplicate && info.TypeInfo.Any(type => type.IsKaburinashi);
        InvitationId = info.InvitationId;
        IsLocked = info.IsLocked;
        CurrencyType = info.CurrencyType;
        ExclusiveTicketId = info.ExclusiveTicketId;
        AllUserRatioChangeTerm = info.AllRatioChangeTerm;
        IndividualUserRatioChangeTerm = info.IndividualRatioChangeTerm;
        ZurarOvevMarkDisplayTerm = info.ZoMarkDisplayTerm;
        // Judged once, at creation. Outside the term PresentItemId stays empty and PresentEndDate
        // 0. The return below ends the constructor, so assignments that don't concern the present
        // belong above it.
        var isRunning = TimeExtention.IsBetween(TimeUtility.GetCurrentUnixTimestampMillis(), info.StartDate, info.EndDate);
        if (info.PresentInfo is null || !isRunning) return;

        PresentItemId = info.PresentInfo.ItemId;
        PresentEndDate = info.PresentInfo.EndAt;
    }

    public ThemeItem(Proto.Store.StoreInfo info, int waitCount = 0)
        : this(info.Id, info.Name, info.Thumbnail, info.StartDate, info.EndDate)
    {
        StoreType = info.Type;
        // The two enums are matched by name, so renaming a member of either loses the icon. A type
        // without a namesake, such as Gacha, gives an empty list. Stores have no terms of raised
        // odds.
        Types = Enum.TryParse<ThemeIconType>(info.Type.ToString(), out var icon) ? [(icon, null)] : [];
        IsLastDay = info.IsLastDay;
        InvitationId = info.InvitationId;
        IsLocked = info.IsLocked;
        // Lower case by invariant rules, so the text is the same in each device language.
        SubType = info.SubType.ToString().ToLowerInvariant();
        WaitCount.Value = waitCount;
    }

    ThemeItem(string id, string name, string thumbnail, long start, long end)
    {
        Id = id;
        Name = name;
        Thumbnail = thumbnail;
        StartDate = ToUtc(start);
        EndDate = ToUtc(end);
        // A snapshot, unlike HasStarted, which asks the clock at each call. An end the server
        // doesn't name becomes the smallest date, so the theme counts as not open.
        IsOpen = EndDate >= TimeUtility.CurrentUtc;
    }

    public string Id { get; }
    public string Name { get; }

    /// <summary>The banner's address.</summary>
    public string Thumbnail { get; }

    public StoreType StoreType { get; } = StoreType.Gacha;

    /// <summary>Each kind that the theme offers, with the terms in which its odds are raised.</summary>
    public IReadOnlyList<(ThemeIconType Icon, Term?[]? Terms)> Types { get; } = [];

    /// <summary>In UTC; the smallest date if the server names none.</summary>
    public DateTime StartDate { get; }

    /// <inheritdoc cref="StartDate"/>
    public DateTime EndDate { get; }

    /// <summary>It hadn't ended when the list arrived.</summary>
    public bool IsOpen { get; }

    /// <summary>In percent; 100 is free.</summary>
    public int FirstDiscountRate { get; }

    public string DiscountLabel { get; } = "";
    public bool IsRatioChange { get; }
    public bool IsLastDay { get; }
    public bool AllNotDuplicate { get; }

    /// <summary>Some of its gachas give no duplicates, but not all.</summary>
    public bool AnyNotDuplicate { get; }

    public string InvitationId { get; } = "";
    public bool IsLocked { get; }

    /// <summary>The category on which a store opens.</summary>
    public string SubType { get; } = "";

    public string PresentItemId { get; } = "";
    public long PresentEndDate { get; }
    public string CurrencyType { get; } = "";
    public string ExclusiveTicketId { get; } = "";
    public Term? AllUserRatioChangeTerm { get; }
    public Term? IndividualUserRatioChangeTerm { get; }
    public Term? ZurarOvevMarkDisplayTerm { get; }

    /// <summary>How many players wait for the store to open.</summary>
    public Property<int> WaitCount { get; } = new(0);

    public bool HasStarted => TimeUtility.CurrentUtc >= StartDate;

    /// <summary>
    /// One entry for each icon, in order of first appearance. Fashion and FashionB together give a
    /// single Fashion entry, which has the terms if either one's odds change and null if neither's
    /// do. The entries share the same array, whose elements may be null.
    /// </summary>
    public static (ThemeIconType Icon, Term?[]? Terms)[] TypeToThemeInfo(IEnumerable<GachaTypeInfo> infos, Term?[] terms) =>
    [
        .. from info in infos
           where GachaIcons.ContainsKey(info.Type)
           group info by GachaIcons[info.Type] into alike
           select (alike.Key, alike.Any(info => info.IsRatioChange) ? terms : null),
    ];

    /// <summary>Both ends count.</summary>
    public bool IsEnableTime(long current)
    {
        // The dates are in UTC, so the server's time is converted before it is compared.
        var time = TimeUtility.ServerTimeToUtcDateTime(current);
        return StartDate <= time && time <= EndDate;
    }

    /// <summary>
    /// Zero and negative times stand for no date.
    /// </summary>
    static DateTime ToUtc(long time) => time <= 0 ? DateTime.MinValue : TimeUtility.ServerTimeToUtcDateTime(time);
}
