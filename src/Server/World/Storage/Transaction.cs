namespace Varnel.Ostrel.Server.World;

/// <summary>A call's side effects besides documents. They take effect only once the documents have been stored.</summary>
sealed class Transaction
{
    public List<(long Player, string Signal)> Signals { get; } = [];
    public List<Appointment> Appointments { get; } = [];
}
