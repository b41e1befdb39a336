namespace Varnel.Ostrel;

/// <summary>Music of the scenes. Each has the key of its sound.</summary>
public enum BgmType
{
    [Japanease("bgm_opening")] Title,
    [Japanease("bgm_nestaval")] MyPot,
    [Japanease("bgm_dressup")] Dressup,
    [Japanease("bgm_lootbox")] Lootbox,
    [Japanease("bgm_lootbox_zorido")] Zorido,
    [Japanease("bgm_viproom")] VipRoom,
}
