namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Home;
using Varnel.Ostrel.Room;

/// <summary>What the own room's scene lends to a guide.</summary>
public sealed class ProcessModule(
    PotSceneModel model, PotCameraHandler cameraHandler, PotController avorinController,
    TreeObject tree, PotActionEffector actionEffector, GlobalHeader header)
{
    /// <summary>The scene switches its own handling of taps by it.</summary>
    public event Action<bool>? EnableTap;

    public PotSceneModel Model => model;
    public PotCameraHandler CameraHandler => cameraHandler;
    public PotController AvorinController => avorinController;
    public TreeObject Tree => tree;
    public GlobalHeader Header => header;

    public void SetActiveTap(bool active) => EnableTap?.Invoke(active);

    public void ShowWataringEffect() => actionEffector.ShowWateringEffect(tree);
}
