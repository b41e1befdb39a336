namespace Varnel.Ostrel.Server.Tutorial;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;
using static Varnel.Ostrel.Proto.TutorialFlag;

/// <summary>Which guides a player has seen, and which of the later ones may begin.</summary>
public sealed class TutorialState : Document
{
    /// <summary>The flags of the guide that every new player is led through.</summary>
    static readonly TutorialFlag[] first =
        [.. Enum.GetValues<TutorialFlag>().Where(flag => flag >= TutorialFlag.FirstTutorialFashionPreset)];

    /// <summary>The guides that interrupt the player in a room, unasked.</summary>
    static readonly TutorialFlag[] unasked =
    [
        FirstQuest, EditProfile, CreatableFruitBadge, OpenZoridoShop, FureaiItem, SharingFruit, InviteOpen, InviteReceive, OpenStoreReview,
        ReleaseMemoriesPhoto, OpenMemoriesAlbum, VisitPotPeloraNote, VisitPotAlbum, .. TipReleases.Tips,
    ];

    public HashSet<TutorialFlag> Done { get; set; } = [];
    public HashSet<TutorialFlag> MayStart { get; set; } = [];

    /// <summary>When a guide was last added to <see cref="MayStart"/>. It lies ahead if the clock was set back since.</summary>
    public long LastTip { get; set; }

    /// <summary>For players who need no leading: no guide comes unless they open its feature.</summary>
    public void SkipFirst() => Done.UnionWith([.. first, .. unasked]);
}
