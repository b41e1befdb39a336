namespace ContentBuilder.Sounds;

/// <summary>One note to play: when, for how long (both in seconds), how hard, and where its part stands.</summary>
readonly record struct Tone(double Note, double Start, double Length, double Decibels, double PartLevel = 0, double Pan = 0);
