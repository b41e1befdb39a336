/*
 * Checks how TextLayout breaks, measures, shrinks, cuts and paints text, and how it finds carets.
 * Most sums rest on the shared style: at size 20 a full-width letter is 20 wide and a line is 30
 * high, one and a half times the size. Line breaks are read from the carets, whose Y falls from
 * line to line as y points upwards. The word list serves two tests, one of single phrases and one
 * of the game's own pages.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Engine.Tests.Text;

public class TextLayoutTests
{
    const float Endless = float.PositiveInfinity;

    static readonly TextStyle style = new() { Size = 20 };

    /// <summary>
    /// Each row gives the letters that fit in a line, the text, and the text with a bar at each
    /// break. "あいうえお、かき" would fill five letters, but a line must not begin with 、, so お moves down
    /// with it.
    /// </summary>
    [Theory]
    [InlineData(5, "アイウエオカキ", "アイウエオ|カキ")]
    [InlineData(5, "あいうえお、かき", "あいうえ|お、かき")]
    [InlineData(5, "あいうえおっと", "あいうえ|おっと")]
    [InlineData(5, "あいうラーーメン", "あいう|ラーーメン")]
    [InlineData(5, "あいうえ「か」き", "あいうえ|「か」き")]
    [InlineData(5, "あいう「か」。き", "あいう|「か」。き")]
    [InlineData(6, "きょうは「あめ」です。", "きょうは|「あめ」|です。")]
    [InlineData(4, "、、、、、、", "、、、、|、、")]
    [InlineData(5, "あいう Hello え", "あいう |Hello え")]
    [InlineData(5, "アイウエオ　　カキ", "アイウエオ　　|カキ")]
    [InlineData(2, "WWWWWWWW", "WW|WW|WW|WW")]
    [InlineData(5, "あい\nウエオカキク\n", "あい\n|ウエオカキ|ク\n|")]
    [InlineData(3, "あいうか\u3099き", "あいう|か\u3099き")]
    [InlineData(14, "続きのデータはそのまま使えます。", "続きのデータはそのまま|使えます。")]
    [InlineData(3, "あ木い木い", "あ木い|木い")]
    [InlineData(13, "広場の大きな木を育てるイベントです。", "広場の大きな木を育てる|イベントです。")]
    [InlineData(7, "おかえしに、お庭の花", "おかえしに、|お庭の花")]
    [InlineData(9, "この木になる木の実をえらぶ", "この木になる|木の実をえらぶ")]
    [InlineData(12, "おみやげと取りかえることはできません。", "おみやげと取りかえる|ことはできません。")]
    [InlineData(10, "庭で遊んでいるペロリンたちに水をあげてください。みんながよろこぶ。",
        "庭で遊んでいる|ペロリンたちに水を|あげてください。|みんながよろこぶ。")]
    [InlineData(6, "木い木い木い木い木いかき", "木い木い木い|木い木いかき")]
    [InlineData(26, "夫婦で小さな養蜂をやっています。木の実が生ったらご自由にどうぞ。採れすぎるくらいがちょうどいいんです。",
        "夫婦で小さな養蜂をやっています。木の実が生ったら|ご自由にどうぞ。採れすぎるくらいが|ちょうどいいんです。")]
    public void Lines_break_by_Japanese_rules(int characters, string text, string expected)
    {
        var layout = TextLayout.Of(text, style, new(characters * 20, Endless));

        var broken = new System.Text.StringBuilder();
        // Runs one past the last letter, so that a line begun by a final line break gets its bar
        // as well.
        for (int i = 0; i <= text.Length; i++)
        {
            if (i > 0 && layout.Caret(i).Y < layout.Caret(i - 1).Y) broken.Append('|');
            if (i < text.Length) broken.Append(text[i]);
        }
        Assert.Equal(expected, broken.ToString());
    }

    static readonly string[] words = string.Join(' ',
        "たこ焼き お気に入り 後ろ髪 引っ越し ひと休み さくら貝 たき火 かき氷 木の実 水やり お買い物 申し込み 受け取り 取りかえ お問い合わせ もう一度",
        "おみやげ ともだち にんじん ぼうし しっぽ くちばし ながぐつ ごほうび ちょうちょ おさそい いちご あじさい どんぐり きつね かならず そのまま",
        "ペロリン ネスタヴァル アイテム ガチャ 自由 今日 ご近所 お知らせ 着せ替え 模様替え お世話 友だち げんき はじめて たくさん いっぱい",
        "あなた みんな ください ありがとう いちばん きらきら ゆっくり ふきだし おでかけ プロフィール コレクション カタログ チケット パスワード")
        .Split(' ');

    [Fact]
    public void No_phrase_begins_within_a_word()
    {
        foreach (string word in words)
        {
            string text = $"お庭で{word}を見ています。";
            // "お庭で" is three letters long, so 3 + at lies within the word. The place before its
            // first letter isn't tested, as a phrase may begin there.
            for (int at = 1; at < word.Length; at++) Assert.True(Phrases.Weigh(text, 3 + at) < Phrases.Phrase, word.Insert(at, "|"));
        }
    }

    [Fact]
    public void No_line_of_the_games_own_pages_ends_within_a_word()
    {
        // The tests run from the build's output folder, so this climbs until it finds the folder
        // that holds the pages.
        var root = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(root.FullName, "content", "pages"))) root = root.Parent!;

        // A link shows only its words.
        var lines = Directory.GetFiles(Path.Combine(root.FullName, "content", "pages"), "*.txt").SelectMany(File.ReadLines)
            .Select(line => Regex.Replace(line, @"\]\([^)]*\)", "]"));
        foreach (string text in lines)
            foreach (int width in (int[])[16, 20, 24])
            {
                var layout = TextLayout.Of(text, style, new(width * 20, Endless));
                // A word is whole when its first and last letters have carets at the same height.
                // The search goes on one letter further each time, so repeated words are checked
                // too.
                foreach (string word in words)
                    for (int at = text.IndexOf(word, StringComparison.Ordinal); at >= 0; at = text.IndexOf(word, at + 1, StringComparison.Ordinal))
                        Assert.True(layout.Caret(at).Y == layout.Caret(at + word.Length - 1).Y, $"{word} is split in: {text}");
            }
    }

    /// <summary>
    /// The letter is Armenian, so the machine that runs this needs a font that has it.
    /// </summary>
    [Fact]
    public void A_letter_that_the_games_font_lacks_comes_from_a_font_of_the_system() =>
        Assert.NotNull(Fonts.Fallback(new('ա'), SKFontStyle.Normal));

    /// <summary>
    /// Widths add up by size, as in 20 + 40 + 10 + 40 = 110, and the largest letter sets a line's
    /// height, here 60. A small empty line counts with its own 9: 30 + 9 + 30 = 69. "&lt;あ&gt;" is
    /// no tag, so its brackets are measured as text.
    /// </summary>
    [Theory]
    [InlineData("", 0, 30)]
    [InlineData("あい", 40, 30)]
    [InlineData("あ\nい", 20, 60)]
    [InlineData("あ<size=40>い</size>う", 80, 60)]
    [InlineData("あ<size=50%>い</size>う", 50, 30)]
    [InlineData("あ<size=40>い<b><size=10>う</size></b>え</size>", 110, 60)]
    [InlineData("あ<line-height=40>\nい", 20, 80)]
    [InlineData("あ\n<size=6>\n</size>い", 20, 69)]
    [InlineData("<color=red>あ</color><b></b>", 20, 30)]
    [InlineData("<あ>", 20 + 20 * .555f * 2, 30)]
    public void Markup_changes_size_and_line_height(string text, float width, float height)
    {
        var size = TextLayout.Measure(text, style with { Markup = true });

        Assert.Equal(width, size.X, 1f);
        Assert.Equal(height, size.Y, 0.1f);
    }

    /// <summary>
    /// The dots have to fit as well: in 100 there is room for four letters and them. Two lines of
    /// 30 hold eight places at four a line, so seven letters stay. 𠮷 is two chars in the string and
    /// must not be cut in half.
    /// </summary>
    [Theory]
    [InlineData("あいうえおか", 120, Endless, "あいうえおか")]
    [InlineData("あいうえおか", 100, Endless, "あいうえ…")]
    [InlineData("あいうえおか", 30, Endless, "")]
    [InlineData("あいうえおかきくけこ", Endless, 60, "あいうえおかき…")]
    [InlineData("あ<size=40>いう</size>えお", 100, Endless, "あ<size=40>い…")]
    [InlineData("あ𠮷𠮷𠮷", 70, Endless, "あ𠮷…")]
    public void Cutting_keeps_whole_characters_and_tags(string text, float width, float height, string expected) =>
        Assert.Equal(expected, TextLayout.Cut(text, style with { Markup = true }, 80, new(width, height)));

    [Fact]
    public void A_label_too_small_shrinks_first_then_ends_in_dots()
    {
        var name = style with { Wrap = false, LeastSize = 15, Overflow = Overflow.Dots };

        // Five letters fit into 80 at size 16, which is above the least size, and the line is then
        // 24 high.
        Assert.Equal(new(80, 24), TextLayout.Of("あいうえお", name, new(80, 40)).Size, Close);
        var cut = TextLayout.Of("あいうえおかきくけこ", name, new(80, 40));
        // Ten letters don't fit even at the least size of 15, so it stays there and cuts: five
        // places of 15 are 75.
        Assert.Equal(new(75, 22.5f), cut.Size, Close);
        Assert.Equal(1, cut.Lines);
    }

    [Fact]
    public void A_text_shrinks_rather_than_breaking_a_line_and_breaks_when_that_is_not_enough()
    {
        var body = style with { LeastSize = 16 };

        Assert.Equal(new(100, 30), TextLayout.Of("あいうえお", body, new(100, Endless)).Size, Close);
        // Six letters fit into 100 at about 16.7, still above 16, so the line isn't broken.
        Assert.Equal(1, TextLayout.Of("あいうえおか", body, new(100, Endless)).Lines);
        // Nine letters would need a size of about 11, so the text breaks instead and goes back to
        // its full size: five and four letters at 20.
        Assert.Equal(new(100, 60), TextLayout.Of("あいうえおかきくけ", body, new(100, Endless)).Size, Close);
    }

    [Fact]
    public void Icons_are_one_character_wide()
    {
        using var picture = new SKBitmap(30, 10);
        TextIcons.Add("[test-icon]", picture.Encode(SKEncodedImageFormat.Png, 100).ToArray());

        // The picture is three times as wide as high and still takes one place of 20.
        Assert.Equal(60, TextLayout.Measure("あ[test-icon]い", style with { Icons = true }).X, 0.01f);
        Assert.True(TextLayout.Measure("あ[test-icon]い", style).X > 100);
    }

    [Fact]
    public void A_new_colour_shapes_nothing_again_and_known_texts_allocate_nothing()
    {
        var first = TextLayout.Of("色だけ変わる", style, new(300, 50));
        // The very same layout comes back for another colour and a greater height, so neither
        // leads to new shaping.
        Assert.Same(first, TextLayout.Of("色だけ変わる", style with { Color = Color.White }, new(300, 80)));

        var garbage = long.MaxValue;  // the runtime itself adds a little now and then
        for (var i = 0; i < 100; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            TextLayout.Measure("色だけ変わる", style, 300);
            // Keeps the least of 100 tries, so one try without garbage is enough.
            garbage = Math.Min(garbage, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Assert.Equal(0, garbage);
    }

    [Fact]
    public void Only_marked_parts_keep_their_own_colour()
    {
        using var bitmap = new SKBitmap(80, 60);
        using var canvas = new SKCanvas(bitmap);
        var layout = TextLayout.Of("<color=blue>■</color>■", style with { Size = 40, Markup = true }, new(80, 60));

        layout.Paint(canvas, new(0, 1, 0, 0.5f));

        // The marked square keeps its blue but still takes the half transparency it is painted
        // with.
        Assert.Equal(new SKColor(0, 0, 255, 128), bitmap.GetPixel(20, 30));
        Assert.Equal(new SKColor(0, 255, 0, 128), bitmap.GetPixel(60, 30));
    }

    [Fact]
    public void A_moving_text_that_is_enlarged_has_sharp_edges()
    {
        using var bitmap = new SKBitmap(180, 120);
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(3);

        TextLayout.Of("■", style with { Size = 40 }, new(60, 40)).Paint(canvas, Color.White);

        // Counts half-covered pixels across the middle row: two for each side of the square at
        // most, where an enlarged picture would have wide, soft edges.
        Assert.InRange(Enumerable.Range(0, 180).Count(x => bitmap.GetPixel(x, 60).Alpha is > 0 and < 255), 0, 4);
        // An empty row would pass the count above, so the square has to be there.
        Assert.Equal(255, bitmap.GetPixel(60, 60).Alpha);
    }

    /// <summary>
    /// A quality of -1 gives a PNG, and 80 gives a JPEG of that quality.
    /// </summary>
    [Theory]
    [InlineData(-1, SKEncodedImageFormat.Png)]
    [InlineData(80, SKEncodedImageFormat.Jpeg)]
    public void A_text_becomes_a_picture_of_the_size_asked_for(int quality, SKEncodedImageFormat format)
    {
        var file = TextViews.ToImage("■■", style with { Size = 40, Background = Color.White }, new(80, 50), quality);

        using var code = SKCodec.Create(new MemoryStream(file));
        using var picture = SKBitmap.Decode(code);
        Assert.Equal((format, 80, 50), (code.EncodedFormat, picture.Width, picture.Height));
        // JPEG changes colours a little, so dark and light are checked with some room.
        Assert.True(picture.GetPixel(20, 30).Red < 20 && picture.GetPixel(1, 1).Red > 235);
    }

    [Fact]
    public void A_press_finds_the_character_whose_caret_is_nearest()
    {
        var layout = TextLayout.Of("あいう\nえお", style, new(200, Endless));

        for (int i = 0; i <= 6; i++) Assert.Equal(i, layout.IndexAt(layout.Caret(i).Center));
        // Far to the right of the first line it is the end of that line, before the line break,
        // and not the start of the next.
        Assert.Equal(3, layout.IndexAt(new(500, -5)));
        Assert.Equal(6, layout.IndexAt(new(500, -500)));
    }

    [Fact]
    public void The_end_of_a_wrapped_line_lies_behind_its_last_character()
    {
        // The width is two and a half letters, so index 2 is both the end of the first line and
        // the start of the second.
        var layout = TextLayout.Of("あいうえ", style, new(style.Size * 2.5f, Endless));

        // With "after" the caret stands behind the letter before the index; without it, on the
        // next line.
        Rect before = layout.Caret(1), end = layout.Caret(2, after: true);
        Assert.Equal(before with { X = before.X * 2 }, end);
        Assert.True(layout.Caret(2).Y < end.Y);
    }

    /// <summary>
    /// Sizes are sums of floats, so those less than 0.1 apart count as equal.
    /// </summary>
    static readonly IEqualityComparer<Vector2> Close = EqualityComparer<Vector2>.Create((a, b) => Vector2.Distance(a, b) < 0.1f);
}
