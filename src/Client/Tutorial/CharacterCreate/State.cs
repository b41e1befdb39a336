/*
 * Numbers the steps; the states compute indices and successors from them, so SelectFashionPreset1
 * to WakeupAnimation and NamingFirst to NamingUser must stay consecutive.
 */
namespace Varnel.Ostrel.CharacterCreate;

/// <summary>The steps of character creation, in their order.</summary>
public enum State
{
    Unknown,
    StartAnimation,
    SelectFashionPreset1,
    SelectFashionPreset2,
    WakeupAnimation,
    SelectBodyHeight,
    ConfirmSelectPreset,
    AdjustFirst,
    AdjustSecond,
    NamingFirst,
    NamingSecond,
    NamingUser,
    NamingFinish,
    GoShop,
    AfterDressup,
    SelectPotPreset,
    Finish,
}
