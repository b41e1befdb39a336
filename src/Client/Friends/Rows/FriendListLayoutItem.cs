namespace Varnel.Ostrel.Friends;

/// <summary>A row of a list of players. It is bound to one element after another, so each binding sets all that it shows.</summary>
public abstract class FriendListLayoutItem : Component, IListItem
{
    [FromTemplate] Q7Button profileButton = null!;
    [FromTemplate] Q7RawImage thumbnail1 = null!;
    [FromTemplate] Q7RawImage thumbnail2 = null!;
    [FromTemplate] Q7Image badgeThumb = null!;
    [FromTemplate] FriendTagItem friendTag = null!;
    [FromTemplate] Label nickname = null!;
    [FromTemplate] FriendMedal? friendIcon;
    [FromTemplate] LoginStatus? loginStatus;
    [FromTemplate] Label? welcomeMessage;
    [FromTemplate] Label? treeName;

    /// <summary>Shown in place of the player, in lists that have header rows.</summary>
    [FromTemplate] Box? header;
    [FromTemplate] Label? headerText;

    Func<int, LayoutData?> getElement = null!;
    Action<int, FriendActionType> buttonAction = null!;
    int currentIndex;

    protected FriendListType ListType { get; private set; }

    /// <summary>Subscriptions that end with the binding.</summary>
    protected CompositeDisposable Binding { get; } = [];

    /// <summary>The row's own buttons, and what each asks for.</summary>
    protected abstract IEnumerable<(Q7Button Button, FriendActionType Action)> Buttons { get; }

    public void Initialize(Func<int, LayoutData?> getElement, Action<int, FriendActionType> buttonAction, FriendListType listType)
    {
        this.getElement = getElement;
        this.buttonAction = buttonAction;
        ListType = listType;
        foreach (var (button, action) in Buttons.Append((profileButton, FriendActionType.Profile)))
            button.Clicked.Subscribe(_ => RunAction(action)).AddTo(this);
        Binding.AddTo(this);
    }

    public LayoutData? GetData() => getElement(currentIndex);

    public bool UpdateData(int index)
    {
        currentIndex = index;
        if (GetData() is not { } data) return false;
        Binding.Clear();
        var isHeader = data.Type == LayoutType.Header;
        profileButton.Node.Active = !isHeader;
        header?.Active = isHeader;
        Box.Grow = Box.Grow with { Y = (isHeader ? header! : profileButton.Box).Rect.Height };
        if (isHeader) HeaderOf(data).SubscribeToText(headerText!).AddTo(Binding);
        else ShowUser(data);
        return true;
    }

    /// <summary>"今日", "昨日", or the date.</summary>
    public static string DateFormatVisitorHeader(long time)
    {
        var day = TimeExtention.Local(time).Date;
        return (TimeUtility.CurrentUtc.ToLocal().Date - day).Days switch
        {
            0 => "今日",
            1 => "昨日",
            _ => $"{day.Month}月{day.Day}日 ({day.Weekday()})",
        };
    }

    /// <summary>Shows what is particular to the kind of row.</summary>
    protected virtual void Show(LayoutData data) { }

    protected virtual Observable<string> HeaderOf(LayoutData data) => Observable.Return(data.Header);

    protected virtual void RunAction(FriendActionType type) => buttonAction(currentIndex, type);

    void ShowUser(LayoutData data)
    {
        var player = data.User;
        nickname.Text = player.Nickname;
        ShowLine(welcomeMessage, player.Message);
        ShowLine(treeName, data.CurrentTreeName);
        badgeThumb.ShowBadge(player.BadgeId);
        thumbnail1.SetTextureAsync(player.ThumbUrl1, setNativeSize: false);
        thumbnail2.SetTextureAsync(player.ThumbUrl2, setNativeSize: false);
        friendIcon?.Follow(player.MyCode);
        friendTag.Follow(player.MyCode);
        loginStatus?.Show(player.LastLoginTime);
        Show(data);
    }

    /// <summary>The label's parent is its line, which goes when there is nothing to say.</summary>
    static void ShowLine(Label? label, string? text)
    {
        label?.Text = text ?? "";
        label?.Node.Parent!.Active = !string.IsNullOrEmpty(text);
    }
}
