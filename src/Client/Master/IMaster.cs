namespace Varnel.Ostrel.Master;

using Google.Protobuf.WellKnownTypes;

/// <summary>Keeps one of the server's tables. Its records are shared and only read.</summary>
public interface IMaster
{
    bool Is(Any anyData);

    /// <summary>Replaces the whole content. The time is the load's, in server time.</summary>
    void From(Any anyData, long currentTime);

    void Clear();
}
