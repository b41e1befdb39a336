namespace Varnel.Ostrel.Room;

/// <summary>The tabs of the layout editor: its lists, then one for each slot.</summary>
public enum LayoutCategory
{
    None, WEARING, ALL, COORDBOOK, THEME, FAVORITES,
    Tree, Bed, Bath, Toilet, Fence, Rug, DecoLeft, DecoCenter, DecoRight, Ground, Pot, Frame, SkyDecoTop, SkyDecoBottom, Sky,
    Sound, SelfMotion,
}
