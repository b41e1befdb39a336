namespace Engine.Tests.Graphics.Cold;

// A namespace of its own: the warm-up compiles all code beside the sample, and nothing here has run before.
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

interface ICounted
{
    int Count();
}

sealed class Child : Parent<int>, ICounted
{
    public static T Same<T>(T value) => value;

    public int Count() => 1;

    protected override int Make() => Same(new Pair(((ICounted)this).Count(), 2)).Left;
}
