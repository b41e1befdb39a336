namespace Varnel.Ostrel.Master;

using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;

public interface IMasterRepository<T> : IMaster where T : IMessage<T>, new()
{
    void UpdateMaster(T reply, long currentTime);

    // The runtime's own type test builds the descriptors of all message files first, a tenth of a second at the start.
    bool IMaster.Is(Any anyData) => Any.GetTypeName(anyData.TypeUrl) == "master." + typeof(T).Name;

    void IMaster.From(Any anyData, long currentTime)
    {
        var table = new T();
        table.MergeFrom(anyData.Value);
        UpdateMaster(table, currentTime);
    }
}
