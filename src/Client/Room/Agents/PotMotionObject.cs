namespace Varnel.Ostrel.Room;

using Corvel.Asset;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using static Varnel.Ostrel.Avatar.AvorinDef;

/// <summary>A pet: a room item that walks over the floor. It finds its clips by the words in their names.</summary>
public sealed class PotMotionObject : PotCellObject
{
    const float ScaleZ = 0.4f;
    const int BaseOrder = 14;

    readonly Dictionary<MotionObjectState, Clip> clips = [];
    PlayableAnimation? player;
    SoundHandler? soundHandler;

    public enum MotionObjectState { Idle, Walk, Interact, Turn }

    public Direction Direction { get; private set; }

    /// <summary>The item's template; null for an item of another slot, or if it can't be had.</summary>
    public static async Task<Node?> LoadSingleAsync(PotEquipItem item, AssetWaiter<Node> waiter) =>
        RoomSlots.DefineNameToItemType(item.Position) == ItemType.SelfMotion ? await waiter.LoadAsync(item.ItemId, "").FirstAsync() : null;

    public static Task<Node?[]> LoadAllAsync(IEnumerable<PotEquipItem> items, AssetWaiter<Node> waiter) =>
        Task.WhenAll(items.Select(item => LoadSingleAsync(item, waiter)));

    /// <summary>A pet that stands on a cell.</summary>
    public static PotMotionObject Create(Node template, Node parent, Vector2Int cell, SoundHandler? soundHandler)
    {
        var pet = template.Clone(parent).Add<PotMotionObject>();
        pet.soundHandler = soundHandler;
        pet.Setup(new PotRenderOrder(pet.Node, BaseOrder), ItemType.None, cell, Vector2Int.One);
        return pet;
    }

    /// <summary>For the events of its clips.</summary>
    public void PlaySE(string param) => soundHandler?.PlayCharacterSe(param);

    public void SetDirection(Direction direction)
    {
        Direction = direction;
        Node.Angles = Node.Angles with { Z = -Node.Angles.Z };
        Node.Scale = new(Node.Scale.X, Node.Scale.X, ScaleZ);
        Node.FlipX2D(IsRight(direction));
    }

    public void PlayIdle() => Play(MotionObjectState.Idle, ActionComponent.BlendTime, loop: true);

    /// <summary>A loop that plays already goes on. A state without a clip is over at once.</summary>
    public void Play(MotionObjectState state, float blendTime, bool loop, Action? onFinish = null)
    {
        if (!clips.TryGetValue(state, out var clip)) onFinish?.Invoke();
        else if (!loop || player!.CurrentAnimation != clip.Name) player!.Play(clip, blendTime, loop, onFinish);
    }

    protected override void OnCreate()
    {
        if (!TryGetAnimator(out var animator)) return;

        player = new(animator);
        foreach (var clip in animator.Controller?.Clips ?? [])
            foreach (var state in Enum.GetValues<MotionObjectState>())
                if (clip.Name.Contains(state.ToString())) clips[state] = clip;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        player?.UpdateFrame();
    }
}
