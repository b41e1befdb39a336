namespace Varnel.Ostrel.Room;

public interface IUserPotEquip
{
    /// <summary>Whether the saved room holds the item.</summary>
    bool IsEquip(string id);
}
