namespace Engine;

using System.Buffers;
using System.Globalization;

/// <summary>
/// Where words and phrases begin in Japanese, which puts no spaces between them. What stands around a place speaks for a beginning there,
/// or against it; how much was learned from the game's own sentences. The resource has a line for each weight, with all groups of letters
/// that weigh so much. To hold a word together, give a group of its letters a negative weight.
/// </summary>
static class Phrases
{
    /// <summary>
    /// The groups of letters around a place, counted from there; a key begins with the group's number. Kanji and katakana are looked up
    /// by their kinds, J and K, and once more by themselves.
    /// </summary>
    static readonly (int From, int To)[] groups = [(-1, 0), (0, 1), (-2, 0), (0, 2), (-1, 1), (-3, 0), (0, 3), (-2, 1), (-1, 2)];

    static readonly SearchValues<char> stops = SearchValues.Create("、。！？!?♪♡♥… 　\n");
    static readonly Dictionary<string, int> weights = Read();
    static readonly Dictionary<string, int>.AlternateLookup<ReadOnlySpan<char>> known = weights.GetAlternateLookup<ReadOnlySpan<char>>();

    /// <summary>The least weight of a place where a phrase begins, and of one where any word does, such as a particle.</summary>
    public static readonly int Phrase = known["phrase"], Word = known["word"];

    /// <summary>How well a line could break before a letter.</summary>
    public static int Weigh(ReadOnlySpan<char> text, int at)
    {
        if (stops.Contains(text[at - 1])) return int.MaxValue;

        Span<char> kinds = stackalloc char[4], letters = stackalloc char[4];
        int sum = 0;
        for (int group = 0; group < groups.Length; group++)
        {
            var (from, to) = groups[group];
            int length = 1;
            kinds[0] = letters[0] = (char)('0' + group);
            for (int i = at + from; i < at + to; i++, length++)
            {
                char letter = i >= 0 && i < text.Length ? text[i] : '\n';
                kinds[length] = KindOf(letter);
                letters[length] = kinds[length] is 'J' or 'K' ? letter : kinds[length];
            }

            sum += known.TryGetValue(kinds[..length], out int weight) ? weight : 0;
            if (!letters[..length].SequenceEqual(kinds[..length])) sum += known.TryGetValue(letters[..length], out weight) ? weight : 0;
        }
        return sum;
    }

    /// <summary>Hiragana stand for themselves, since they make up particles and endings.</summary>
    static char KindOf(char letter) => letter switch
    {
        >= 'ぁ' and <= 'ゖ' => letter,
        >= 'ァ' and <= 'ー' => 'K',
        >= '一' and <= '鿿' or '々' => 'J',
        '）' or '」' or '』' or '】' => 'C',
        '（' or '「' or '『' or '【' => 'O',
        >= '0' and <= '9' => 'N',
        _ => stops.Contains(letter) ? 'S' : 'L',
    };

    static Dictionary<string, int> Read()
    {
        var read = new Dictionary<string, int>();
        using var lines = new StreamReader(typeof(Phrases).Assembly.GetManifestResourceStream("phrases")!);
        while (lines.ReadLine() is { } line)
        {
            var parts = line.Split(' ');
            foreach (string group in parts.AsSpan(1)) read.Add(group, int.Parse(parts[0], CultureInfo.InvariantCulture));
        }
        return read;
    }
}
