namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto.ActiveMenu;

/// <summary>Holds the banners, and fetches them again in each new hour.</summary>
public sealed class ActiveMenuLoader(INetworkHandler network)
{
    public const string InviteScheme = "jump/Pot/invite";

    /// <summary>-1 once the banners are out of date.</summary>
    int loadHour;

    public IReadOnlyList<ActiveMenuList> MenuList { get; private set; } = [];

    public bool IsDirty => MenuList.Count == 0 || loadHour != TimeUtility.CurrentUtc.Hour;

    public bool CanOpenInvite => MenuList.Any(banner => banner.ButtonSchemeParam == InviteScheme);

    /// <summary>A failure keeps the banners that there are.</summary>
    public async Task LoadAsync()
    {
        if (!IsDirty) return;

        var request = new ClientVersionRequest { ClientVersion = Device.Version };
        if (await network.TryCallAsync(to => new ActiveMenu.ActiveMenuClient(to).ListAsync(request)) is not { } reply) return;

        MenuList = reply.ActiveMenuList;
        loadHour = TimeUtility.CurrentUtc.Hour;
    }

    /// <summary>The next load replaces the banners, which stay until then.</summary>
    public void MarkOutdated() => loadHour = -1;

    /// <summary>The invitations' banners for the tip that points at them, so they must not have ended.</summary>
    public List<ActiveMenuList> GetInvitations()
    {
        var soon = TimeUtility.GetCurrentUnixTimestampMillis() + 1000;
        return
        [
            .. MenuList.Where(banner => banner.ButtonSchemeParam == InviteScheme)
                .Select(banner => new ActiveMenuList(banner) { EndDate = Math.Max(banner.EndDate, soon) }),
        ];
    }
}
