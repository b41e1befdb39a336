namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Room;

/// <summary>Joins the own room and the hub, which don't know each other. Tips and photos reach the room through it.</summary>
public sealed class PotOperator(
    CellMap cellMap, PotController avorinController, PotLayouter potLayouter, TreeObject? treeObject, bool interrupt,
    Func<Task> stopAnimationAsync)
{
    // From the hub to the room.
    public event Action<bool>? OnStartAction;
    public event Action<bool>? OnHideUi;
    public event Action? OnPeepHeader;
    public event Action<bool>? OnMoveFrontHeader;
    public event Action<SharingFruitMode>? OnSharingFruit;

    // From the room to the hub.
    public event Action<string>? OnOpenProfile;
    public event Action<FriendListType>? OnOpenFriend;
    public event Action<ClientItemMst>? OnOpenWaterNote;
    public event Action<ClientItemMst, ClientItemMst>? OnOpenHarvestNote;
    public event Action<bool, UserItemData?>? OnTreeAction;
    public event Action<TutorialFlag>? OnStartTutorial;
    public event Action<Vector2>? OnScreenTapEvent;

    public CellMap CellMap => cellMap;
    public PotController AvorinController => avorinController;
    public PotLayouter PotLayouter => potLayouter;
    public TreeObject? TreeObject => treeObject;

    /// <summary>Something has the right of way at this arrival, so the hub shows none of its greetings.</summary>
    public bool Interrupt => interrupt;

    /// <summary>The tip in progress, or <see cref="TutorialFlag.Unknwn"/>.</summary>
    public TutorialFlag CurrentTutorial { get; set; }

    /// <summary>During a tip the room ignores all touches.</summary>
    public bool TapBlock => CurrentTutorial != TutorialFlag.Unknwn;

    public bool IsHideUi { get; set; }

    public ReadOnlyReactiveProperty<OrderReason> PelorinOpeable => avorinController.Operable;

    public Task StopAnimationAsync() => stopAnimationAsync();

    public void StartAction(bool runTutorial) => OnStartAction?.Invoke(runTutorial);

    public void HideUi(bool hide)
    {
        IsHideUi = hide;
        OnHideUi?.Invoke(hide);
    }

    public void PeepHeader() => OnPeepHeader?.Invoke();
    public void MoveFrontHeader(bool menuMode) => OnMoveFrontHeader?.Invoke(menuMode);
    public void SharingFruit(SharingFruitMode mode) => OnSharingFruit?.Invoke(mode);

    public void OpenProfile(string mycode) => OnOpenProfile?.Invoke(mycode);
    public void OpenFriend(FriendListType type) => OnOpenFriend?.Invoke(type);
    public void OpenWaterNote(ClientItemMst tree) => OnOpenWaterNote?.Invoke(tree);
    public void OpenHarvestNote(ClientItemMst tree, ClientItemMst fruit) => OnOpenHarvestNote?.Invoke(tree, fruit);
    public void SetTreeReward(bool levelup, UserItemData? fruit) => OnTreeAction?.Invoke(levelup, fruit);
    public void StartTutorial(TutorialFlag flag) => OnStartTutorial?.Invoke(flag);
    public void OnScreenTapped(Vector2 point) => OnScreenTapEvent?.Invoke(point);
}
