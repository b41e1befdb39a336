namespace Varnel.Ostrel.Events;

/// <summary>Where the button of a quest's hint leads.</summary>
public enum QuestHintButtonType
{
    None, RandomVisit, FriendVisit, ReturnVisit, FruitCollection, Present, Shop, Gacha,
    PeloraNote, PeloraNoteWithSearchText, Dressup, PotLayout, Reproduct,
}
