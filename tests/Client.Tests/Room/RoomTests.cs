namespace Client.Tests.Room;

/// <summary>Sets the stage up from within the test, so that what the test starts goes on in the game's loop.</summary>
public abstract class RoomTests : IDisposable
{
    RoomStage? stage;

    private protected RoomStage Stage => stage ??= new();

    public void Dispose() => stage?.Dispose();
}
