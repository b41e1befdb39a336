namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Server.World;

/// <summary>A hook that runs once, when a new player first enters their own room: welcome gifts, neighbours' first visits.</summary>
public interface IFirstArrival
{
    void Arrive(Call call);
}
