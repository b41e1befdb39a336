using System.Reflection;
using Engine;

Assembly.Load("Client");  // the items' templates name its classes

if (args is ["--drive", var script, ..])
{
    using var phone = Headless.Start();
    var driver = new Driver(phone, Console.Out);
    Scenes.LoadAsync("Showcase").Forget();
    return driver.Run(File.ReadLines(script)) ? 0 : 1;
}

Device.Run("Showcase", "Showcase");
return 0;
