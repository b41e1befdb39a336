/*
 * Keeps the Japanese texts apart from the states that show them. Each string is one page, and a
 * line break inside it splits the page into lines, so adding a string to an array adds a page.
 */
namespace Varnel.Ostrel.CharacterCreate;

/// <summary>The narration of character creation, a text for each page.</summary>
public static class Message
{
    public const string NamingPelorinPlaceHolder = "ペロリンの名前を入力してください", NamingUserPlaceHolder = "あなたの名前を入力してください";

    /// <summary>
    /// The one text with two levels: the outer array holds the parts of the narration, the inner
    /// ones their pages. StartAnimation[0] has two pages and StartAnimation[1] has one.
    /// </summary>
    public static readonly string[][] StartAnimation =
    [
        ["これはあなたのペローラです", "あなたのペローラにふたつの光が生まれました"],
        ["あなたが思い描く「ふたり」を教えてください"],
    ];

    public static readonly string[] SelectFashionPreset1 = ["まずは この子のイメージを教えてください"];
    public static readonly string[] SelectFashionPreset2 = ["つづいて\nもうひとりのイメージを教えてください"];
    public static readonly string[] BodyHeight = ["ふたりの大きさにちがいはありますか？"];
    public static readonly string[] NamingFirstStart = ["この子たちはペロリン", "生まれたばかりのふたりに\nあなたから名前をプレゼントしましょう"];
    public static readonly string[] NamingPelorinFinish = ["すてきな名前をもらってうれしそう", "ペロリンがあなたをなんと呼べばいいのか知りたがっています"];
    public static readonly string[] NamingUserFinish = ["あなたの名前を知れてうれしそう", "ペロリンはあなたの事が大好き\n仲良くしてあげてくださいね"];
    public static readonly string[] GotoShop = ["次はお洋服を見にガチャへ行ってみましょう"];
    public static readonly string[] AfterDressup1 = ["着せ替えたお洋服を\nとっても気に入ったみたい\nペロリンも喜んでいますね"];

    public static readonly string[] AfterDressup2 =
        ["これから毎日、ペロリンと色々な\nおしゃれを楽しんでください♪", "次はふたりが暮らすネスタヴァルに行ってみましょう"];

    public static readonly string[] PotPresetSelect =
    [
        "ここはふたりの<b>ネスタヴァル</b>\nペロリンはネスタヴァルで暮らしています",
        "ネスタヴァルにはシンボルとなる\nペローラツリーが必要です",
        "あなたが好きなペローラツリーを\n選んでみましょう",
    ];
}
