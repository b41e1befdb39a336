namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.PeloraNote;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>Finds a neighbour's words, in their own voice and about the things that they really have.</summary>
/// <param name="Call">Acts as the neighbour.</param>
sealed record NoteWriter(Call Call, Character Character, NoteVoice Voice)
{
    const int WishesShown = 2, SparesShown = 5, ItemsShown = 7, FreshHours = 6;

    public long Id => Call.Me;

    public string Tree => Call.Get<RoomLayout>(Id).ItemIn(ItemType.Tree);

    public bool HasFruit => Call.Now < Call.Get<TreeState>(Id).EndOfFruit(Call);

    /// <summary>Whoever reads of older fruit would find none.</summary>
    bool HasFreshFruit =>
        Call.Now + (Call.Rules.Of<TreeRules>().FruitHours - FreshHours) * Time.Hour < Call.Get<TreeState>(Id).EndOfFruit(Call);

    /// <summary>Each week another one comes first, or they would ask for the same thing for ever.</summary>
    IEnumerable<string> Wishes
    {
        get
        {
            var wishes = Call.Get<ItemMarks>(Id).Wishes.ConvertAll(wish => wish.ItemId);
            var first = Call.Today.DayNumber / 7 % Math.Max(1, wishes.Count);
            return wishes.Skip(first).Concat(wishes.Take(first));
        }
    }

    /// <summary>Fruit come last, since everybody has the same.</summary>
    IEnumerable<string> Spares => Call.All<OwnedItem>(Id).Where(item => item.Stock > 1 && CanBeGiven(item.Id)).Select(item => item.Id)
        .Order().OrderBy(id => Call.Item(id).Category == ItemCategory.PelorinFruit);

    string Fruit => Call.Content.Trees.FirstOrDefault(tree => tree.TreeId == Tree)?.FruitId ?? "";

    /// <summary>Null for a real player, and for a neighbour without a voice on the note board.</summary>
    public static NoteWriter? For(Call call, long player) =>
        Neighbours.CharacterOf(call, player) is { } who && call.Content.Find<NoteVoice>(who.Name == "" ? who.Manner : who.Name) is { } voice
            ? new NoteWriter(call.As(player), who, voice)
            : null;

    public static NoteTopic TopicOf(Call call, NotePage page) =>
        Pages.Board(call).Categories.FirstOrDefault(category => category.Id == page.Category)?.Topic ?? NoteTopic.Diary;

    /// <summary>Whether the page would be true today.</summary>
    /// <param name="friend">The player whom it may be about; 0 for nobody.</param>
    public bool Fits(NoteScript script, long friend = 0) =>
        (script.Months.Count == 0 || script.Months.Contains(Call.Today.Month))
        && (script.During == "" || Call.Calendar.Current(script.During) is not null)
        && (script.After == NoteOccasion.Any || friend != 0 && NoteNews.Has(Call.As(friend), script.After))
        && script.Topic switch
        {
            NoteTopic.Water => !HasFruit,
            NoteTopic.Fruit => HasFreshFruit,
            NoteTopic.Trade => Wishes.Any(),
            _ => true,
        };

    public string SubjectOf(NoteScript script, long friend = 0) => Say(script.Subject, friend);

    public CreatePageParam Compose(NoteScript script, long friend = 0)
    {
        var items = ItemsFor(script.Topic).Where(item => Call.Content.Items.ContainsKey(item.Id)).ToList();
        return new CreatePageParam
        {
            Subject = SubjectOf(script, friend),
            Description = Say(script.Text, friend),
            CategoryId = Pages.Board(Call).Categories.First(category => category.Topic == script.Topic).Id,
            Range = script.ForFriends ? PeloraNoteRangeType.Friends : PeloraNoteRangeType.Public,
            CommentLimitType =
                script.NoComments ? PeloraNoteCommentLimitType.CommentLimitOnlyMe : PeloraNoteCommentLimitType.CommentLimitNone,
            ItemIdList = { items.Select(item => item.Id) },
            ExchangeItemInfoList = { items.Select(item => new ExchangeItemInfo { ItemId = item.Id, Type = item.Side }) },
        };
    }

    /// <summary>What they can spare of the items that the page asks for.</summary>
    public List<NoteEntry.Attachment> OfferFor(NotePage page) =>
    [
        .. page.Entry.Items.Where(item => item.Side == PeloraNoteExchangeItemType.Wish && Call.StockOf(item.Id) > 1)
            .Select(item => item with { Side = PeloraNoteExchangeItemType.Give }),
    ];

    /// <summary>What they might say on somebody else's page. In the exchange only those speak who have something to offer.</summary>
    public IReadOnlyList<string> AnswersTo(NotePage page) => [.. LinesFor(page).Select(line => Say(line, page.Writer))];

    /// <summary>What they know about the things that a diary or a question speaks of.</summary>
    public IReadOnlyList<string> HintsFor(NotePage page)
    {
        if (page.IsChat || TopicOf(Call, page) is not (NoteTopic.Diary or NoteTopic.Question)) return [];

        var text = page.Subject + "\n" + page.Entry.Text;
        return [.. Voice.Hints.Where(hint => hint.Words.Any(text.Contains)).Select(hint => Say(hint.Text, page.Writer))];
    }

    IReadOnlyList<string> LinesFor(NotePage page) => TopicOf(Call, page) switch
    {
        _ when page.IsChat => Voice.Waiting,
        NoteTopic.Water => Voice.Watered,
        NoteTopic.Fruit => Voice.Admired,
        NoteTopic.Trade => OfferFor(page).Count > 0 ? Voice.Offers : [],
        NoteTopic.Outfit or NoteTopic.Room or NoteTopic.Stall => Character.Voice.Praise,
        NoteTopic.Meeting => Character.Voice.Greetings,
        NoteTopic.Question => Voice.Advice,
        _ => Voice.Chats,
    };

    IEnumerable<NoteEntry.Attachment> ItemsFor(NoteTopic topic) => topic switch
    {
        NoteTopic.Water => [new(Tree)],
        NoteTopic.Fruit => [new(Tree), new(Fruit)],
        NoteTopic.Trade =>
        [
            .. Wishes.Take(WishesShown).Select(id => new NoteEntry.Attachment(id, PeloraNoteExchangeItemType.Wish)),
            .. Spares.Take(SparesShown).Select(id => new NoteEntry.Attachment(id, PeloraNoteExchangeItemType.Give)),
        ],
        NoteTopic.Outfit => Shown(Clothes()),
        NoteTopic.Room => Shown(Call.Get<RoomLayout>(Id).Items.Select(item => item.ItemId)),
        _ => [],
    };

    /// <summary>What the first avatar wears, with its hair but without the parts of its face.</summary>
    IEnumerable<string> Clothes() =>
        from goods in Equipment.GoodsOf(Call, [Call.Get<Outfits>(Id).First], new RoomLayout())
        where Call.Content.Items.GetValueOrDefault(goods.ItemId) is { Type: >= ItemType.Hair }
        select goods.ItemId;

    /// <summary>The rarest, since those are the ones to be proud of.</summary>
    IEnumerable<NoteEntry.Attachment> Shown(IEnumerable<string> ids) =>
        ids.Where(CanBeGiven).OrderByDescending(id => Call.Item(id).Rarity).Take(ItemsShown).Select(id => new NoteEntry.Attachment(id));

    bool CanBeGiven(string id) => Call.Content.Items.GetValueOrDefault(id) is { IsPresent: true };

    string Say(string text, long player = 0) => !text.Contains('{') ? text : text
        .Replace("{tree}", NameOf(Tree, "うちの木"))
        .Replace("{fruit}", NameOf(Fruit, "木の実"))
        .Replace("{wish}", NameOf(Wishes.FirstOrDefault(""), "すてきなアイテム"))
        .Replace("{level}", $"{Call.Get<Growth>(player).Level}")
        .Replace("{player}", NicknameOf(player));

    /// <summary>Without what many write behind it, as in "ひなた＠初心者".</summary>
    string NicknameOf(long player) => Call.Get<ProfileState>(player).Nickname.Split('＠', '@') is [{ Length: > 0 } name, ..] ? name : "ご近所";

    string NameOf(string id, string otherwise) => Call.Content.Items.GetValueOrDefault(id)?.Name is { Length: > 0 } name ? name : otherwise;
}
