/*
 * Turns a text table into a set of names for gRPC calls that are allowed to answer Unimplemented.
 * An entry has one of two shapes: a bare service name, which covers the whole service, or
 * "service/call". Whoever looks a call up must therefore try both shapes. The set is filled once,
 * when the class is first used.
 */
namespace Varnel.Ostrel.Server.Tests;

/// <summary>The calls that may answer Unimplemented. A line is a whole service, or a service and some of its calls.</summary>
static class CallLists
{
    /// <summary>No code of the client makes them.</summary>
    public static readonly HashSet<string> Unused = Read("""
        account.Account SignOut
        apptracking.AppTracking
        bidirectionalstream.BidirectionalStreamTest
        care.Care CanSubscriptionRecoveryEnergy
        clientstream.ClientStreamTest
        develop.Develop
        event_flea_market.EventFleaMarket ChangeSetting
        fruits.Fruits GetHarvestableUserList
        gacha.Gacha TutorialThemeList TutorialThemeDetail TutorialTurnVozi
        giftbox.Giftbox HistoryV2 PresentHistory
        helloworld.Greeter
        loginbonus.Loginbonus CheckSimple GetCommonMasterLogboInfo ProcessingUserLogboInfo
        master.EventSkinMaster
        master.ItemMaster
        master.MasterBundle GetMasterFirst GetMasterSecond
        master.MemoriesMaster
        master.PersonalityMaster
        master.QuestMaster
        master.SettingMaster
        master.StoryMaster
        master.TipsMaster
        master.TreeMaster
        notice.Notice GetListAndQuestProgress
        pot.PotCoordination CoordinationList RefreshCoordinationList
        profile.Profile EditV2
        pushnotification.PushNotification
        q7system.Q7System
        serverstream.ServerStreamTest
        simplebbs.SimpleBBS
        store.Store GetZoridoStoreList
        test.ErrorTest
        tree.Tree WaterV2 HarvestV2
        tutorial.Tutorial GetTutorialFashionPreset UpdateTutorialFlag
        wishlist.LockItemList List
        wishlist.WishList List
        """);

    /// <summary>
    /// A line of one word is kept as it is; a longer one gives an entry for each word after the
    /// first. So "giftbox.Giftbox HistoryV2 PresentHistory" becomes "giftbox.Giftbox/HistoryV2" and
    /// "giftbox.Giftbox/PresentHistory". Words must be parted by exactly one space, as only whole
    /// lines are trimmed.
    /// </summary>
    static HashSet<string> Read(string lines) =>
    [
        .. lines.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Select(line => line.Split(' '))
            .SelectMany(words => words.Length == 1 ? words : words[1..].Select(call => $"{words[0]}/{call}")),
    ];
}
