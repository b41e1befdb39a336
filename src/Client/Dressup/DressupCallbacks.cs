namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Outfit;

public delegate IReadOnlyDictionary<int, Color[]>? GetColorList(DetailCategory detailCategory);

/// <summary>The copies of an item that neither avatar wears, and those owned.</summary>
public delegate (int Free, int Stock) GetHaveCount(string id);

/// <summary>Which of the two avatars wear an item.</summary>
public delegate (bool First, bool Second) IsEquiped(string id);

/// <summary>The index of the avatar that is being dressed.</summary>
public delegate int GetSelectIndex();

public delegate bool IsFavorite(string id);
