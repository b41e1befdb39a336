namespace Varnel.Ostrel.Avatar;

/// <summary>Something that moves in the drawing order as a whole: an avatar, a piece of a room.</summary>
public interface IUpdateRenderOrder
{
    int SortOrder { get; }
    string LayerName { get; }

    void SetOffset(int add);

    void UpdateOrder(int order);
}
