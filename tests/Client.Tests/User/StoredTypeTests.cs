namespace Client.Tests.User;

using Corvel;
using Varnel.Ostrel;
using Varnel.Ostrel.Items;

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
        var read = typeof(DataSerializer).GetMethod(nameof(DataSerializer.Deserialize))!;
        var records = typeof(TryOnData).Assembly.GetTypes()
            .Where(type => type is { IsClass: true, IsVisible: true } && type.IsDefined(typeof(SerializableAttribute), inherit: false))
            .Where(type => type.GetConstructor([]) != null)
            .Select(type => Activator.CreateInstance(type)!);

        Assert.All(records, record => Assert.Equivalent(
            record, read.MakeGenericMethod(record.GetType()).Invoke(serializer, [serializer.Serialize(record)]), strict: true));
    }
}
