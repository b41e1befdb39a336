/*
 * Keeps one worn item together from its creation to its destruction. The constructor reads flags
 * and particles while the nodes still hang below the root; AddAttachObject then records each node
 * hung on a bone, with its former parent. Push, Pop and SetForcePush change two counts of reasons
 * to hide and hand the outcome to SetActive. SetActive and DestroyItem handle the recorded nodes
 * apart from the root, because those no longer lie below it.
 */
namespace Varnel.Ostrel.Avatar;

using Varnel.Ostrel.Proto;
using static AvorinDef;

/// <summary>A worn item. Its bones hang on the avatar's, so it remembers them to show, hide and destroy itself as a whole.</summary>
public sealed partial class AvorinItem : IAvorinItem
{
    readonly AttachListContainer attachList = new();
    /// <summary>
    /// Gathered before any node moves to a bone, so ToggleParticles also reaches particles that
    /// later leave the root.
    /// </summary>
    readonly IReadOnlyList<Particles> particleList;
    /// <summary>
    /// Kept apart so that OwnPushCount can leave out the forced part.
    /// </summary>
    int pushCount, forcePushCount;

    /// <summary>The object must not be inside an avatar yet.</summary>
    public AvorinItem(Node itemObj, string id)
    {
        RootObject = itemObj;
        itemId = id;
        itemObj.WorldPosition = default;
        itemObj.WorldRotation = Quaternion.Identity;
        particleList = itemObj.Below<Particles>();
        FashionFlag = itemObj.Get<FashionFlag>();
        FashionActFlag = itemObj.Get<FashionActFlag>();
        ColorTransFlag = itemObj.Get<ColorTransFlag>();
        InitFashionFlag();
        FindMeshes();
    }

    public Node RootObject { get; }
    public string itemId { get; }
    public FashionFlag? FashionFlag { get; }
    public FashionActFlag? FashionActFlag { get; }
    public ColorTransFlag? ColorTransFlag { get; }
    public AvorinItemType ItemType { get; private set; }
    public ItemPriority ItemPriority { get; private set; }
    public int PushCount => pushCount + forcePushCount;

    /// <summary>Hidden, by as many as <see cref="PushCount"/>.</summary>
    public bool Pushed => PushCount > 0;

    /// <summary>How many worn items hide this one. One hidden only by <see cref="SetForcePush"/> still covers what lies below it.</summary>
    internal int OwnPushCount => pushCount;
    public IReadOnlyList<Node> AttachList => attachList.Attach;

    /// <summary>
    /// The cast carries the number over, so AvorinItemType must keep the same values as FlagType
    /// from k_HR (1) to k_UW (10).
    /// </summary>
    public static AvorinItemType ToType(FashionFlag.FlagType flagType) =>
        flagType is >= Avatar.FashionFlag.FlagType.k_HR and <= Avatar.FashionFlag.FlagType.k_UW
            ? (AvorinItemType)flagType
            : AvorinItemType.NORMAL;

    /// <summary>
    /// The two enums run in opposite directions: k_PRI_ACC gives PRI_ACCESSORY and each flag after
    /// it one less, so k_PRI_UW, three further on, gives PRI_ACCESSORY - 3. PRI_MAX stands for a
    /// flag that names no priority.
    /// </summary>
    public static ItemPriority ToPrio(FashionFlag.FlagType flagType) =>
        flagType is >= Avatar.FashionFlag.FlagType.k_PRI_ACC and <= Avatar.FashionFlag.FlagType.k_PRI_NORMAL
            ? (ItemPriority)((int)ItemPriority.PRI_ACCESSORY + (int)Avatar.FashionFlag.FlagType.k_PRI_ACC - (int)flagType)
            : ItemPriority.PRI_MAX;

    public void AddAttachObject(Node t, Node prevParent) => attachList.Add(t, prevParent);

    public void RemoveAttachObject(Node t) => attachList.Remove(t);

    public void Push()
    {
        pushCount++;
        SetActive(!Pushed);
    }

    public void Pop()
    {
        // A Pop without a Push before it leaves 0, so the next Push still hides the item. After
        // Push, Push, Pop it stays hidden, as 1 is left.
        pushCount = Math.Max(0, pushCount - 1);
        SetActive(!Pushed);
    }

    /// <summary>
    /// Replaces the forced count instead of adding to it; after 0 the item shows again only if
    /// pushCount is 0 too.
    /// </summary>
    public void SetForcePush(int count)
    {
        if (forcePushCount == count) return;

        forcePushCount = count;
        SetActive(!Pushed);
    }

    /// <summary>
    /// Leaves the counts as they are, so the next Push or Pop overrides a direct call.
    /// </summary>
    public void SetActive(bool active)
    {
        foreach (var node in attachList.Attach) node.Active = active;
        if (!active || RootObject.Get<Animator>() == null)
        {
            RootObject.Active = active;
            return;
        }

        // An animator that wakes looks for its nodes below itself.
        var bones = attachList.Attach.Select(node => node.Parent).ToArray();
        // The nodes return to their recorded parents only while the root wakes, then go back to
        // their bones. The bones had to be copied into an array first; a lazy query would read the
        // parents after this move.
        for (var i = 0; i < bones.Length; i++) attachList.Attach[i].SetParent(attachList.Parent[i]);
        RootObject.Active = true;
        for (var i = 0; i < bones.Length; i++) attachList.Attach[i].SetParent(bones[i]);
    }

    public void ToggleParticles(bool on)
    {
        foreach (var particles in particleList)
            if (on) particles.Play();
            else
            {
                particles.Clear();
                particles.Pause();
            }
    }

    public void DestroyItem()
    {
        foreach (var node in attachList.Attach) node.Destroy();
        attachList.Clear();
        RootObject.Destroy();
    }

    public IReadOnlyDictionary<AnimationType, string>? GetOverrideAction() => FashionActFlag?.GetFashionActMap();

    /// <summary>The first flag that names a kind counts; without a flag for the priority the kind decides.</summary>
    void InitFashionFlag()
    {
        if (FashionFlag is not { } flag) return;

        ItemType = flag.flagList.Select(ToType).FirstOrDefault(type => type != AvorinItemType.NORMAL);
        if (ItemType != AvorinItemType.NORMAL) flag.ItemTypeFB = ItemType;

        ItemPriority = flag.flagList.Select(ToPrio).FirstOrDefault(priority => priority != ItemPriority.PRI_MAX, ItemPriority.PRI_MAX);
        if (ItemPriority == ItemPriority.PRI_MAX)
            ItemPriority = ItemType switch
            {
                AvorinItemType.ACCESSORY => ItemPriority.PRI_ACCESSORY,
                AvorinItemType.OUTER => ItemPriority.PRI_OUTER,
                AvorinItemType.INNER => ItemPriority.PRI_INNER,
                AvorinItemType.UNDERWEAR => ItemPriority.PRI_UNDERWEAR,
                _ => ItemPriority.PRI_NORMAL,
            };
    }

    /// <summary>The nodes that moved onto the avatar's bones, and where each came from.</summary>
    public sealed class AttachListContainer
    {
        /// <summary>
        /// The node at an index came from the parent at the same index, so both lists must change
        /// together.
        /// </summary>
        readonly List<Node> attach = [], parents = [];

        public IReadOnlyList<Node> Attach => attach;
        public IReadOnlyList<Node> Parent => parents;

        public void Add(Node t, Node prevParent)
        {
            attach.Add(t);
            parents.Add(prevParent);
        }

        public void Remove(Node t)
        {
            var at = attach.IndexOf(t);
            if (at < 0) return;

            attach.RemoveAt(at);
            parents.RemoveAt(at);
        }

        public void Clear()
        {
            attach.Clear();
            parents.Clear();
        }
    }
}
