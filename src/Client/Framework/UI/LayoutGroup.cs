namespace Corvel.UI;

using System.Runtime.InteropServices;

/// <summary>
/// Lies on the content of a scroll view and shows any number of elements there, with items for those near the view only.
/// Places are rectangles whose X and Y are the upper left corner, counted from the content's.
/// </summary>
public abstract class LayoutGroup : Component
{
    /// <summary>Lets items have sizes of their own.</summary>
    [FromTemplate] bool autoResize;
    [FromTemplate] Align anchor;

    readonly List<Rect> places = [];
    readonly Dictionary<int, IListItem> activeItems = [];
    readonly Queue<IListItem> poolItems = [];
    Box? parentRect;
    Func<IListItem> createItem = null!;
    Vector2 elementSize;
    float limitMin, limitMax;

    /// <summary>The elements from begin to before end have items.</summary>
    int begin, end;

    [FromTemplate] public Insets Padding { get; set; }

    /// <summary>Between neighbours: along a list, across a grid's lines.</summary>
    [FromTemplate] protected float Spacing { get; private set; }

    /// <summary>0 when the list runs to the right, 1 when it runs down.</summary>
    protected int Axis { get; private set; } = 1;

    /// <summary>Whether there is more than the view shows.</summary>
    public bool EffectiveScroll { get; private set; }

    /// <summary>Raised with <see cref="EffectiveScroll"/> whenever the content gets its size.</summary>
    public Signal<bool> ChangeEffectiveScroll { get; } = new();

    /// <summary>Gives the length of each element where they differ and are known beforehand.</summary>
    public Func<int, float>? LengthOf { get; set; }

    /// <summary>The element at the upper edge of a list that runs down, plus the share of it that lies above the edge.</summary>
    public float TopElement
    {
        get
        {
            var index = places.FindLastIndex(place => -place.Y <= Box.Shift.Y);
            return index < 0 ? 0 : index + Math.Min(1, (Box.Shift.Y + places[index].Y) / Math.Max(1, places[index].Height));
        }
    }

    public override int LateOrder => 20;

    /// <summary>Sets the list up. Items that are there stay as they are.</summary>
    public void Initialize(bool horizontal, Box parent, int elementCount, Vector2 elementSize, Func<IListItem> createItem)
    {
        Axis = horizontal ? 0 : 1;
        parentRect = parent;
        this.elementSize = elementSize;
        this.createItem = createItem;
        OnInitialize(parent.Rect.Size, elementSize);
        SetCount(elementCount);
    }

    /// <summary>Sets the list up with new items.</summary>
    public void InitializeToClear(bool horizontal, Box parent, int elementCount, Vector2 elementSize, Func<IListItem> createItem)
    {
        foreach (var item in poolItems.Concat(activeItems.Values)) item.Box.Destroy();
        poolItems.Clear();
        activeItems.Clear();
        places.Clear();
        begin = end = 0;
        Initialize(horizontal, parent, elementCount, elementSize, createItem);
    }

    /// <summary>The data have changed: all items show theirs anew.</summary>
    public void ForceUpdate(int elementCount)
    {
        SetCount(elementCount);
        for (var i = end - 1; i >= begin; i--)
        {
            Bind(activeItems[i], i);
            Follow(activeItems[i], i);
        }
    }

    public Rect GetContentPos(int index) => index >= 0 && index < places.Count ? places[index] : default;

    protected abstract void OnInitialize(Vector2 viewSize, Vector2 elementSize);

    /// <summary>Moves all places to where they belong, from one on that has changed.</summary>
    protected abstract void SetLocalPosition(Span<Rect> places, int from);

    protected override void OnLate() => Fill();

    /// <summary>Gives items to the elements that have come near the view, and takes them from the others.</summary>
    public void Fill()
    {
        if (parentRect.Live() == null) return;

        UpdateLimit();
        if (autoResize)
            for (var i = begin; i < end; i++) Follow(activeItems[i], i);

        while (begin < end && !WithinRange(begin)) ToPool(begin++);
        while (begin < end && !WithinRange(end - 1)) ToPool(--end);
        if (begin == end)
        {
            begin = 0;
            while (begin < places.Count && !WithinRange(begin)) begin++;
            end = begin;
        }
        // Of those above only the view's edge decides: a short one may count as far below, though a long one after it is near.
        while (begin > 0 && begin < end && ReachesBegin(begin - 1)) AddAbove();
        while (end < places.Count && WithinRange(end)) AddItem(end++);
    }

    /// <summary>Elements have come or gone at the end. The items of the others stay as they are.</summary>
    public void SetCount(int count)
    {
        while (end > Math.Max(begin, count)) ToPool(--end);
        if (begin == end) begin = end = 0;

        if (count < places.Count) places.RemoveRange(count, places.Count - count);
        places.EnsureCapacity(count);
        while (places.Count < count) places.Add(new(0, 0, elementSize.X, elementSize.Y));
        if (LengthOf is { } lengthOf)
            for (var i = 0; i < count; i++)
                places[i] = Axis == 0 ? places[i] with { Width = lengthOf(i) } : places[i] with { Height = lengthOf(i) };
        Arrange(0);
        ReturnToEnd();
    }

    void Arrange(int from)
    {
        SetLocalPosition(CollectionsMarshal.AsSpan(places), from);

        var last = GetContentPos(places.Count - 1);
        var length = Axis == 0 ? last.X + last.Width + Padding.Right : -last.Y + last.Height + Padding.Bottom;
        if (Axis == 0) Box.LeftStretch(length);
        else Box.TopStretch(new(0, 1), length);
        EffectiveScroll = parentRect?.Rect.Size[Axis] < length;
        ChangeEffectiveScroll.Raise(EffectiveScroll);
    }

    /// <summary>Where the view begins and ends, as the content sees it.</summary>
    void UpdateLimit()
    {
        Vector3 a = Box.ToLocal(parentRect!.Corner(0)), b = Box.ToLocal(parentRect.Corner(2));
        limitMin = a[Axis];
        limitMax = b[Axis];
    }

    /// <summary>The view lies past the last element when many have gone. It needn't fly back over nothing.</summary>
    void ReturnToEnd()
    {
        if (places.Count == 0 || parentRect.Live() == null) return;

        UpdateLimit();
        var length = Box.Rect.Size[Axis];
        if (Axis == 0 ? limitMin <= length : limitMax >= -length) return;

        var rest = Math.Max(0, length - (limitMax - limitMin));
        Box.Shift = Axis == 0 ? Box.Shift with { X = -rest } : Box.Shift with { Y = rest };
    }

    /// <summary>Items come one length before they are seen at the far end, and go once they have left the near end.</summary>
    bool WithinRange(int index)
    {
        var place = places[index];
        return ReachesBegin(index) && (Axis == 0 ? place.X - place.Width <= limitMax : place.Y + place.Height >= limitMin);
    }

    /// <summary>Whether an element ends in the view or after it.</summary>
    bool ReachesBegin(int index)
    {
        var place = places[index];
        return Axis == 0 ? place.X + place.Width >= limitMin : place.Y - place.Height <= limitMax;
    }

    void AddItem(int index)
    {
        if (!poolItems.TryDequeue(out var item) || item.Box.Live() == null) item = Create();
        activeItems[index] = item;
        Bind(item, index);
        if (autoResize) Layout.Now(item.Box);
        Follow(item, index);
    }

    /// <summary>An item above those that are seen may turn out larger than thought. They stay where they are.</summary>
    void AddAbove()
    {
        var before = places[begin - 1].Size;
        AddItem(--begin);
        var grown = places[begin].Size - before;
        if (grown[Axis] == 0) return;

        Box.Shift += Axis == 0 ? new Vector2(-grown.X, 0) : new Vector2(0, grown.Y);
        UpdateLimit();
        for (var i = begin + 1; i < end; i++) Follow(activeItems[i], i);
    }

    IListItem Create()
    {
        var item = createItem();
        var box = item.Box;
        box.SetParent(Node);
        var size = box.Rect.Size;
        box.SetAlignment(anchor);
        box.Grow = size;
        // An item whose height follows its texts measures them in their true width.
        if (autoResize) Layout.Now(box);
        return item;
    }

    static void Bind(IListItem item, int index)
    {
        var shown = false;
        try
        {
            shown = item.UpdateData(index);
        }
        catch (Exception error)
        {
            Log.Error(error.ToString());
        }
        item.Box.Active = shown;
    }

    /// <summary>Puts an item to its place. Its size may have become another one, which moves all after it.</summary>
    void Follow(IListItem item, int index)
    {
        var place = places[index];
        if (autoResize && item.Box.Grow != place.Size)
        {
            places[index] = place with { Width = item.Box.Grow.X, Height = item.Box.Grow.Y };
            Arrange(index);
        }
        item.Box.Shift = new(places[index].X, places[index].Y);
    }

    void ToPool(int index)
    {
        activeItems.Remove(index, out var item);
        item!.Box.Active = false;
        poolItems.Enqueue(item);
    }
}
