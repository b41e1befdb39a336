/*
 * Ties an item's node to its id, type and drawing order, and gives the room one way to reach
 * whatever else the node carries. Setup has to come first, as the sort order and layer name are
 * read through the render order it stores, and hits are tested against the rectangles it collects.
 * Timelines, sounds, animators and vector drawings are optional and looked up on the node at each
 * call.
 */
namespace Varnel.Ostrel.Room;

using System.Diagnostics.CodeAnalysis;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>Makes a copy of an item's template an item of the room.</summary>
public class PotObject : Component, IPotObject
{
    IReadOnlyList<RectHolder> rectHolders = [];
    IReadOnlyList<SpringManager>? springManagers;
    /// <summary>
    /// Null until Setup, so reading or setting SortOrder before then throws.
    /// </summary>
    IUpdateRenderOrder renderOrder = null!;

    public string ItemId { get; private set; } = "";
    public ItemType ItemType { get; private set; }
    public int SortOrder { get => renderOrder.SortOrder; set => renderOrder.UpdateOrder(value); }
    public string LayerName => renderOrder.LayerName;

    /// <summary>Where the item's balloon points at, seen from the item.</summary>
    protected Vector3 IconPlace => Node.Find("icon")?.Position ?? default;

    public virtual void Setup(ItemType itemType, string id, IUpdateRenderOrder renderOrder)
    {
        ItemType = itemType;
        ItemId = id;
        this.renderOrder = renderOrder;
        rectHolders = Node.Below<RectHolder>();
    }

    /// <summary>
    /// Before Setup the list is empty and nothing is hit.
    /// </summary>
    public virtual bool IsHit(Camera camera, Vector2 screenPoint) => rectHolders.Any(rect => rect.IsHit(camera, screenPoint));

    public void ForceUpdateSortOrder(int order) => SortOrder = order;

    public bool IsTimelineObject() => TryGetTimelineObject(out _);

    public bool TryGetTimelineObject([NotNullWhen(true)] out TimelineService? service) => TryGet(out service);

    public bool TryGetTimelineObjectParameter([NotNullWhen(true)] out TimelineServiceParameter? param) => TryGet(out param);

    public bool IsSoundItemObject() => TryGetSoundItemObject(out _);

    public bool TryGetSoundItemObject([NotNullWhen(true)] out SoundItemObject? sound) => TryGet(out sound);

    public bool TryGetAnimator([NotNullWhen(true)] out Animator? animator) => TryGet(out animator);

    public bool TryGetZQF([NotNullWhen(true)] out H6RoomObject? vectorItem) => TryGet(out vectorItem);

    /// <summary>Only items that have done this can pause their springs.</summary>
    public void RegistSpringManagers() => springManagers = Node.Below<SpringManager>(sleeping: true);

    /// <summary>
    /// Tells that the springs were registered, even if none were found; pausing doesn't change it.
    /// </summary>
    public bool IsSpringManagerActive() => springManagers is not null;

    public void PauseSpringBones() => SetSpringBonesRatio(0);

    public void ResumeSpringBones() => SetSpringBonesRatio(1);

    public void SetSpringBonesRatio(float ratio)
    {
        foreach (var springs in springManagers ?? [])
        {
            // The list dates from registration, so a spring may have been destroyed since.
            if (springs.Live() is null) continue;
            springs.dynamicRatio = ratio;
            // Every call with a ratio above zero resets the bones, not only the first after a
            // pause.
            if (ratio > 0) springs.ResetBoneParams();
        }
    }

    /// <summary>Jumps to a second of the item's endless animation. Timelines keep their own time.</summary>
    public virtual void UpdateAnimatorTime(float time)
    {
        if (IsTimelineObject()) return;
        if (TryGetAnimator(out var animator)) UpdateAnimator(animator, time);
        else if (TryGetZQF(out var vectorItem)) vectorItem.UpdateClip(time);
    }

    protected static void UpdateAnimator(Animator animator, float time)
    {
        var now = animator.Now();
        // Play takes a fraction of the clip: second 7 of a 3 second clip gives 1 / 3. A clip
        // without length starts at 0, which avoids dividing by zero.
        animator.Play(now.Name, now.Length > 0 ? (float)(time % now.Length / now.Length) : 0);
    }

    bool TryGet<T>([NotNullWhen(true)] out T? component) where T : class => (component = Node.Get<T>()) is not null;
}
