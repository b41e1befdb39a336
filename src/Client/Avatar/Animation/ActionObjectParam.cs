namespace Varnel.Ostrel.Avatar;

/// <summary>An object for an avatar to hold, as clips and personalities write it: "3@b_ARB@avorin/folder/fan".</summary>
public readonly record struct ActionObjectParam(int Index, string Bone, string Path)
{
    /// <summary>What the object is named on the avatar.</summary>
    public ReadOnlySpan<char> Key => System.IO.Path.GetFileNameWithoutExtension(Path.AsSpan());

    /// <summary>The path may be left out; indices count from 1.</summary>
    public static bool TryParse(string text, out ActionObjectParam param)
    {
        param = default;
        if (text.Split('@') is not [var first, var bone, .. var rest] || !int.TryParse(first, out var index) || index <= 0) return false;

        param = new(index, bone, rest is [var path, ..] ? path : "");
        return true;
    }
}
