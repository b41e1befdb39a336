namespace Varnel.Ostrel.Presents;

/// <summary>The groups in which the box is summed up before all of it is received.</summary>
public enum GiftboxConfirmType { ITEM, VOZI, ZORIDO, GACHA_TICKET, OTHERS }
