namespace Varnel.Ostrel.Avatar;

/// <summary>Layouts as announcements, stories and photo booths carry them: a JSON array of the active ones.</summary>
public static class AvatarLayoutList
{
    public static string ToJson(IEnumerable<AvatarLayout> layouts) => Json.Write(layouts.Where(layout => layout.Active).ToArray());

    /// <summary>No text gives no layouts, a malformed one null. All that are read count as active.</summary>
    public static AvatarLayout[]? FromJson(string? text)
    {
        if (string.IsNullOrEmpty(text)) return [];
        if (Json.Read<AvatarLayout[]>(text) is not { } layouts || layouts.Any(layout => layout is null)) return null;

        foreach (var layout in layouts) layout.Active = true;
        return layouts;
    }
}
