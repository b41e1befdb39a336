using Varnel.Ostrel.Proto.Content;

namespace ContentBuilder.Master.Kinds;

/// <summary>The pictures, pages and rewards of the game's social accounts.</summary>
sealed class SocialAccountsKind() : ContentKind<SocialAccounts>("invites/*/accounts.json");
