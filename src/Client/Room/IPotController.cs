namespace Varnel.Ostrel.Room;

/// <summary>Moves what lives in a room.</summary>
public interface IPotController
{
    IReadOnlyList<PotAvorin> GetAvorins();

    void StartAgent();

    void StopAgent();
}
