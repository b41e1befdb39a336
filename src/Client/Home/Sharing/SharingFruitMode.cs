namespace Varnel.Ostrel.Home;

/// <summary>What the hub or a tip asks of the room for fruit sharing.</summary>
public enum SharingFruitMode { SharingFruit, StopCameraAndAvorin, HideOverheads }
