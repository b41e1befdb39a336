/*
 * Lists the tips of the own room and lets a caller find one and have it told. An entry joins a
 * flag, a test against DueTips, and what happens next: Steps that TellAsync reads out, or a Guide
 * that starts a process through the screens. Some entries with Steps add a Question whose Go opens
 * the feature. TellAsync handles the Steps alone, so running the Guide or asking the Question is
 * up to the caller. IsDue doesn't look at whether its own flag is already completed; that has to
 * be checked beside it.
 */
namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Home;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using static TutorialTipsType;

/// <summary>What introduces a feature in the own room: when it is due, what it tells or where it leads, and what it asks at its end.</summary>
/// <param name="IsDue">What it waits for, as long as the player hasn't seen it.</param>
sealed record Tip(TutorialFlag Flag, Func<DueTips, bool> IsDue)
{
    /// <summary>
    /// The lowest account level at which the OpenZoridoShop tip is due. At level 6 it waits, at 7
    /// it is due, and it stays due above that, so a player who is already at 9 without having seen
    /// it still gets it. Unlike the entries made by Released, it doesn't ask CanStarted.
    /// </summary>
    const int ZoridoShopLevel = 7;

    /// <summary>In the order in which they come.</summary>
    public static readonly Tip[] All =
    [
        new(TutorialFlag.FirstQuest, now => now.Tutorial.IsOpenQuest(out _))
        {
            // The table is static and outlives a single room, so an entry keeps no process and no
            // hub: they come in as arguments, and each call makes a new process and returns it for
            // the caller to hold. The other guides follow the same pattern. Completing this flag
            // also opens the next entry, since EditProfile tests whether FirstQuest is completed;
            // in the same way OpenMemoriesAlbum waits for ReleaseMemoriesPhoto. Renaming or
            // removing such a flag therefore affects the entry that depends on it.
            Guide = (app, hub, features) => new OpenHeaderProcess(app, hub).StartQuest(features.Quests),
        },
        new(TutorialFlag.EditProfile, now => now.Tutorial.IsCompleted(TutorialFlag.FirstQuest))
        {
            Steps =
            [
                Step(OpenProfile,
                    "まずはみんなにあなたのことを\n知ってもらう為に\nプロフィールを充実させてみるのが\nよいでしょう",
                    "プロフィールはメインメニューから\n確認できます"),
            ],
            Question = ("さっそくプロフィールを編集しますか？", "編集する", (features, _) => features.Content.Profile.OpenWithEdit()),
        },
        new(TutorialFlag.CreatableFruitBadge, now => now.FindFruitForBadge())
        {
            Guide = (app, hub, features) => new OpenHeaderProcess(app, hub).StartBadgeCollection(features.Content.FruitCollection),
        },
        Released(TutorialFlag.OpenCoordinationBook) with
        {
            Steps =
            [
                Step(CoordBook1,
                    "コーデブックは活用していますか？",
                    "着せ替えをしたペロリンのコーデは\nコーデブックに保存できます"),
                Step(CoordBook2,
                    "コーデブックの保存数はペローラレベルに\n応じて増えていきます",
                    "保存したコーデはコーデブックアイコンから着せ替えることができます"),
                Step(Unknown, "お気に入りのコーデを\nぜひ楽しんでください♪"),
            ],
            Question = ("さっそく着せ替えを行いますか？", "着せ替えへ", To(MainMenuType.Dressup)),
        },
        Released(TutorialFlag.OpenPotLayout) with
        {
            Steps =
            [
                Step(PotLayout1,
                    "ネスタヴァルに植えた<b>ペローラツリー</b>によって\n<b>様々な木の実</b>をみのらせてくれます",
                    "ペローラツリーは<b>模様替え</b>で\n<b>別のペローラツリー</b>に\n植え替える事ができます",
                    "<b>3種類のペローラツリー</b>を用意しましたので\nまずはこの3種類から木の実を収穫して\n<b>バッジ</b>を集めてみましょう！"),
            ],
            Question = ("さっそく模様替えを行いますか?", "模様替えへ", To(MainMenuType.Potlayout)),
        },
        new(TutorialFlag.OpenZoridoShop, now => now.User.Account.Level >= ZoridoShopLevel)
        {
            Steps =
            [
                Step(Zorido1,
                    "水やりやペローラレベルアップでもらえる\n<b>ziv</b>はあつめると\nzivコレクションで色々なアイテムと\n交換できます",
                    "木の実バッジを集めるほど\n交換できる商品は増えていきます！"),
                Step(Zorido2,
                    "zivコレクションで扱う<b>ペローラコロン</b>は\n不思議な香りでペロリンの<b>ペローラが変わる</b>\n魔法の香水です♪",
                    "ファッションと一緒にその日の気分で\nつけかえてみましょう\nペローラコロンは<b>着せ替え</b>で変更できます"),
            ],
        },
        Released(TutorialFlag.SearchProfile) with
        {
            Steps =
            [
                Step(SearchProfile1,
                    "仲良しのフレンドは見つかりましたか？",
                    "「フレンドを見つける」では\nクエンロウビヴァルを一緒にたのしむ\nフレンドを探すことができます"),
                Step(SearchProfile2, "「プロフィールから見つける」から\n気になるワードで\n検索してみましょう♪"),
                Step(Unknown,
                    "お友達からクエンロウビヴァルでの\n<b>「マイコード」「名前」</b>を\n聞いている場合は",
                    "「知り合いを見つける」から\n探すことができます"),
                Step(Unknown, "たくさんのフレンドをつくって\n楽しく交流しましょう♪"),
            ],
            Question = ("さっそくフレンドを探しますか？", "はい", To(MainMenuType.FriendSearch)),
        },
        new(TutorialFlag.OpenPeloraNote, now => now.Tutorial.CanStarted(TutorialFlag.OpenPeloraNote) && now.Tutorial.IsOpenNote(out _))
        {
            Steps =
            [
                Step(PeloraNote1,
                    "<b>ペローラノート</b>ではクエンロウビヴァルを\n遊んでいる様々な人と<b>交流</b>できます",
                    "水やりのお願いや趣味の話、\n気になる話題など気ままにノートを作成してみましょう",
                    "<b>わたしのノート</b>から\n新しいペローラノートを作成できます"),
                Step(PeloraNote2, "水やり後や木の実収穫後には\nペローラノートの作成が\n便利にできます\nぜひ使ってみてください"),
            ],
            Question = ("さっそく新しいノートを作ってみますか？", "はい", To(MainMenuType.NoteMyself)),
        },
        Released(TutorialFlag.OpenMyWishList) with
        {
            Steps =
            [
                Step(Wish1,
                    "<b>欲しいもの</b>は活用していますか？",
                    "ガチャの一覧やフレンドのコーデなどを見て\n気になるアイテムを見つけたら",
                    "<b>欲しい！のチェック</b>を入れましょう"),
                Step(Wish2,
                    "今までに追加された<b>全てのアイテム</b>は\n<b>アイテムカタログ</b>で探すことができます！\nたくさんの素敵なアイテムがありますので\nぜひ、チェックしてみてください♪"),
                Step(Wish3, "チェックを入れたアイテムは\n<b>欲しいもの</b>から確認と整理ができます"),
                Step(Wish4, "フレンドの欲しいものは\nプロフィールから確認できます\n余っているアイテムをプレゼントして\nあげるのもいいかもしれませんね♪"),
            ],
            Question = ("さっそくアイテムカタログで\nアイテムを探してみますか？", "はい", To(MainMenuType.Catalog)),
        },
        Released(TutorialFlag.Badge) with
        {
            Steps =
            [
                Step(Unknown, "木の実を集めるとペロリンはあなたに\n<b>バッジ</b>を作ってくれます"),
                Step(Badge1,
                    "一人で木の実を集めるのは大変です\n<b>フレンドと協力</b>しあいましょう♪",
                    "集めたい木の実が見つからないときは\n<b>ペローラノート</b>で\nみのっている人を探してみましょう",
                    "「木の実どうぞ」のカテゴリも\nとっても便利です♪"),
            ],
            Question = ("さっそくペローラノートで\n木の実の話題を探しますか？", "はい", (features, room) => features.SearchFruitNotes(room.TreeObject?.ItemId ?? "", searchText: "")),
        },
        Released(TutorialFlag.OpenMyDoubleList) with
        {
            Steps =
            [
                Step(Gift1, "2個以上持っているアイテムは\nフレンドにギフトを贈ることができます！\n※一部例外のアイテムがあります"),
                Step(Gift2,
                    "贈ることができるアイテムはダブりから\n確認できます",
                    "<b>自分のダブり</b>や<b>フレンドの欲しいもの</b>を見て\n贈るアイテムを直接選ぶこともできます♪"),
                Step(Gift3,
                    "ギフトには<b>プレゼント</b>と<b>贈り合い</b>\n2つの方法があります",
                    "プレゼントはその名の通り\nフレンドにアイテムをプレゼントします\nお礼やサプライズなど\n色々な場面で使えます"),
                Step(Gift4, "贈り合いではお互いにアイテムを同時に贈り合います\nペローラノートなどで欲しいアイテムの\nやりとりをした後はこちらが便利です"),
            ],
            Question = ("さっそくギフトを贈ってみますか？", "贈る", To(MainMenuType.GiftSend)),
        },
        Released(TutorialFlag.ReturnGiftAround) with
        {
            Steps =
            [
                Step(ReturnGift1,
                    "フレンドが増えてきましたね！\n色々なおでかけは活用していますか？",
                    "おでかけには「きまま」以外にも\n<b>「フレンド」「おかえし」</b>があります"),
                Step(ReturnGift2,
                    "<b>「フレンド」</b>は<b>あなたのフレンド</b>の\nネスタヴァルに訪問します",
                    "訪問する順番は<b>フレンドリストの</b>\n<b>並び順</b>になります\nあなたに合った並び替えをしてみましょう"),
                Step(ReturnGift3,
                    "<b>「おかえし」</b>ではあなたのネスタヴァルに\n<b>お世話をしてくれた方たち</b>を\n順番に訪問します",
                    "お世話をしてくれた人たちは<b>「あしあと」</b>\nから確認できます\nお互いにお世話をしあう中で\nフレンド申請をしてみるのもよいですね♪"),
            ],
        },
        Released(TutorialFlag.OpenVoziYell) with
        {
            Steps =
            [
                Step(VoziYell1,
                    "エールはもう送ってみましたか？\n大切なフレンドを応援する気持ちとして\n「エール」を送ることができます",
                    "エールを受け取ったフレンドには\n一緒に5zuが届けられます",
                    "あなたのzuは減りません\n仲良しのフレンドにはどんどんエールを\n送りましょう！"),
                Step(VoziYell2,
                    "エールを送れる人数は\n毎日00:00にリセットされます",
                    "フレンドから届いたエールは\n受け取ることでzuが届きます\n期限前に忘れずに受け取りましょう"),
            ],
        },
        Released(TutorialFlag.ProfileFriendPointRankRegular) with
        {
            Steps =
            [
                Step(FriendPoitn1,
                    "フレンドポイントはご存知ですか？\nフレンドが最近あなたにしてくれた\nコミュニケーションを表すものです",
                    "水やり、ペローラノートでの交流やギフト\nあなたへしてくれたことがポイントとして\nカウントされます"),
                Step(FriendPoint2, "プロフィールやフレンドリストで\n銀や金のマークがついたフレンドは\nあなたとたくさん交流をしている\nフレンドのしるしということですね♪"),
                Step(Unknown,
                    "<b>並び順</b>を<b>「フレンドポイント順」</b>にすると\nフレンドポイントが高い方から順番に\n並びます",
                    "<b>おでかけ</b>や<b>zuエール</b>で\nうまく活用してみてください♪"),
            ],
        },
        Released(TutorialFlag.FriendTag) with
        {
            Steps =
            [
                Step(FriendTag1,
                    "大切なフレンドが多くなってきましたね！",
                    "<b>フレンドマーク</b>を活用すると\nフレンド一人ひとりを\n<b>自分好みにグループ分け</b>できます\n<b>プロフィール</b>から設定してみましょう♪"),
                Step(FriendTag2, "フレンドマークには<b>好きな名前</b>を\nつけることができます♪\nまた、フレンドマークは\n<b>相手には公開されません</b>"),
                Step(Unknown,
                    "<b>並び順に好きなフレンドマークを</b>\n<b>指定</b>すると\nそのマークをつけたフレンドから順番に\n並びます",
                    "<b>お世話はこのマークのフレンドから</b>！\nそういった使い方もできますので\nぜひ活用してみてくださいね♪"),
            ],
        },
        new(TutorialFlag.ReleaseMemoriesPhoto, now => now.Tutorial.IsReleasePhoto)
        {
            Guide = (app, hub, features) => new MemoriesProcess(app, hub, features.Stories).Start(TutorialFlag.ReleaseMemoriesPhoto),
        },
        new(TutorialFlag.OpenMemoriesAlbum, now => now.Tutorial.IsCompleted(TutorialFlag.ReleaseMemoriesPhoto))
        {
            Guide = (app, hub, features) => new MemoriesProcess(app, hub, features.Stories).Start(TutorialFlag.OpenMemoriesAlbum),
        },
        new(TutorialFlag.SharingFruit, now => now.User.Notice.Exists(NoticeType.SharingFruitTake) && now.Tutorial.IsOpenSharingFruit())
        {
            Guide = (app, hub, _) => new SharingFruitProcess(app, hub).Start(),
        },
        new(TutorialFlag.InviteOpen, now => now.CanOpenInvite)
        {
            Guide = (app, hub, _) => new InvitationProcess(app, hub).Start(TutorialFlag.InviteOpen),
        },
        new(TutorialFlag.InviteReceive, now => now.User.Notice.Exists(NoticeType.InviteReceive))
        {
            Guide = (app, hub, _) => new InvitationProcess(app, hub).Start(TutorialFlag.InviteReceive),
        },
        // The room asks for it after the first play.
        new(TutorialFlag.FureaiItem, _ => false)
        {
            Steps =
            [
                Step(Unknown, "<b>ふれあいアイテム</b>を配置すると\nペロリンと<b>一緒に遊ぶ</b>ことができます"),
                Step(FureaiItem, "ペロリンがねだってくる時もありますので\nその時はぜひ応えてあげてください\n<b>特別なフォト</b>が撮れるチャンスです♪"),
            ],
        },
    ];

    /// <summary>Pages, each set with its picture; none for a guide.</summary>
    public (TutorialTipsType Picture, string[] Pages)[] Steps { get; init; } = [];

    /// <summary>Begins to lead through screens.</summary>
    public Func<IAppHandlers, HubControls, HubFeatures, AbstractHubGuide>? Guide { get; init; }

    /// <summary>Its button leads to the feature.</summary>
    public (string Body, string Confirm, Action<HubFeatures, PotOperator> Go)? Question { get; init; }

    /// <summary>
    /// Goes through the table from the start and gives the first entry with the flag, or null if
    /// there is none, so a second entry for the same flag would stay hidden. IsDue isn't asked.
    /// That matters for FureaiItem, whose test answers false each time: a search for due tips
    /// passes it over, while a look-up by its flag finds it.
    /// </summary>
    public static Tip? Find(TutorialFlag flag) => Array.Find(All, tip => tip.Flag == flag);

    /// <summary>Ends when the last page has been read.</summary>
    public async Task TellAsync(Narrator narrator)
    {
        // Each step is awaited before the next begins, so a picture stays with its own pages.
        // Badge, for example, sets Unknown and tells one page, then sets Badge1 and tells three.
        // An entry with a Guide keeps the empty default of Steps, so for it the loop doesn't run
        // and the task ends at once without touching the narrator.
        foreach (var (picture, pages) in Steps)
        {
            // Set before the pages, so that the picture is asked for by the time the first of them
            // is told. Nothing here closes it after the last page.
            narrator.Tips.Create(picture);
            await narrator.TellAsync(pages);
        }
    }

    /// <summary>It waits only for the server's word.</summary>
    static Tip Released(TutorialFlag flag) => new(flag, now => now.Tutorial.CanStarted(flag));

    /// <summary>
    /// Puts the picture before the pages so that the pages can be a params list. The result is a
    /// plain tuple in the order that TellAsync takes apart, not the Param that FeatureTips builds.
    /// Entries made by Released get their steps through a with expression, which copies the record
    /// and fills in the init properties on the copy; flag and test stay as Released set them.
    /// </summary>
    static (TutorialTipsType Picture, string[] Pages) Step(TutorialTipsType picture, params string[] pages) => (picture, pages);

    /// <summary>
    /// Runs while the table is being built and only wraps the button in a delegate; nothing is
    /// opened until the caller invokes Go. To(MainMenuType.Dressup), for example, later calls
    /// OnMenuButton(Dressup) on the features passed to Go, as if the menu itself had been used. The
    /// room is ignored. An entry that needs more writes its own lambda: Badge reads the room's tree
    /// for its search, and EditProfile opens the profile directly for editing.
    /// </summary>
    static Action<HubFeatures, PotOperator> To(MainMenuType button) => (features, _) => features.OnMenuButton(button);
}
