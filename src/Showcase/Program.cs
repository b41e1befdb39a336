using System.Globalization;
using System.Reflection;
using Engine;
using Showcase;
using Varnel.Ostrel;

Assembly.Load("Client");  // the items' templates name its classes
Q7Button.SetDisableMaterial(new("UI/Disabled"), new("UI/DisabledIcon"));

if (args is ["--drive", var script, ..])
{
    using var phone = Headless.Start();
    var driver = new Driver(phone, Console.Out);
    driver["scroll"] = to => Scroll(to.Split(','));
    Scenes.LoadAsync("Showcase").Forget();
    Opening.FurnishAsync().Forget();
    return driver.Run(File.ReadLines(script)) ? 0 : 1;
}

Loop.Post(() => Opening.FurnishAsync().Forget());
Device.Run("Showcase", "Showcase");
return 0;

// Puts a point of the last list's content at the top left.
static void Scroll(string[] to) =>
    Scenes.Roots.SelectMany(root => root.Below<ScrollView>()).Last().Content.Shift = new(-float.Parse(to[0], CultureInfo.InvariantCulture), float.Parse(to[1], CultureInfo.InvariantCulture));
