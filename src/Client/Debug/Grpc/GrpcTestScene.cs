namespace Varnel.Ostrel.Develop;

/// <summary>A bench for trying calls by hand: a log of responses, buttons to hang calls on, and panels for items, gacha and billing.</summary>
public sealed class GrpcTestScene : AbstractScene
{
    [FromTemplate] BillingPanel billingPanel = null!;

    protected override void Open() => billingPanel.AccountMid = UserModel.Account.Mid;
}
