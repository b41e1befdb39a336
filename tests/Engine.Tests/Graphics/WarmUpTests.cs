/*
 * Checks that warming up leaves nothing to compile: the number of methods compiled on this thread
 * must be the same before and after Child first runs.
 */
namespace Engine.Tests.Graphics;

using System.Runtime;
using Engine.Tests.Graphics.Cold;

public class WarmUpTests
{
    [Fact]
    public void Warmed_up_code_needs_no_compiling_when_it_first_runs()
    {
        using var phone = Headless.Start();
        phone.Paints = true;
        var warming = WarmUp.AllCodeAsync(typeof(Child));
        Assert.True(phone.Until(() => warming.IsCompletedSuccessfully));

        var compiled = JitInfo.GetCompiledMethodCount(currentThread: true);
        new Child().Run();

        Assert.Equal(compiled, JitInfo.GetCompiledMethodCount(currentThread: true));
    }
}
