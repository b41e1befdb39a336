namespace Varnel.Ostrel.Server.Player;

using System.Security.Cryptography;
using Varnel.Ostrel.Server.World;

/// <summary>Finds players and makes new ones.</summary>
public static class Players
{
    const string CodeLetters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";
    const int CodeLength = 8;

    public static AccountState Create(Call call)
    {
        var account = call.Edit<AccountState>(call.NewPlayer());
        account.Uid = RandomNumberGenerator.GetHexString(32, lowercase: true);
        account.Mycode = NewCode(call);
        account.CreatedAt = call.Now;
        return account;
    }

    static string NewCode(Call call)
    {
        while (true)
        {
            var code = new string(call.Random.GetItems<char>(CodeLetters, CodeLength));
            if (call.All<AccountState>().All(account => account.Mycode != code)) return code;
        }
    }
}
