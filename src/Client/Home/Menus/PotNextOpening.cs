namespace Varnel.Ostrel.Home;

/// <summary>Tells a beginner what the next level opens.</summary>
public sealed class PotNextOpening : Component
{
    [FromTemplate] Label title = null!, features = null!;

    [FromTemplate] public Q7Button Button { get; private set; } = null!;

    public void Setup(int level, string features)
    {
        title.Text = $"つぎのおたのしみはLv{level}！";
        this.features.Text = $"{features}がひらきます";
    }
}
