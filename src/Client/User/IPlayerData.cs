namespace Varnel.Ostrel;

/// <summary>A part of the <see cref="UserModel"/>.</summary>
interface IPlayerData
{
    /// <summary>Forgets all that belonged to the player.</summary>
    void Reset();
}
