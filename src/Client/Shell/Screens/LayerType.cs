namespace Varnel.Ostrel;

/// <summary>The canvases that screens lie on; what lies on a higher one covers the lower and gets the back key first.</summary>
public enum LayerType
{
    [Int(0)] Scene = 0,
    [Int(10)] Back = 10,
    [Int(11)] Middle = 11,
    [Int(12)] Front = 12,
    [Int(13)] Curtain = 13,
    [Int(14)] System = 14,
    [Int(100)] Debug = 100,
}
