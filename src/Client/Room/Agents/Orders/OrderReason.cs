namespace Varnel.Ostrel.Room;

/// <summary>Who leads the avatars. Only during <see cref="Operate"/> do they act on their own and follow the player's taps.</summary>
public enum OrderReason { System, Operate, Care, Tree, Visit, FureaiPreview }
