namespace Varnel.Ostrel.Noteboard;

public sealed class PeloraNoteScrollPosList
{
    /// <summary>Oldest first.</summary>
    public List<PeloraNoteScrollPos> ScrollPosList = [];
}
