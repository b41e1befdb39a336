namespace ContentBuilder.Sounds;

/// <summary>One note to play: its start and length in seconds, its velocity, and its part's panning.</summary>
readonly record struct Tone(double Note, double Start, double Length, double Decibels, double PartLevel = 0, double Pan = 0);
