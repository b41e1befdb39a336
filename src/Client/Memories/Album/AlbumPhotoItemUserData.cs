namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>A player in a photo.</summary>
public sealed class AlbumPhotoItemUserData(string selfMycode, UserInfo user, IReadOnlyList<IReadOnlyList<ClientItemMst>> items)
{
    public bool IsMine => user.Mycode == selfMycode;
    public UserInfo Info => user;

    /// <summary>Each avatar with what it wears in the photo, as far as that is known.</summary>
    public IEnumerable<(AvorinInfo Avorin, IReadOnlyList<ClientItemMst> Equip)> Avorins =>
        user.AvorinInfos.Take(2).Select((avorin, index) => (avorin, items.ElementAtOrDefault(index) ?? []));
}
