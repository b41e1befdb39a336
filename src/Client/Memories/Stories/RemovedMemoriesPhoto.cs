namespace Varnel.Ostrel.Memories;

/// <summary>The ids of removed photos, each with the time at which it was taken. Stored with its fields' names.</summary>
public sealed class RemovedMemoriesPhoto
{
    public List<Item> removed = [];

    public bool Exists(string id) => removed.Exists(item => item.photoId == id);

    public void AddItem(DateTime createTime, string id)
    {
        if (!Exists(id)) removed.Add(new() { createdTime = createTime.Ticks, photoId = id });
    }

    public void RemoveOldItem(DateTime now, TimeSpan validSpan) =>
        removed.RemoveAll(item => item.createdTime + validSpan.Ticks < now.Ticks);

    public sealed class Item
    {
        public long createdTime;
        public string photoId = "";
    }
}
