namespace Engine;

/// <summary>What a field is for. Numbers take digits only, secrets show dots.</summary>
public enum InputKind { Text, Number, Ascii, Email, Secret }
