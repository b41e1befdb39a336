using System.Runtime;
using Engine.Tests.Graphics.Cold;

namespace Engine.Tests.Graphics
{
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
}

// With what has no code of its own to compile.
namespace Engine.Tests.Graphics.Cold
{
    delegate void Callback();

    abstract class Parent<T>
    {
        public T? Run() => ((Func<T?>)(() => Make()))();

        protected abstract T Make();
    }

    readonly struct Pair(int left, int right)
    {
        public readonly int Left = left, Right = right;
    }

    sealed class Child : Parent<int>
    {
        public static T Same<T>(T value) => value;

        protected override int Make() => Same(new Pair(1, 2)).Left;
    }
}
