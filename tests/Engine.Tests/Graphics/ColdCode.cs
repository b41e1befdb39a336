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

sealed class Child : Parent<int>
{
    public static T Same<T>(T value) => value;

    protected override int Make() => Same(new Pair(1, 2)).Left;
}
