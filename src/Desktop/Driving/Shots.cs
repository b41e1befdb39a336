namespace Desktop;

using Engine;

/// <summary>Saves each scene and screen once, when it has come to rest.</summary>
sealed class Shots(string folder)
{
    const double RestBeforeTouch = 0.25;

    readonly NewScreens screens = new();
    readonly string folder = Make(folder);

    public void Follow(Headless phone, Driver driver)
    {
        phone.Stepped += () => Save(phone, NewScreens.Rest);
        driver.Touching += () => Save(phone, RestBeforeTouch);
        driver.Beginning += word =>
        {
            if (word == "back") Save(phone, RestBeforeTouch);
        };
    }

    /// <summary>The picture and the tree of the moment at which a script has failed.</summary>
    public void SaveFailure(Headless phone)
    {
        phone.Shot(Path.Combine(folder, "failed.png"));
        File.WriteAllText(Path.Combine(folder, "failed.txt"), phone.Tree());
    }

    static string Make(string folder)
    {
        try
        {
            return Directory.CreateDirectory(folder).FullName;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            throw new StartException($"No pictures can be saved in {folder}: {failure.Message}");
        }
    }

    void Save(Headless phone, double rest)
    {
        foreach (var name in screens.Take(rest)) phone.Shot(Path.Combine(folder, $"{name}.png"));
    }
}
