namespace Varnel.Ostrel.Events;

/// <summary>How far a monthly board is with today's stamp. Other boards have none.</summary>
public enum MontlyRewardStatus { None, InProgress, Complete, ExtraReward }
