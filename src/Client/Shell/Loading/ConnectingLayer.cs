namespace Varnel.Ostrel;

/// <summary>The busy indicator, which also blocks input. It is reference-counted: it closes after the last release.</summary>
[Screen(SubLayerType.Connecting, LayerType.Curtain)]
public sealed class ConnectingLayer : AbstractSubLayer
{
    [FromTemplate] Node loading = null!;
    [FromTemplate] Node miniParent = null!;

    public int Stack { get; private set; }

    protected override Task OnOpen()
    {
        Stack = 0;
        return base.OnOpen();
    }

    protected override void OnBack(BackReason reason) { }

    /// <summary>Stays above the cover of a scene switch.</summary>
    protected override void OnChangeSiblingIndex(int index, bool hideText)
    {
        base.OnChangeSiblingIndex(index, hideText);
        if (index != 0) MoveFront();
    }

    public void Add() => Stack++;

    /// <summary>Makes room for a loading tip.</summary>
    public void SetMini()
    {
        loading.SetParent(miniParent);
        loading.Position = Vector3.Zero;
        loading.Scale = Vector3.One;
    }

    public void Remove() => RemoveAsync().Forget(Gone);

    public void Clear() => Close();

    async Task RemoveAsync()
    {
        Stack = Math.Max(0, Stack - 1);
        if (Stack > 0) return;

        await Wait.Frames(2, Gone);
        if (Stack < 1) Close();
    }
}
