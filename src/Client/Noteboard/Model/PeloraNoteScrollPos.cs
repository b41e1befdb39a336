namespace Varnel.Ostrel.Noteboard;

/// <summary>How far the player has read a thread, in rows: 2.5 is halfway through the second comment.</summary>
[Serializable]
public sealed class PeloraNoteScrollPos
{
    public string PageId = "";
    public float ScrollPos;
}
