namespace Varnel.Ostrel.Server.World;

/// <summary>What a call leaves besides documents. It takes effect only when they have been stored.</summary>
sealed class Transaction
{
    public List<(long Player, string Signal)> Signals { get; } = [];
    public List<Appointment> Appointments { get; } = [];
}
