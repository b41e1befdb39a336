namespace Varnel.Ostrel.Server.Player;

using System.Security.Cryptography;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>
/// One attempt to sign in with a password. Wrong ones slow down the next for the same account, but never its own device: that one signs
/// in without a password, and its guesses count apart.
/// </summary>
sealed class PasswordLogin(World world, SignInRequest request)
{
    string target = "";
    long wait;
    byte[] hash = [];

    /// <summary>Hashes the password while other calls go on.</summary>
    public void Try()
    {
        var salt = world.Act(0, call =>
        {
            if (Find(call) is not { } account) return null;

            target = $"{account.Owner} {account.DeviceId != "" && account.DeviceId == request.DeviceId}";
            wait = world.Guesses.Begin(call, target);
            return wait > 0 ? null : account.Salt;
        });
        if (salt is not null) hash = AccountState.HashOf(request.Password, salt);
    }

    public AccountState Enter(Call call)
    {
        if (wait > 0)
        {
            var seconds = (wait + Time.Second - 1) / Time.Second;
            throw new Refusal($"パスワードの間違いが続いています。\n{seconds}秒後にもう一度お試しください。", "AccountLoginTooOften");
        }
        if (Find(call) is not { } account || !CryptographicOperations.FixedTimeEquals(account.PasswordHash, hash))
            throw new Refusal("IDまたはパスワードが違います。", "AccountInvalidLoginIDorPassword");

        world.Guesses.Forget(target);
        return account;
    }

    AccountState? Find(Call call) => request.LoginId == ""
        ? null
        : call.All<AccountState>().FirstOrDefault(account => account.LoginId == request.LoginId && !account.Withdrawn);
}
