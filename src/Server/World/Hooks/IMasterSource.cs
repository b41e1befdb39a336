namespace Varnel.Ostrel.Server.World;

using Google.Protobuf;

/// <summary>A hook for a table that clients get and that changes with the date or the rules. It is made anew each day.</summary>
public interface IMasterSource
{
    IMessage Make(Rules rules, Calendar calendar);
}
