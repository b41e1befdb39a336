namespace Varnel.Ostrel.Server.Friends;

/// <summary>What a neighbour does for a player.</summary>
public enum Deed { Request, AnswerRequest, Yell, Like }
