namespace Varnel.Ostrel.Server.World;

/// <summary>The game's numbers, from <c>rules.json</c>.</summary>
public sealed record Rules(ClientRules Client, SignInRules SignIn)
{
    public static Rules Read(string folder) => DocumentJson.ReadFile<Rules>(Path.Combine(folder, "rules.json"));
}

/// <summary>Which versions of the client may play.</summary>
public sealed record ClientRules(string MinimumVersion, string CurrentVersion, string ReviewVersion);

public sealed record SignInRules(int AccessMinutes, int RefreshDays);
