namespace Engine;

using System.Buffers;

/// <summary>Where phrases begin in Japanese, which puts no spaces between its words. It knows the commonest words, not all.</summary>
static class Phrases
{
    /// <summary>Words in hiragana that begin a phrase behind one of these letters, or behind any.</summary>
    static readonly (string Behind, string[] Words)[] words =
    [
        ("てで", ["いま", "いる", "いた", "いて", "いな", "いき", "いっ", "くだ", "くれ", "おり", "おき", "おく", "おい",
            "しま", "みる", "みて", "みま", "みよ", "もら", "ある", "あり", "あげ", "ほし"]),
        ("て", ["くる", "きま", "きた", "いく"]),
        ("がはもにく", ["ある", "あり", "ござ", "なり", "なっ", "なる"]),
        ("るたいなのうくすむぶぬぐん", ["こと", "とき", "ところ", "もの", "ために", "ための", "ように", "ような", "まま", "はず", "ほど", "たび"]),
        ("", ["ください", "この", "その", "あの", "どの", "これ", "それ", "ここ", "そこ", "どこ", "こんな", "そんな", "どんな", "いただ", "いたし",
            "ありがと", "ございま", "みんな", "たくさん", "もっと", "とても", "すこし", "あなた", "わたし", "でき"]),
    ];

    static readonly string[] particles = ["には", "では", "とは", "から", "まで", "より", "ので"];

    static readonly SearchValues<char> stops = SearchValues.Create("、。！？!?♪♡♥… 　");
    static readonly SearchValues<char> closing = SearchValues.Create("）」』】");

    /// <summary>With these, a particle or the end of a verb goes on.</summary>
    static readonly SearchValues<char> continuing = SearchValues.Create("はもがをにでとのねよかすしっへなあやだ");

    /// <summary>Whether a phrase begins at a letter, where a line may break.</summary>
    public static bool BeginAt(ReadOnlySpan<char> text, int at)
    {
        char before = text[at - 1], first = text[at];
        if (stops.Contains(before)) return true;
        if (closing.Contains(before)) return !IsHiragana(first);
        if (!IsHiragana(before)) return false;

        return IsHiragana(first) ? BeginsInHiragana(text, at) : !IsWithinWord(text, at);
    }

    /// <summary>Whether the letters around belong to one word, such as お庭, 木の実, 申し込む or 流れ星.</summary>
    static bool IsWithinWord(ReadOnlySpan<char> text, int at)
    {
        char before = text[at - 1], first = text[at];
        if (before is 'お' or 'ご') return true;
        if (!IsKanji(first)) return false;

        return before switch
        {
            'の' => first == '実',
            'い' or 'し' => "物出方合換直込入".Contains(first),
            _ => at > 1 && IsKanji(text[at - 2]) && "きちりみびぎけれせめべげえ".Contains(before),
        };
    }

    static bool BeginsInHiragana(ReadOnlySpan<char> text, int at)
    {
        char before = text[at - 1], first = text[at];
        if (before == 'を') return true;
        if ((first == 'お' || first == 'ご' && !"ちん".Contains(before)) && at + 1 < text.Length && (IsKanji(text[at + 1]) || IsKatakana(text[at + 1]))) return true;

        foreach (var (behind, known) in words)
            if ((behind == "" || behind.Contains(before)) && StartsWithAny(text[at..], known)) return true;

        return !continuing.Contains(first) && EndsInParticle(text[..at]);
    }

    static bool EndsInParticle(ReadOnlySpan<char> text)
    {
        if (text.Length < 2) return false;
        foreach (string particle in particles)
            if (text.Length > 2 && text.EndsWith(particle)) return true;

        return IsKanji(text[^2]) && text[^1] is ('は' or 'に') || IsKatakana(text[^2]) && "はがにでともへの".Contains(text[^1]);
    }

    static bool StartsWithAny(ReadOnlySpan<char> text, string[] known)
    {
        foreach (string word in known)
            if (text.StartsWith(word)) return true;
        return false;
    }

    static bool IsHiragana(char letter) => letter is >= 'ぁ' and <= 'ゖ';
    static bool IsKatakana(char letter) => letter is >= 'ァ' and <= 'ー';
    static bool IsKanji(char letter) => letter is >= '一' and <= '鿿' or '々';
}
