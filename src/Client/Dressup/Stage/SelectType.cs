namespace Varnel.Ostrel.Dressup;

/// <summary>Who is being dressed, and whether the camera is close to the faces.</summary>
public enum SelectType { Wearing, SelectA, MakeupSelectA, SelectB, MakeupSelectB, BodyScale }
