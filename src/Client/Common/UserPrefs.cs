namespace Varnel.Ostrel;

/// <summary>The player's values that outlive the program.</summary>
public sealed class UserPrefs(string decryptKey) : Corvel.UserPrefs<LocalSaveKey>(decryptKey, salt: "Varnel.Ostrel.LocalSaveKey");
