/*
 * Names the nodes that guides light, lock or point at, each as a template and a path below its
 * root. A guide passes the open screen or row to GuidePath.In, which searches that copy and throws
 * InvalidOperationException if the path leads to no Box. The template's name serves only the error
 * text there, so In doesn't notice a copy of another template. When a node is renamed or moved in
 * a template, its path here has to follow.
 */
namespace Varnel.Ostrel.Tutorial;

/// <summary>What the guides point at or lock in other features' templates. A test walks every path.</summary>
public static class GuidePaths
{
    /// <summary>
    /// Prefixes of nested nodes. BadgeDetailSearch becomes
    /// "common_bg_bottomdialog/fruit/search_harvestable_trees", which lies below BadgeDetailFruit,
    /// so a lock on the panel covers the button as well.
    /// </summary>
    const string Fruit = "common_bg_bottomdialog/fruit", Invite = "Scroll View/Viewport/contents/Invite";

    /// <summary>
    /// Nesting matters for locks: SharingNext, SharingFruits, SharingAnonymous and SharingSend all
    /// lie below SharingFooter, and the invite nodes except InviteClose lie below InviteContents,
    /// so locking the outer node stops taps on the inner ones. BookCellBadge and InviterDeadline
    /// start from a single cell or row, not from the screen around it, so In needs that component.
    /// </summary>
    public static readonly GuidePath
        QuestDailyTab = new("UI/Quest/QuestList", "footer_bg/tab_footer/daily_tab"),
        QuestMissionTab = new("UI/Quest/QuestList", "footer_bg/tab_footer/mission_tab"),
        QuestSpecialTab = new("UI/Quest/QuestList", "footer_bg/tab_footer/special_tab"),
        QuestClose = new("UI/Quest/QuestList", "footer_bg/common_bg_footer/common_btn_negative_80"),

        BookTitle = new("UI/Collection/FruitCollection", "title_bar"),
        BookCellBadge = new("UI/Collection/cell", "collection_icon_badge_off"),
        BadgeDetailFruit = new("UI/Collection/FruitBadgeDetail", Fruit),
        BadgeDetailSearch = new("UI/Collection/FruitBadgeDetail", $"{Fruit}/search_harvestable_trees"),
        BadgeDetailBack = new("UI/Collection/FruitBadgeDetail", "title_bar/closeButton"),
        BadgeDetailCreate = new("UI/Collection/FruitBadgeDetail", "footer/common_btn_positive_80"),
        BadgeConfirmClose = new("UI/Collection/FruitBadgeCreateConfirm", "footer/close_button"),
        BadgeConfirmCreate = new("UI/Collection/FruitBadgeCreateConfirm", "footer/common_btn_positive_80"),

        SharingFooter = new("UI/SharingFruit/SharingLayer", "footer"),
        SharingNext = new("UI/SharingFruit/SharingLayer", "footer/nextButton"),
        SharingFruits = new("UI/SharingFruit/SharingLayer", "footer/choice/panel/fruitList"),
        SharingAnonymous = new("UI/SharingFruit/SharingLayer", "footer/choice/panel/anonymous"),
        SharingSend = new("UI/SharingFruit/SharingLayer", "footer/choice/sharingButton"),

        StoriesClose = new("UI/Memories/Story/MemoriesPhotoStories", "title_bar/closeButton"),
        StoriesUpload = new("UI/Memories/Story/MemoriesPhotoStories", "common_bg_footer/upload"),
        CommentClose = new("UI/Memories/PhotoAttributetInput", "title_bar/closeButton"),
        CommentField = new("UI/Memories/PhotoAttributetInput", "Scroll View/Viewport/Content/input_comment"),
        MemoriesMenuStories = new("UI/Pot/SubMenu/PotMainMemoriesMenu", "row/stories"),
        MemoriesMenuAlbum = new("UI/Pot/SubMenu/PotMainMemoriesMenu", "row/album"),
        MemoriesMenuMyPelorin = new("UI/Pot/SubMenu/PotMainMemoriesMenu", "row/myPelorin"),

        InviteContents = new("UI/UserInvite/UserInvite", "Scroll View"),
        InviteMycode = new("UI/UserInvite/UserInvite", $"{Invite}/mycode"),
        InviteHowTo = new("UI/UserInvite/UserInvite", $"{Invite}/mycode/howto_button"),
        InviteTiers = new("UI/UserInvite/UserInvite", $"{Invite}/contents_list"),
        InviteClose = new("UI/UserInvite/UserInvite", "footer/close_btn"),

        InviterList = new("UI/Friend/FriendListLayer", "body/lists/FriendScrollList"),
        InviterListClose = new("UI/Friend/FriendListLayer", "title_bar/closeButton"),
        InviterDeadline = new("UI/Friend/rows/inviter", "header/headerText");
}
