/*
 * Lets code read the player's level without the rest of the account.
 */
namespace Varnel.Ostrel;

public interface IUserLevel
{
    int Level { get; }
}
