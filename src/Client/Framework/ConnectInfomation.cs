/*
 * Holds three connection strings that stay empty until they are filled, with no logic.
 */
namespace Corvel;

public sealed class ConnectInfomation
{
    [FromTemplate] public string name = "";
    [FromTemplate] public string api = "";
    [FromTemplate] public string assetBundle = "";
}
