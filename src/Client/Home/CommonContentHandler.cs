/*
 * Builds the handlers for one of three scene types and connects them by subscriptions. The public
 * constructors differ just in the scene, tree and profile they pass to the private one, which
 * creates the handlers and then calls Route. There, a request raised by one handler, or by
 * services such as the header and the item details, becomes a method call on another. The
 * subscriptions end with this object, whereas the random visit action given to the tutorial
 * service has to be taken back in OnDispose.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Memories;
using Varnel.Ostrel.Noteboard;
using Varnel.Ostrel.Presents;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Visit;

/// <summary>
/// The features that every screen of a hub scene can open. It passes their requests on to each other, so that none of them holds another.
/// Each is made in its turn, and joins with <c>AddTo(this)</c> like its routes.
/// </summary>
public sealed class CommonContentHandler : AbstractHandler
{
    /// <summary>For the own room.</summary>
    public CommonContentHandler(IAppHandlers handlers, AssetHandler asset, SoundHandler sound, TreeObject? tree)
        : this(SceneType.Pot, handlers, asset, sound, tree, profile: null) { }

    /// <summary>For a visit to this player.</summary>
    public CommonContentHandler(IAppHandlers handlers, AssetHandler asset, SoundHandler sound, ProfileData profile)
        : this(SceneType.PotVisit, handlers, asset, sound, tree: null, profile) { }

    /// <summary>For the shops.</summary>
    public CommonContentHandler(IAppHandlers handlers, AssetHandler asset, SoundHandler sound)
        : this(SceneType.Shop, handlers, asset, sound, tree: null, profile: null) { }

    /// <summary>
    /// The order of creation matters. Present takes Friend, which is read from UserRelation, so
    /// UserRelation has to exist by then; Inventory takes Present, and Note and Album take
    /// Inventory. Moving one of them up would pass on a null or throw.
    /// </summary>
    CommonContentHandler(
        SceneType scene, IAppHandlers handlers, AssetHandler asset, SoundHandler sound, TreeObject? tree, ProfileData? profile)
        : base(handlers)
    {
        // The check is passed as a function, so it runs when the handler asks for it and sees the
        // unsaved work of that moment.
        VoziShop = new VoziShopHandler(handlers, () => Service.Unsaved.MayLeaveAsync("試着する")).AddTo(this);
        Visit = new VisitHandler(handlers, () => Service.Unsaved.MayLeaveAsync("お出かけする")).AddTo(this);
        UserRelation = new UserRelationService(scene, handlers, sound, profile).AddTo(this);
        FruitCollection = new FruitCollectionHandler(handlers, asset).AddTo(this);
        Present = new PresentHandler(handlers, Friend).AddTo(this);
        Inventory = new InventoryHandler(handlers, Present).AddTo(this);
        Note = new PeloraNoteHandler(handlers, Inventory, tree).AddTo(this);
        Album = new AlbumHandler(handlers, Inventory, asset.RawImage).AddTo(this);
        // Has to come last, since it subscribes to streams of the handlers made above.
        Route();
    }

    public VoziShopHandler VoziShop { get; }
    public UserRelationService UserRelation { get; }
    /// <summary>
    /// Profile and Friend belong to UserRelation and are disposed with it or by it, not added here.
    /// </summary>
    public ProfileHandler Profile => UserRelation.Profile;
    public FriendHandler Friend => UserRelation.Friend;
    public PresentHandler Present { get; }
    public VisitHandler Visit { get; }
    public FruitCollectionHandler FruitCollection { get; }
    public InventoryHandler Inventory { get; }
    public PeloraNoteHandler Note { get; }
    public AlbumHandler Album { get; }

    /// <summary>Opens everybody's notes about an item.</summary>
    public void SearchNotes(string itemId) => Note.OpenMultiNoteLayer(PeloraNoteFilterType.All, searchItemId: itemId);

    /// <summary>
    /// The tutorial service holds a delegate to Visit, which AddTo does not cover; without this it
    /// could still start a visit through a handler that is gone.
    /// </summary>
    protected override void OnDispose() => Service.Tutorial.SetRandomVisitAction(null);

    async Task CloseWindowAsync()
    {
        // Quitting waits for the answer about unsaved work, and a refusal leaves the app running.
        if (await Service.Unsaved.MayLeaveAsync(UnsavedWork.Quit)) Device.Quit();
    }

    /// <summary>
    /// Serves the streams that carry nothing but a mycode, and so supplies a visit time of 0 and no
    /// visit type.
    /// </summary>
    void VisitPlayer(string mycode) => Visit.MycodeVisit(mycode, visitTime: 0, VisitType.None);

    void Route()
    {
        Device.CloseRequested.SubscribeFlow(CloseWindowAsync).AddTo(this);
        Service.Tutorial.SetRandomVisitAction(Visit.RandomVisit);
        UserRelation.RandomVisitObservable.Subscribe(_ => Visit.RandomVisit()).AddTo(this);
        UserRelation.VisitObservable.Subscribe(to => Visit.MycodeVisit(to.Mycode, to.VisitTime, to.Type)).AddTo(this);
        // Like the route above, but it also passes on the tree to visit.
        UserRelation.VisitTreeFriendObservable.Subscribe(to => Visit.MycodeVisit(to.Mycode, to.VisitTime, to.Type, to.TreeId)).AddTo(this);
        Observable.Merge(UserRelation.MycodeVisitObservable, Note.VisitSubject, Album.VisitiObservable).Subscribe(VisitPlayer).AddTo(this);
        UserRelation.VisitStoreObservable.Subscribe(to => Visit.VisitFleaMarketStore(to.Mycode, to.IsFriend)).AddTo(this);
        UserRelation.OpenAlbumObservable.Subscribe(Album.OpenForMycode).AddTo(this);
        // The end of a friendship concerns three handlers: Note and Album here, and Present
        // further down. A block reaches the same three, so a new handler that shows other players'
        // content may need both routes.
        UserRelation.PartingObservable.Subscribe(Note.UpdateOnParting).AddTo(this);
        UserRelation.PartingObservable.Subscribe(Album.UpdateOnParting).AddTo(this);
        UserRelation.BlockUserObservable.Subscribe(Note.UpdateOnBlock).AddTo(this);
        UserRelation.BlockUserObservable.Subscribe(Album.UpdateOnBlock).AddTo(this);
        Service.ItemDetail.SearchAlbumObservable.Subscribe(Album.OpenForSearch).AddTo(this);
        UserRelation.OpenPeloraNoteObservable.Subscribe(Note.OpenSingleNoteLayer).AddTo(this);
        Present.OpenNoteIntersectionObservable.Subscribe(Note.OpenIntersectionNote).AddTo(this);
        UserRelation.OpenPresentObservable.Subscribe(Present.OpenPresent).AddTo(this);
        UserRelation.BlockUserObservable.Subscribe(_ => Present.CloseOnBlock()).AddTo(this);
        UserRelation.PartingObservable.Subscribe(Present.UpdateOnParting).AddTo(this);
        // The three streams carry an item id, so one subscription can serve them.
        Observable.Merge(Friend.OpenNoteObservable, FruitCollection.OpenNoteObservable, Service.ItemDetail.SearchNoteObservable)
            .Subscribe(SearchNotes).AddTo(this);
        UserRelation.OpenFruitCollectionObservable.Subscribe(FruitCollection.OpenOther).AddTo(this);
        UserRelation.OpenWishObservable.Subscribe(Inventory.OpenWish).AddTo(this);
        Present.OpenProfileObservable.Subscribe(asked => Profile.Open(asked.Mycode, asked.HideFriendButton)).AddTo(this);
        Note.ProfileSubject.Merge(Album.OpenProfileObservable).Subscribe(mycode => Profile.Open(mycode)).AddTo(this);
        Service.Header.OpenVoziShopObservable.Subscribe(_ => VoziShop.Open()).AddTo(this);
        // A purchase can change what the player may send or has to pay, so both views are renewed
        // at once instead of when they are next opened.
        VoziShop.PurchasedObservable.Subscribe(_ =>
        {
            UserRelation.RenewYells();
            Present.RenewPrices();
        }).AddTo(this);
        // Discounts come and go with the day.
        TimeUtility.GetNewDayObservable().Subscribe(_ => Present.RenewPrices()).AddTo(this);
        // Opens the shop by way of the shortage question, unlike the header's button, which opens
        // it directly.
        Present.OpenVoziShopObservable.Subscribe(_ => VoziShop.OpenWithShortageVoziConfirm()).AddTo(this);
        // Present and FruitCollection call on each other. Neither gets the other in its
        // constructor, which would be a circle, so both directions are routed here.
        FruitCollection.OpenPresentObservable.Subscribe(preset => Present.OpenPresent(preset)).AddTo(this);
        // The request brings its own OnSelect callback, so the choice goes back to the asker
        // without another route.
        Present.OpenFruitCollectionObservable
            .Subscribe(asked => FruitCollection.OpenOtherSelectMode(asked.Friend, asked.Listed, asked.OnSelect)).AddTo(this);
        FruitCollection.OpenFriendListObservable.Subscribe(Friend.Open).AddTo(this);
    }
}
