/*
 * Makes sure that records kept in the stores come back unchanged. Filled gives a record values
 * other than the defaults, a serializer writes and reads it, and a strict comparison catches
 * members that were lost. Classes marked Serializable are found by reflection and need no entry
 * here, but a record stored as JSON has to be added to the InlineData list.
 */
namespace Client.Tests.User;

using System.Collections;
using System.Reflection;
using Corvel;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Noteboard;
using Varnel.Ostrel.Shop;

public sealed class StoredTypeTests
{
    [Fact]
    public void A_try_on_comes_back_from_the_session_store()
    {
        var store = new TemporaryData();
        var tryOn = new TryOnData { OnBackScene = SceneType.Shop, OnBackScheme = "a", TryOnItemIds = ["b"], TryOnThemeIds = ["c"] };

        store.Add(TemporaryKey.TryOnData, tryOn);

        Assert.Equivalent(tryOn, store.Pop<TryOnData>(TemporaryKey.TryOnData), strict: true);
    }

    [Fact]
    public void Every_record_that_is_marked_for_the_stores_comes_back_from_them()
    {
        var serializer = new DataSerializer();
        // Deserialize is generic and the record types are known only at run time, so the method is
        // closed over each type by reflection.
        var read = typeof(DataSerializer).GetMethod(nameof(DataSerializer.Deserialize))!;
        var records = typeof(TryOnData).Assembly.GetTypes()
            .Where(type => type is { IsClass: true, IsVisible: true } && type.IsDefined(typeof(SerializableAttribute), inherit: false))
            .Where(type => type.GetConstructor([]) != null)
            .Select(Filled);

        Assert.All(records, record => Assert.Equivalent(
            record, read.MakeGenericMethod(record.GetType()).Invoke(serializer, [serializer.Serialize(record)]), strict: true));
    }

    [Theory]
    [InlineData(typeof(LatestUpdateTime))]
    [InlineData(typeof(ShowedStories))]
    [InlineData(typeof(ShowedPreview))]
    [InlineData(typeof(PeloraNoteScrollPosList))]
    public void Every_record_that_is_stored_as_json_comes_back(Type type)
    {
        var record = Filled(type);

        // The cast to dynamic makes T the record's own type; as a plain object it would be read
        // back as object.
        Assert.Equivalent(record, RoundTrip((dynamic)record), strict: true);
    }

    static T? RoundTrip<T>(T record) where T : new() => Json.Read<T>(Json.Write(record));

    /// <summary>Nothing has its default and no list is empty, or a member that gets lost would go unnoticed.</summary>
    static object Filled(Type type)
    {
        // A character outside ASCII also puts the text encoding to the test.
        if (type == typeof(string)) return "あa";
        // Enum values come sorted, so the last one differs from zero wherever the enum has a
        // larger value.
        if (type.IsEnum) return Enum.GetValues(type).Cast<object>().Last();
        // 7 converts to the number types and becomes true for a bool.
        if (type.IsPrimitive) return Convert.ChangeType(7, type);
        if (type.GetElementType() is { } element)
        {
            var array = Array.CreateInstance(element, 1);
            array.SetValue(Filled(element), 0);
            return array;
        }

        // Lists get one element. Other types are filled through their fields, private ones
        // included, which covers the backing fields of auto-properties. The recursion has no end
        // for a type that contains itself.
        var value = Activator.CreateInstance(type)!;
        if (value is IList list) list.Add(Filled(type.GenericTypeArguments[0]));
        else
            foreach (var member in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
                member.SetValue(value, Filled(member.FieldType));
        return value;
    }
}
