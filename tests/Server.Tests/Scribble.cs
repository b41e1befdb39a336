/*
 * Fills any protobuf message with random and extreme values through its descriptor, without
 * knowing its type. Fill walks over the fields and asks Value for each one, and Value calls Fill
 * again for a nested message, one level deeper. All chance comes from the given Random, so the
 * same seed and words give the same content for the same message type.
 */
namespace Varnel.Ostrel.Server.Tests;

using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;

/// <summary>Fills messages with what no honest client sends.</summary>
sealed class Scribble(Random random, IReadOnlyList<string> words)
{
    public void Fill(IMessage message, int depth = 0)
    {
        foreach (var field in message.Descriptor.Fields.InDeclarationOrder())
        {
            // About one field in four stays unset, so missing values are tried as well.
            if (random.Next(4) == 0) continue;

            if (field.IsMap)
            {
                // A map field is described as an entry message with the key as field 1 and the
                // value as field 2.
                var (key, value) = (field.MessageType.FindFieldByNumber(1), field.MessageType.FindFieldByNumber(2));
                for (var left = random.Next(3); left > 0; left--)
                    ((IDictionary)field.Accessor.GetValue(message))[Value(key, depth)] = Value(value, depth);
            }
            else if (field.IsRepeated)
            {
                for (var left = random.Next(4); left > 0; left--) ((IList)field.Accessor.GetValue(message)).Add(Value(field, depth));
            }
            else if (field.FieldType != FieldType.Message || depth < 6) field.Accessor.SetValue(message, Value(field, depth));
        }
    }

    /// <summary>
    /// The boxed type must match the field exactly, because the accessor casts it.
    /// </summary>
    object Value(FieldDescriptor field, int depth)
    {
        switch (field.FieldType)
        {
            case FieldType.String: return words[random.Next(words.Count)];
            case FieldType.Bool: return random.Next(2) == 0;
            // The cast loses nothing, as Number stays within the limits it is given.
            case FieldType.Int32: return (int)Number(int.MinValue, int.MaxValue);
            case FieldType.Int64: return Number(long.MinValue, long.MaxValue);
            case FieldType.UInt32: return (uint)random.Next();
            case FieldType.UInt64: return (ulong)random.NextInt64();
            case FieldType.Float: return random.Next(3) switch { 0 => float.NaN, 1 => float.MaxValue, _ => random.NextSingle() };
            case FieldType.Double: return random.NextDouble();
            case FieldType.Bytes: return ByteString.Empty;
            case FieldType.Enum:
                var values = field.EnumType.Values;
                // One time in five the number is 99999 instead of one drawn from the declared
                // values.
                return Enum.ToObject(field.EnumType.ClrType, random.Next(5) == 0 ? 99999 : values[random.Next(values.Count)].Number);
            default:
                var message = (IMessage)Activator.CreateInstance(field.MessageType.ClrType)!;
                Fill(message, depth + 1);
                return message;
        }
    }

    /// <summary>
    /// Each limit, -1 and 0 have one chance in six; the remaining third gives 0 to 19.
    /// </summary>
    long Number(long least, long most) => random.Next(6) switch { 0 => least, 1 => most, 2 => -1, 3 => 0, _ => random.Next(20) };
}
