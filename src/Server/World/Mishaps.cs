namespace Varnel.Ostrel.Server.World;

/// <summary>Injected failures that wait for their calls. Each happens once.</summary>
public sealed class Mishaps
{
    /// <summary>Stands for whatever call comes next.</summary>
    public const string Any = "any";

    readonly List<(string Call, Mishap Mishap)> planned = [];

    /// <summary>The calls that haven't come yet.</summary>
    public string[] Waiting
    {
        get
        {
            lock (planned) return [.. planned.Select(one => one.Call)];
        }
    }

    /// <param name="call">The end of a call's path: "Remove" or "Notice/Remove".</param>
    public void Plan(string call, Mishap mishap)
    {
        lock (planned) planned.Add((call, mishap));
    }

    public void Cancel(string call)
    {
        lock (planned) planned.RemoveAll(one => one.Call == call);
    }

    internal Mishap Take(string path)
    {
        lock (planned)
        {
            var index = planned.FindIndex(one => one.Call == Any || path.EndsWith($"/{one.Call}") || path.EndsWith($".{one.Call}"));
            if (index < 0) return Mishap.None;

            var mishap = planned[index].Mishap;
            planned.RemoveAt(index);
            return mishap;
        }
    }
}
