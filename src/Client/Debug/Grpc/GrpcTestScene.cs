namespace Varnel.Ostrel.Develop;

/// <summary>A bench for trying calls by hand: a log of responses, buttons to hang calls on, and some panels.</summary>
public sealed class GrpcTestScene : AbstractScene
{
    [FromTemplate] BillingPanel billingPanel = null!;

    protected override void Open() => billingPanel.AccountMid = UserModel.Account.Mid;
}
