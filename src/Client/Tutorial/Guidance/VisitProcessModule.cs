namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Home;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Visit;

/// <summary>What a visited room's scene lends to a guide.</summary>
public sealed record VisitProcessModule(
    PotSceneModel Model, PotCameraHandler CameraHandler, PotVisitController AvorinController, TreeObject Tree,
    PotActionEffector ActionEffector, GlobalHeader GlobalHeader, PotVisitFooter Footer, PotVisitHeader Header, PotHideUIMenu HideButton,
    ItemGetAnimationService Presenter)
{
    /// <summary>The scene switches its own handling of taps by it.</summary>
    public event Action<bool>? EnableTap;

    public void SetActiveTap(bool active) => EnableTap?.Invoke(active);
}
