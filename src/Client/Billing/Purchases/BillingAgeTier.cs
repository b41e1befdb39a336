namespace Varnel.Ostrel.Billing;

/// <summary>What the player says of their age. The server limits a month's purchases by it.</summary>
public enum BillingAgeTier { Unknown, Under15, From16To19, Over20 }
