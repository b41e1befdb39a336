/*
 * Checks that the paths by which tutorial guides find their targets lead to a Box in the named
 * template, so that a renamed or moved node fails here and not in the middle of a guide.
 */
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
        // GetFields returns the public fields of GuidePaths, so a path added there is covered by
        // itself. Paths kept as constants in the processes have to be added by hand.
        GuidePath[] paths =
        [
            .. typeof(GuidePaths).GetFields().Select(field => (GuidePath)field.GetValue(null)!),
            new("UI/Pot/PotMainFooter", FirstMyPotProcess.DressupTabPath),
            new("UI/Pot/PotMainFooter", FirstMyPotProcess.VisitTabPath),
            new("UI/Pot/Visit/PotVisitHeader", VisitProcessSecond.ButtonPath),
            new("UI/Pot/Visit/PotVisitHeader", VisitProcessPeloraNote.ButtonPath),
            new("UI/Pot/Visit/PotVisitHeader", VisitProcessAlbum.ButtonPath),
        ];

        Assert.All(paths, path => Assert.IsType<Box>(screens.Phone.Result(Bundle.Builtin.LoadAsync<Node>(path.Template))!.Find(path.Path)));
    }
}
