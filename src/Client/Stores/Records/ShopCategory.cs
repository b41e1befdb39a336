namespace Varnel.Ostrel.Stores;

/// <summary>The tabs of the Zorido store. Links and actions name them in lower case.</summary>
public enum ShopCategory { Fashion, Pot, Special }
