namespace Engine;

/// <summary>What an animator plays at the moment. A progress of 1 is one full pass; loops count on.</summary>
public readonly record struct StateNow(string Name, double Length, double Progress, bool Fading);
