namespace Varnel.Ostrel.Gacha;

/// <summary>Where the server's extra animations stand: two places for each rarity.</summary>
public enum AdditiveTriggerType
{
    NORMAL_ADDITIVE_1,
    NORMAL_ADDITIVE_2,
    RARE_ADDITIVE_1,
    RARE_ADDITIVE_2,
    SRARE_ADDITIVE_1,
    SRARE_ADDITIVE_2,
}
