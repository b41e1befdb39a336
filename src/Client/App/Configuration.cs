namespace Varnel.Ostrel;

using Varnel.Ostrel.Room;

/// <summary>The environment that the program runs in.</summary>
public sealed class Configuration : Thing
{
    [FromTemplate] int fps = 60;
    [FromTemplate] SceneType defaultSceneType = SceneType.Unknown;
    [FromTemplate] string buildNo = "";
    [FromTemplate] string buildKey = "";
    [FromTemplate] string buildBranch = "";
    [FromTemplate] ExternalServerDefine serverParams = null!;
    [FromTemplate] ExternalWebUrlDefine externalUrlDefine = null!;
    [FromTemplate] IncludeAssets includeAssets = null!;
    [FromTemplate] CellSettings cellSettings = null!;

    public int Fps => fps;
    public SceneType DefaultSceneType { get => defaultSceneType; set => defaultSceneType = value; }

    /// <summary>The server knows nobody yet, so the title offers a new account at once where an old one is stored.</summary>
    public bool IsServerNew { get; set; }

    public string BuildNo => buildNo;
    public string BuildKey => buildKey;
    public string BuildBranch => buildBranch;
    public ExternalServerDefine ServerDefine => serverParams;
    public ExternalWebUrlDefine ExternalUrl => externalUrlDefine;
    public IncludeAssets IncludeAssets => includeAssets;
    public CellSettings CellSettings => cellSettings;
}
