using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;
using Google.Protobuf;

namespace ContentBuilder.Master;

/// <summary>A protocol message written down as JSON. Its times may be written like "2026-04-01 12:00", in Japanese time.</summary>
sealed partial class MessageFile<T> : IFaultPlace where T : IMessage<T>, new()
{
    static readonly JsonDocumentOptions options = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };
    static readonly JsonParser parser = new(JsonParser.Settings.Default);

    readonly string path;
    readonly string text;

    /// <param name="others">What else the file holds.</param>
    public MessageFile(string path, params ReadOnlySpan<string> others)
    {
        this.path = path;
        text = Times().Replace(File.ReadAllText(path), Milliseconds);
        using var json = Parse();
        foreach (var field in json.RootElement.EnumerateObject())
        {
            if (others.Contains(field.Name)) continue;

            try
            {
                Message.MergeFrom(parser.Parse<T>($"{{{JsonSerializer.Serialize(field.Name)}:{field.Value.GetRawText()}}}"));
            }
            catch (Exception e) when (e is InvalidProtocolBufferException or InvalidJsonException)
            {
                // The parser names what it doesn't know, however deep that lies.
                var word = Unknown().Match(e.Message).Groups[1].Value;
                throw Fault(word != "" && Tells(word) ? word : field.Name, e.Message);
            }
        }
    }

    public T Message { get; } = new();

    /// <summary>What the entry is called: its file, or the folder that it describes.</summary>
    public string Name { get; init; } = "";

    public string Folder => Path.GetDirectoryName(path)!;

    /// <summary>The value of a field that isn't the message's; null without it.</summary>
    public string? Other(string field)
    {
        using var json = Parse();
        return json.RootElement.TryGetProperty(field, out var value) ? value.ToString() : null;
    }

    /// <summary>A field that isn't the message's but a message of its own; null without it.</summary>
    public TOther? Other<TOther>(string field) where TOther : class, IMessage<TOther>, new()
    {
        try
        {
            return Other(field) is { } json ? parser.Parse<TOther>(json) : null;
        }
        catch (Exception e) when (e is InvalidProtocolBufferException or InvalidJsonException)
        {
            throw Fault(field, e.Message);
        }
    }

    public bool Tells(string field) => Place(field) >= 0;

    public ContentException Fault(string word, string fault)
    {
        var place = Place(word);
        return new(path, place < 0 ? 1 : text.AsSpan(0, place).Count('\n') + 1, fault);
    }

    int Place(string word) => text.IndexOf($"\"{word}\"", StringComparison.Ordinal);

    JsonDocument Parse()
    {
        try
        {
            var json = JsonDocument.Parse(text, options);
            return json.RootElement.ValueKind == JsonValueKind.Object ? json : throw new ContentException(path, 1, "this is no object");
        }
        catch (JsonException e)
        {
            throw new ContentException(path, (int)(e.LineNumber ?? 0) + 1, e.Message);
        }
    }

    /// <summary>What only looks like a time stays, and is refused where a number belongs.</summary>
    static string Milliseconds(Match time) =>
        DateTime.TryParseExact(
            time.Groups[1].Value, "yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture, DateTimeStyles.None, out var japanese)
            ? new DateTimeOffset(japanese, TimeSpan.FromHours(9)).ToUnixTimeMilliseconds().ToString(CultureInfo.InvariantCulture)
            : time.Value;

    [GeneratedRegex(@"(?:Unknown field|Invalid enum value): (\w+)")]
    private static partial Regex Unknown();

    [GeneratedRegex("\"([0-9]{4}-[0-9]{2}-[0-9]{2} [0-9]{2}:[0-9]{2})\"")]
    private static partial Regex Times();
}
