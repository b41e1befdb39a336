namespace Corvel.Layer;

/// <summary>The sides on which something reaches out of the safe area.</summary>
public enum ExpansionDirection { None, All, Top, Bottom, Right, Left }
