/*
 * Names the filters a popup offers, one bit each; Normal leaves out LockStatus.
 */
namespace Varnel.Ostrel.Items;

[Flags]
public enum ItemFilterType
{
    None = 0,
    Color = 1,
    Rarity = 2,
    ReleaseYear = 4,
    Name = 8,
    ObtainRoute = 16,
    LockStatus = 32,
    ReleaseMonth = 64,
    Normal = Color | Rarity | ReleaseYear | Name | ObtainRoute | ReleaseMonth,
}
