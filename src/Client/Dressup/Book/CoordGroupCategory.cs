namespace Varnel.Ostrel.Dressup;

/// <summary>
/// The whole book of saved outfits or rooms, or one of its five groups. The value is the server's index of the group, plus one.
/// </summary>
public enum CoordGroupCategory { CoordGroup_All, CoordGroup_A, CoordGroup_B, CoordGroup_C, CoordGroup_D, CoordGroup_E }
