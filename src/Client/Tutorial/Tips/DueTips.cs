namespace Varnel.Ostrel.Tutorial;

/// <summary>What tips look at to know whether they are due.</summary>
sealed record DueTips(IUserModel User, bool CanOpenInvite, Func<bool> FindFruitForBadge)
{
    public IUserTutorialModel Tutorial => User.Tutorial;
}
