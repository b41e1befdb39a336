namespace Varnel.Ostrel.Server.World;

/// <summary>A player's money: Vozi, bought or given, and Zorido.</summary>
public sealed class Wallet : Document
{
    public const string VoziId = "0000-1-1-CH", ZoridoId = "0000-1-2-CK";

    public long PaidVozi { get; set; }
    public long FreeVozi { get; set; }
    public long Zorido { get; set; }

    public long Vozi => PaidVozi + FreeVozi;

    public static bool IsCurrency(string itemId) => itemId is VoziId or ZoridoId;

    public long AmountOf(string currency) => currency == VoziId ? Vozi : Zorido;

    /// <summary>Adds or, below zero, spends; free Vozi are spent before paid ones.</summary>
    public void Add(string currency, long amount)
    {
        if (currency == ZoridoId)
        {
            Zorido += amount;
            return;
        }
        var free = Math.Max(amount, -FreeVozi);
        FreeVozi += free;
        PaidVozi += amount - free;
    }
}
