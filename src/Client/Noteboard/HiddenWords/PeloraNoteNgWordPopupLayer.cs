/*
 * Asks or tells the player something about hidden words; the mode picks which, and the handler
 * awaits the answer through AskAsync.
 */
namespace Varnel.Ostrel.Noteboard;

/// <summary>The questions and notices about hidden words.</summary>
[Screen(SubLayerType.PeloraNoteNgWordPopupLayer, LayerType.Middle, LayerStyle.Popup, Overlap = true)]
public sealed class PeloraNoteNgWordPopupLayer : AbstractPeloraNotePopupLayer<PeloraNoteNgWordPopupLayer.Mode>
{
    /// <summary>
    /// The handler acts on the answer to the two Confirm modes, but ignores it for
    /// AlreadyRegistered and WordIsFull.
    /// </summary>
    public enum Mode { ConfirmToDelete = 1, AlreadyRegistered, WordIsFull, ConfirmToClose, SearchedWithConcealmentWord }
}
