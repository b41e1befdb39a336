namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Presents;
using Varnel.Ostrel.Noteboard;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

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

    CommonContentHandler(
        SceneType scene, IAppHandlers handlers, AssetHandler asset, SoundHandler sound, TreeObject? tree, ProfileData? profile)
        : base(handlers)
    {
        VoziShop = new VoziShopHandler(handlers).AddTo(this);
        // TODO(Visit): Visit = new VisitHandler(handlers)
        UserRelation = new UserRelationService(scene, handlers, sound, profile).AddTo(this);
        // TODO(FruitCollection): FruitCollection = new FruitCollectionHandler(handlers, asset)
        Present = new PresentHandler(handlers, Friend).AddTo(this);
        Inventory = new InventoryHandler(handlers, Present).AddTo(this);
        Note = new PeloraNoteHandler(handlers, Inventory, tree).AddTo(this);
        // TODO(Memories): Album = new AlbumHandler(handlers, Inventory, asset.RawImage)
        Route();
    }

    public VoziShopHandler VoziShop { get; }
    public UserRelationService UserRelation { get; }
    public ProfileHandler Profile => UserRelation.Profile;
    public FriendHandler Friend => UserRelation.Friend;
    public PresentHandler Present { get; }
    public InventoryHandler Inventory { get; }
    public PeloraNoteHandler Note { get; }

    void Route()
    {
        // TODO(Visit): UserRelation's random, coded and tree visits, and the visits of Note and Album, go to Visit
        // TODO(Memories): UserRelation opens a player's album, and updates it on a block; the item detail searches it
        UserRelation.OpenPeloraNoteObservable.Subscribe(Note.OpenSingleNoteLayer).AddTo(this);
        Present.OpenNoteIntersectionObservable.Subscribe(Note.OpenIntersectionNote).AddTo(this);
        // TODO(Noteboard): FruitCollection searches all notes like Friend
        Observable.Merge(Friend.OpenNoteObservable, Service.ItemDetail.SearchNoteObservable)
            .Subscribe(itemId => Note.OpenMultiNoteLayer(PeloraNoteFilterType.All, searchItemId: itemId)).AddTo(this);
        // TODO(FruitCollection): UserRelation opens another player's fruit book
        // TODO(FruitCollection): it opens the gift form by Present.OpenPresent; Present.OpenFruitCollectionObservable opens its select mode
        UserRelation.OpenPresentObservable.Subscribe(Present.OpenPresent).AddTo(this);
        UserRelation.BlockUserObservable.Subscribe(_ => Present.CloseOnBlock()).AddTo(this);
        UserRelation.OpenWishObservable.Subscribe(Inventory.OpenWish).AddTo(this);
        Present.OpenProfileObservable.Subscribe(asked => Profile.Open(asked.Mycode, asked.HideFriendButton)).AddTo(this);
        Note.ProfileSubject.Subscribe(mycode => Profile.Open(mycode)).AddTo(this);
        // TODO(Memories): Album opens profiles
        // TODO(FruitCollection): FruitCollection opens the friends of a tree by Friend.Open(treeIds)
        Service.Header.OpenVoziShopObservable.Subscribe(_ => VoziShop.Open()).AddTo(this);
        Present.OpenVoziShopObservable.Subscribe(_ => VoziShop.OpenWithShortageVoziConfirm()).AddTo(this);
    }
}
