namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Proto;
using Direction = Varnel.Ostrel.Avatar.AvorinDef.Direction;

/// <summary>Where avatars start in a room, and what the header says of their needs.</summary>
public static class PotDefine
{
    public static readonly Direction[] MyPotDirection = [Direction.RIGHT_DOWN, Direction.LEFT_DOWN];

    /// <summary>In front of the tree, where they also gather to water it.</summary>
    public static readonly Vector2Int[] MyPotPosition = [new(18, 21), new(21, 18)];

    /// <summary>The visitors first, then their hosts.</summary>
    public static readonly Vector2Int[] VisitPotPositions = [new(18, 21), new(14, 21), new(21, 18), new(21, 14)];

    public static readonly Direction[] VisitPotDirection =
        [Direction.RIGHT_DOWN, Direction.RIGHT_DOWN, Direction.LEFT_DOWN, Direction.LEFT_DOWN];

    /// <summary>Where visitors arrive.</summary>
    public static readonly Vector2Int[] VisitPotMyStartPosition = [new(15, 23), new(12, 23)];

    public static readonly Vector2Int PetStartCell = new(14, 11);

    public static string[] GetCareMessages(CareType careStatus) => careStatus switch
    {
        CareType.CareToilet => ["トイレに行きたいみたい", "なんだか落ち着かないみたい", "なんだかもじもじしてる…"],
        CareType.CareBath => ["綿ぼこりだらけになっちゃった", "きれいにしてほしいみたい", "さっぱりしたいみたい"],
        CareType.CareSleep => ["なんだか眠たそう…", "眠くてうとうとしてる…", "寝かせて欲しいみたい"],
        CareType.CareFureai => ["あなたと一緒に遊びたいみたい", "あなたにかまって欲しいみたい"],
        _ => ["まだお世話できません"],
    };

    public static string GetCareMessage(CareType careStatus) => GetRandomMessage(GetCareMessages(careStatus));

    public static string GetCareRefuseMessage() => GetRandomMessage(["今は気分じゃないみたい", "もう少しあとがいいみたい"]);

    public static string GetRandomMessage(string[] list) => list[Dice.Next(0, list.Length)];
}
