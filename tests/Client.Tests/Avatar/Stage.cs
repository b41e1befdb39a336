namespace Client.Tests.Avatar;

using Client.Tests.Framework;
using Engine;
using R3;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>One avatar on the real body, with items, clips and objects that a test writes itself.</summary>
sealed class Stage : IDisposable
{
    readonly Headless phone = Headless.Start();
    readonly Dictionary<string, Clip> clips = [];

    public Stage()
    {
        AvorinRenderSetting.SetParameter("Pot", minOrder: 30,
            id => Enum.TryParse<ItemType>(id.Split('#')[0], out var type) ? type : default);
        Avatar = phone.Result(Bundle.Builtin.LoadAsync<Node>(AvorinCreator.BodyPath))!.Clone().Add<Avorin>();
        var prop = phone.Load<Node>("<WorldSprite name='prop'/>");
        Avatar.Init(
            personality: null,
            _ => Deliver(prop),
            path => Deliver(clips.GetValueOrDefault(path)),
            Sounds);
    }

    public Avorin Avatar { get; }
    public AvorinAnimation Animation => Avatar.Animation;
    public SoundLog Sounds { get; } = new();

    /// <summary>While set, clips and objects take a tenth of a second to load.</summary>
    public bool LoadsSlowly { get; set; }

    public Node this[string name] => Avatar.Node.Search(name) ?? throw new ArgumentException($"The avatar has no '{name}'");

    /// <summary>Plays each type by a clip of the type's own name.</summary>
    public static PersonalityConfig Personality(
        IEnumerable<AnimationType> types, string id = "", PersonalityParameter? param = null,
        string[]? objects = null, string[]? ignored = null) =>
        new(id, types.ToDictionary(type => type, type => type + id), new Dictionary<AnimationType, AnimationType>(), param ?? new(),
            objects ?? [], ignored ?? []);

    /// <summary>An item with the given meshes on one bone. An id that begins with an item type and "#" has that type.</summary>
    public AvorinItem Wear(string id, string flags = "", string meshes = "", string bone = "b_B", string more = "")
    {
        var sprites = meshes.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(mesh => $"<BoneSprite name='{mesh}' bone='{bone}@{id}'/>");
        var item = new AvorinItem(phone.Load<Node>($"""
            <Node name='{id}'>
              <FashionFlag flagList='{flags}' colorHcA='#AA0000' colorHcB='#550000'/> {more}
              <Node name='{bone}@{id}'/>
              <Node name='mesh'><Node name='left_down'>{string.Concat(sprites)}</Node></Node>
            </Node>
            """).Clone(), id);
        foreach (var mesh in item.Meshes) mesh.Sprite = KeyedSprite;
        Avatar.AttachItem(item);
        return item;
    }

    /// <summary>For the meshes of the items that are worn from now on.</summary>
    public Sprite? KeyedSprite { get; set; }

    /// <summary>A clip of one second.</summary>
    public Clip AddClip(string name, string content = "") =>
        clips[name] = phone.Load<Clip>($"<Clip name='{name}' length='1'>{content}</Clip>");

    public bool Shows(string name) => Avatar.Node.Search(name)?.Running == true;

    public void Run(double seconds = Headless.Frame) => phone.Run(seconds);

    public void Dispose() => phone.Dispose();

    Observable<T?> Deliver<T>(T? thing) where T : Thing =>
        LoadsSlowly ? Observable.Return(thing).Delay(TimeSpan.FromSeconds(0.1)) : Observable.Return(thing);
}
