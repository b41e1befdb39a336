namespace Varnel.Ostrel.Proto;

using System.Collections;
using Google.Protobuf;

/// <summary>Reaches every text of a message. The content's messages name pictures and pages by their files.</summary>
public static class MessageTexts
{
    public static bool IsPicture(string text) =>
        text.EndsWith(".svg", StringComparison.Ordinal) || text.EndsWith(".png", StringComparison.Ordinal);

    public static bool IsPage(string text) => text.StartsWith("pages/", StringComparison.Ordinal);

    /// <param name="replace">Gets a field's name and each of its texts that isn't empty, at any depth.</param>
    public static void ReplaceTexts(this IMessage message, Func<string, string, string> replace)
    {
        foreach (var field in message.Descriptor.Fields.InDeclarationOrder())
        {
            switch (field.Accessor.GetValue(message))
            {
                case IDictionary map:
                    foreach (var key in map.Keys.Cast<object>().ToList()) map[key] = Replaced(map[key]);
                    break;
                case IList list:
                    for (var i = 0; i < list.Count; i++) list[i] = Replaced(list[i]);
                    break;
                case var value and (IMessage or string { Length: > 0 }):
                    field.Accessor.SetValue(message, Replaced(value));
                    break;
            }

            object? Replaced(object? value)
            {
                (value as IMessage)?.ReplaceTexts(replace);
                return value is string { Length: > 0 } text ? replace(field.Name, text) : value;
            }
        }
    }
}
