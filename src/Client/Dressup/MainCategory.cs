namespace Varnel.Ostrel.Dressup;

/// <summary>The tabs of the closet, from left to right.</summary>
public enum MainCategory
{
    None, WEARING, ALL, THEME, FAVORITES, CLOTHES, HAIR, ACCESSORY, FACE, MAKEUP, BODYSCALE, PERFUME, COORDBOOK, OTHER,
}
