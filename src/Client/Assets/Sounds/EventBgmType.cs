namespace Varnel.Ostrel;

/// <summary>Music of events. Each has the key of its sound.</summary>
public enum EventBgmType
{
    None,
    [Japanease("bgm_reproduct")] ReproductGachaEvent,
    [Japanease("bgm_lootbox_special")] SpecialShop,
    [Japanease("bgm_camp_top")] CampEvent,
    [Japanease("bgm_flea_market")] FleaMarket,
    [Japanease("bgm_bivars_tour")] BivarsTour,
}
