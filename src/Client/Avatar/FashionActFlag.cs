namespace Varnel.Ostrel.Avatar;

using Varnel.Ostrel.Proto;

/// <summary>Clips that replace the personality's while the item is worn, and how fast the avatar then moves.</summary>
public sealed class FashionActFlag : Component
{
    public sealed class ActInfo
    {
        [FromTemplate] public AnimationType act;
        [FromTemplate] public string anim = "";
    }

    [FromTemplate] ActInfo[] _actInfoList = [];
    [FromTemplate] float _actRunSpeed = 1;
    [FromTemplate] float _actWalkSpeed = 1;
    Dictionary<AnimationType, string>? _fashionActMap;

    public float actRunSpeed => _actRunSpeed;
    public float actWalkSpeed => _actWalkSpeed;

    /// <summary>Of two entries for one type the later counts.</summary>
    public IReadOnlyDictionary<AnimationType, string> GetFashionActMap()
    {
        if (_fashionActMap != null) return _fashionActMap;

        _fashionActMap = [];
        foreach (var info in _actInfoList) _fashionActMap[info.act] = info.anim;
        return _fashionActMap;
    }
}
