namespace Engine;

/// <summary>Overlay canvases lie over the whole screen, world canvases are pictures among others in the world.</summary>
public enum CanvasKind { Overlay, World, Camera }
