/*
 * Carries an account from sign-up to withdrawal. Signing up yields a Uid, which signing in
 * exchanges for an access token, backed by a session in world.Sessions, and a refresh token, of
 * which AccountState keeps only the hash. Refreshing opens another session without a new sign-in.
 * LinkAccount stores a login ID and password, with which a request without a Uid can sign in
 * through PasswordLogin. The NoAuth calls run through RunOpen; the others act on the signed-in
 * player, call.Me.
 */
namespace Varnel.Ostrel.Server.Player;

using System.Text;
using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>Signing up and in, tokens, and the login for another device.</summary>
public sealed class AccountService(World world) : Account.AccountBase
{
    const int ShortestLogin = 6;

    public override Task<SignUpReply> NoAuthSignUp(SignUpRequest request, ServerCallContext context) => world.RunOpen(context, request, call =>
    {
        // Its name is known to this user's own programs alone.
        if (call.Options.Device.Value is { } device && (device == "" || request.DeviceId != device))
            throw new Refusal("このゲームの外からは登録できません。");

        NewAccounts.Tidy(call);
        // A repeated request from the same device gets the same account as long as nobody has
        // signed in to it. After the first sign-in Find passes it over, and the device gets a new
        // one.
        var account = NewAccounts.Find(call, request.DeviceId) ?? Players.Create(call);
        // Without any it wouldn't count as a player's.
        call.Edit(account).DeviceId = request.DeviceId == "" ? call.NewId() : request.DeviceId;
        return new SignUpReply
        {
            Uid = account.Uid,
            Mid = (ulong)account.Owner,
            Mycode = account.Mycode,
            EncMycode = Encode(account.Mycode),
        };
    });

    public override Task<SignInReply> NoAuthSignIn(SignInRequest request, ServerCallContext context)
    {
        // An empty Uid means a login by ID and password. Try has to run before the body, because
        // Enter only judges the waiting time and the hash that Try left behind.
        var login = request.Uid == "" ? new PasswordLogin(world, request) : null;
        return world.RunOpen(context, request, before: () => login?.Try(), body: call =>
        {
            var account = call.Edit(login is null ? FindByUid(call, request.Uid) : login.Enter(call));
            // A time other than zero takes the account off the list of unentered ones. It has to
            // be set before the Tidy below, which could otherwise delete the account that is just
            // signing in.
            account.SignedInAt = call.Now;
            Settlement.Begin(call);
            // The end counts from this sign-in. NewRefreshToken overwrites the stored hash, so an
            // earlier refresh token of the account stops working.
            var refreshUntil = call.Now + call.Rules.Of<SignInRules>().RefreshDays * Time.Day;
            // OpenSession sets until, so AccessToken must stay ahead of AccessTokenExpireAt in
            // this initializer.
            var reply = new SignInReply
            {
                AccessToken = OpenSession(call, account, out var until),
                AccessTokenExpireAt = until,
                RefreshToken = account.NewRefreshToken(refreshUntil),
                RefreshTokenExpireAt = refreshUntil,
                Uid = account.Uid,
                Mid = (ulong)account.Owner,
                Mycode = account.Mycode,
                EncMycode = Encode(account.Mycode),
            };
            NewAccounts.Tidy(call);
            PlatformStore.Tidy(call);
            return reply;
        });
    }

    public override Task<RefreshAccessTokenReply> NoAuthRefreshAccessToken(RefreshTokenRequest request, ServerCallContext context) =>
        world.RunOpen(context, request, call =>
        {
            // Only hashes are stored, so the token is hashed before the search. An account that
            // never signed in has an empty hash, which can't equal one of 32 bytes. The refresh
            // token itself is not renewed here: once RefreshUntil is reached, the client has to
            // sign in again.
            var hash = AccountState.HashOfToken(request.RefreshToken);
            var account = call.All<AccountState>().FirstOrDefault(account => account.RefreshHash.SequenceEqual(hash));
            if (account is null || account.Withdrawn || call.Now >= account.RefreshUntil) throw new SignedOut();
            return new RefreshAccessTokenReply { AccessToken = OpenSession(call, account, out var until), AccessTokenExpireAt = until };
        });

    public override Task<WakeupReply> Wakeup(WakeupRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        var client = call.Rules.Of<ClientRules>();
        var account = call.Get<AccountState>(call.Me);
        // Amount and creation time go out as Base64 of their decimal text, so a total of 1200
        // becomes "MTIwMA==".
        return new WakeupReply
        {
            ServerTime = call.Now,
            MinimumVersion = client.MinimumVersion,
            CurrentVersion = client.CurrentVersion,
            ReviewVersion = client.ReviewVersion,
            EnableErrorReport = true,
            HelpdeskInfo = new HelpdeskInfo
            {
                EncTotalChargeAmount = Encode(Charge.Credited(call).Sum(charge => charge.Price).ToString()),
                Level = call.LevelOf(call.Get<Growth>(call.Me)).Level,
                EncCreateTime = Encode(account.CreatedAt.ToString()),
            },
        };
    });

    public override Task<LinkReply> LinkAccount(LinkRequest request, ServerCallContext context)
    {
        // Hashing is slow by design, so it is done before world.Run and not inside the call, where
        // others would wait for it.
        var salt = AccountState.NewSalt();
        var hash = AccountState.HashOf(request.Password, salt);
        return world.Run(context, call =>
        {
            if (request.LoginId.Length < ShortestLogin || request.Password.Length < ShortestLogin)
                throw new Refusal($"IDとパスワードは{ShortestLogin}文字以上で入力してください。");
            // Nobody could sign in with a longer one.
            World.CheckOpen(request.CalculateSize());
            // The player's own account is left out of the comparison, so they can change the
            // password and keep the ID.
            if (call.All<AccountState>().Any(other => other.LoginId == request.LoginId && other.Owner != call.Me))
                throw new Refusal("このIDは既に使われています。\n別のIDを入力してください。");

            // Salt and hash change together, since a hash can only be checked with the salt it was
            // made from.
            var account = call.Edit<AccountState>(call.Me);
            (account.LoginId, account.Salt, account.PasswordHash) = (request.LoginId, salt, hash);
            return new LinkReply { Uid = account.Uid };
        });
    }

    public override Task<LoginIdReply> GetAccount(Empty request, ServerCallContext context) =>
        world.Run(context, call => new LoginIdReply { LoginId = call.Get<AccountState>(call.Me).LoginId });

    public override Task<Empty> RegistPushToken(FcmTokenRequest request, ServerCallContext context) =>
        world.Do(context, call => world.Devices.Register(request.FcmToken, call.Me));

    public override Task<Empty> Withdraw(WithdrawRequest request, ServerCallContext context) => world.Do(context, call =>
    {
        var account = call.Edit<AccountState>(call.Me);
        // The record stays, and the flag makes the lookups by Uid, login ID, refresh token and
        // player code pass over or refuse it. Clearing LoginId lets somebody else take that ID.
        account.Withdrawn = true;
        account.LoginId = "";
        // Friends couldn't find the player any more to free the place, nor to end an exchange.
        foreach (var side in call.All<Friendship>(call.Me)) Friendships.Set(call, side.Other, FriendStatus.NoneFriend);
        // Nobody plans the days of one who has gone. Deadlines stay, since others wait for them.
        foreach (var habit in call.All<Appointment>(call.Me).Where(one => one.Entry.IsHabit)) call.Delete(habit);
        // The flag stops new sign-ins and refreshes but not the sessions that are already open, so
        // these are closed as well.
        world.Sessions.CloseAll(call.Me);
        world.Devices.Forget(call.Me);
    });

    /// <summary>
    /// The same moment goes to the session and, through until, to the reply, so client and server
    /// agree on the end. With AccessMinutes at 60 it lies one hour after call.Now.
    /// </summary>
    string OpenSession(Call call, AccountState account, out long until) =>
        world.Sessions.Open(account.Owner, call.Now, until = call.Now + call.Rules.Of<SignInRules>().AccessMinutes * Time.Minute);

    static AccountState FindByUid(Call call, string uid) =>
        call.All<AccountState>().FirstOrDefault(account => account.Uid == uid && !account.Withdrawn)
        ?? throw new Refusal("このアカウントではログインできません。", "AccountNotAbleToLogin");

    /// <summary>The client hands these texts only on, to our own pages.</summary>
    static string Encode(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));
}
