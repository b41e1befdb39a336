/*
 * Holds the saved reading positions of threads in one serializable object.
 */
namespace Varnel.Ostrel.Noteboard;

[Serializable]
public sealed class PeloraNoteScrollPosList
{
    /// <summary>Oldest first.</summary>
    public List<PeloraNoteScrollPos> ScrollPosList = [];
}
