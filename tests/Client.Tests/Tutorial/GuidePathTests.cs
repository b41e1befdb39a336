namespace Client.Tests.Tutorial;

using Client.Tests.Framework;
using Client.Tests.Shell;
using Engine;
using Varnel.Ostrel.Tutorial;

public sealed class GuidePathTests
{
    [Fact]
    public void Every_path_that_a_guide_looks_up_is_in_its_template()
    {
        using var screens = new Screens();
        (string Template, string Path)[] paths =
        [
            ("UI/Pot/PotMainFooter", FirstMyPotProcess.DressupTabPath),
            ("UI/Pot/PotMainFooter", FirstMyPotProcess.VisitTabPath),
            ("UI/Pot/Visit/PotVisitHeader", VisitProcessSecond.ButtonPath),
            ("UI/Pot/Visit/PotVisitHeader", VisitProcessPeloraNote.ButtonPath),
            ("UI/Pot/Visit/PotVisitHeader", VisitProcessAlbum.ButtonPath),
        ];

        Assert.All(paths, path => Assert.IsType<Box>(screens.Phone.Result(Bundle.Builtin.LoadAsync<Node>(path.Template))!.Find(path.Path)));
    }
}
