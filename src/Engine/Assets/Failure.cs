namespace Engine;

/// <summary>Why a web request brought nothing: no complete answer, a status from 400 on, or an answer that couldn't be kept.</summary>
public enum Failure { None, Connection, Protocol, Data }
