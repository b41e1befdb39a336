namespace Varnel.Ostrel.Home;

/// <summary>The tabs of the room sets: all of them, and the five groups. The value is the server's index of the group, plus one.</summary>
public enum CoordGroupCategory { CoordGroup_All, CoordGroup_A, CoordGroup_B, CoordGroup_C, CoordGroup_D, CoordGroup_E }
