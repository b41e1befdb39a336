/*
 * Gives Keeper a private inherited field that serialization must carry too.
 */
namespace Client.Tests.Framework;

[Serializable]
public abstract class KeeperBase
{
    ulong mark;

    public ulong Mark { get => mark; set => mark = value; }
}
