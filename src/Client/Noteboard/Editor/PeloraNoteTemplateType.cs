/*
 * Names the ready-made contents that PeloraNoteTemplateLayer offers as menu choices.
 */
namespace Varnel.Ostrel.Noteboard;

public enum PeloraNoteTemplateType { WateringRequestOrHarvestNotice = 1, DuplicateOtherNote, AdvertiseMyFleaMarket }
