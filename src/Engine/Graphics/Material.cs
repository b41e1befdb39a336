namespace Engine;

public sealed partial class Material(string shader) : Thing
{
    public string Shader { get; } = shader;
}
