namespace Varnel.Ostrel.Tutorial;

/// <summary>How far a new player has been led.</summary>
public enum TutorialStep
{
    Unknown,
    FashionPreset,
    Naming,
    Gacha,
    DressUp,
    PotPreset,
    FirstWatering,
    VisitWatering,
    SecondWatering,
    Care,
    FirstMyPot,
}
