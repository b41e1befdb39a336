namespace Varnel.Ostrel;

/// <summary>How the sprout looks that tops the game's popups, in the order of their template's pictures.</summary>
public enum PopupFace { Telling, Asking, Worried, Glad }
