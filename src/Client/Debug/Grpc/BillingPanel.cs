/*
 * Holds a balance label, a dropdown and the account number that GrpcTestScene sets on opening.
 */
namespace Varnel.Ostrel.Develop;

public sealed class BillingPanel : Component
{
    [FromTemplate] public Label MyBalance { get; set; } = null!;
    [FromTemplate] public Dropdown VoziDropdown { get; set; } = null!;

    public ulong AccountMid { get; set; }
}
