/*
 * Maps a tutorial flag to the full course of a tip that only explains, so that one look-up yields
 * its pictures and pages in reading order. The table is built once, when the class is first used,
 * and Step shapes each of its entries. When a tip is due, and where it leads afterwards, isn't
 * decided here; Tip holds those rules. Tip.All also carries the wording for these same flags, so a
 * text changed in one place has to be changed in the other if both are to say the same.
 */
namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Proto;
using static TutorialTipsType;

/// <summary>What each tip that only explains a feature says: its steps, each with a picture and its pages.</summary>
static class FeatureTips
{
    /// <summary>
    /// Flags that start a guide, such as FirstQuest, have no entry, nor has EditProfile; the
    /// indexer throws for them, so use TryGetValue where the flag is open. Writing a key twice in
    /// this initializer raises no error, the later entry simply replaces the earlier. The arrays
    /// are shared by all readers and must not be altered. Each string is one page with its line
    /// breaks set by hand, and bold that runs over a break is closed before it and opened again
    /// after it. SearchProfile, for example, has four steps with 2, 1, 2 and 1 pages, six in all.
    /// </summary>
    public static readonly Dictionary<TutorialFlag, ProcessObservable.Param[]> Steps = new()
    {
        [TutorialFlag.OpenCoordinationBook] =
        [
            Step(CoordBook1,
                "コーデブックは活用していますか？",
                "着せ替えをしたペロリンのコーデは\nコーデブックに保存できます"),
            Step(CoordBook2,
                "コーデブックの保存数はペローラレベルに\n応じて増えていきます",
                "保存したコーデはコーデブックアイコンから着せ替えることができます"),
            Step(Unknown, "お気に入りのコーデを\nぜひ楽しんでください♪"),
        ],
        [TutorialFlag.OpenPotLayout] =
        [
            Step(PotLayout1,
                "ネスタヴァルに植えた<b>ペローラツリー</b>によって\n<b>様々な木の実</b>をみのらせてくれます",
                "ペローラツリーは<b>模様替え</b>で\n<b>別のペローラツリー</b>に\n植え替える事ができます",
                "<b>3種類のペローラツリー</b>を用意しましたので\nまずはこの3種類から木の実を収穫して\n<b>バッジ</b>を集めてみましょう！"),
        ],
        [TutorialFlag.OpenZoridoShop] =
        [
            Step(Zorido1,
                "水やりやペローラレベルアップでもらえる\n<b>ziv</b>はあつめると\nzivコレクションで色々なアイテムと\n交換できます",
                "木の実バッジを集めるほど\n交換できる商品は増えていきます！"),
            Step(Zorido2,
                "zivコレクションで扱う<b>ペローラコロン</b>は\n不思議な香りでペロリンの<b>ペローラが変わる</b>\n魔法の香水です♪",
                "ファッションと一緒にその日の気分で\nつけかえてみましょう\nペローラコロンは<b>着せ替え</b>で変更できます"),
        ],
        [TutorialFlag.SearchProfile] =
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
        [TutorialFlag.OpenPeloraNote] =
        [
            Step(PeloraNote1,
                "<b>ペローラノート</b>ではクエンロウビヴァルを\n遊んでいる様々な人と<b>交流</b>できます",
                "水やりのお願いや趣味の話、\n気になる話題など気ままにノートを作成してみましょう",
                "<b>わたしのノート</b>から\n新しいペローラノートを作成できます"),
            Step(PeloraNote2, "水やり後や木の実収穫後には\nペローラノートの作成が\n便利にできます\nぜひ使ってみてください"),
        ],
        [TutorialFlag.OpenMyWishList] =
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
        [TutorialFlag.Badge] =
        [
            Step(Unknown, "木の実を集めるとペロリンはあなたに\n<b>バッジ</b>を作ってくれます"),
            Step(Badge1,
                "一人で木の実を集めるのは大変です\n<b>フレンドと協力</b>しあいましょう♪",
                "集めたい木の実が見つからないときは\n<b>ペローラノート</b>で\nみのっている人を探してみましょう",
                "「木の実どうぞ」のカテゴリも\nとっても便利です♪"),
        ],
        [TutorialFlag.OpenMyDoubleList] =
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
        [TutorialFlag.ReturnGiftAround] =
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
        [TutorialFlag.OpenVoziYell] =
        [
            Step(VoziYell1,
                "エールはもう送ってみましたか？\n大切なフレンドを応援する気持ちとして\n「エール」を送ることができます",
                "エールを受け取ったフレンドには\n一緒に5zuが届けられます",
                "あなたのzuは減りません\n仲良しのフレンドにはどんどんエールを\n送りましょう！"),
            Step(VoziYell2,
                "エールを送れる人数は\n毎日00:00にリセットされます",
                "フレンドから届いたエールは\n受け取ることでzuが届きます\n期限前に忘れずに受け取りましょう"),
        ],
        [TutorialFlag.ProfileFriendPointRankRegular] =
        [
            Step(FriendPoitn1,
                "フレンドポイントはご存知ですか？\nフレンドが最近あなたにしてくれた\nコミュニケーションを表すものです",
                "水やり、ペローラノートでの交流やギフト\nあなたへしてくれたことがポイントとして\nカウントされます"),
            Step(FriendPoint2, "プロフィールやフレンドリストで\n銀や金のマークがついたフレンドは\nあなたとたくさん交流をしている\nフレンドのしるしということですね♪"),
            Step(Unknown,
                "<b>並び順</b>を<b>「フレンドポイント順」</b>にすると\nフレンドポイントが高い方から順番に\n並びます",
                "<b>おでかけ</b>や<b>zuエール</b>で\nうまく活用してみてください♪"),
        ],
        [TutorialFlag.FriendTag] =
        [
            Step(FriendTag1,
                "大切なフレンドが多くなってきましたね！",
                "<b>フレンドマーク</b>を活用すると\nフレンド一人ひとりを\n<b>自分好みにグループ分け</b>できます\n<b>プロフィール</b>から設定してみましょう♪"),
            Step(FriendTag2, "フレンドマークには<b>好きな名前</b>を\nつけることができます♪\nまた、フレンドマークは\n<b>相手には公開されません</b>"),
            Step(Unknown,
                "<b>並び順に好きなフレンドマークを</b>\n<b>指定</b>すると\nそのマークをつけたフレンドから順番に\n並びます",
                "<b>お世話はこのマークのフレンドから</b>！\nそういった使い方もできますので\nぜひ活用してみてくださいね♪"),
        ],
        [TutorialFlag.FureaiItem] =
        [
            Step(Unknown, "<b>ふれあいアイテム</b>を配置すると\nペロリンと<b>一緒に遊ぶ</b>ことができます"),
            Step(FureaiItem, "ペロリンがねだってくる時もありますので\nその時はぜひ応えてあげてください\n<b>特別なフォト</b>が撮れるチャンスです♪"),
        ],
    };

    /// <summary>
    /// Takes the picture first because a params array must come last, and turns the two round for
    /// Param, which wants the pages first. Step(PeloraNote1, a, b, c) thus becomes one Param with
    /// three pages under a single picture, while Step(Wish3, a) becomes one with a single page. To
    /// change the picture between two pages, split them into two steps. A call without pages
    /// compiles too and gives an empty array, so the compiler won't report a forgotten text.
    /// </summary>
    static ProcessObservable.Param Step(TutorialTipsType picture, params string[] pages) => new(pages, picture);
}
