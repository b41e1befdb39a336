/*
 * Keeps names and member ids in two parallel arrays, where an index from 0 to 4 stands for the
 * same group in both. Fill and Rename refuse other indexes before they touch anything.
 */
namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Server.World;

/// <summary>The five groups into which players sort what they have saved.</summary>
public sealed class BookGroups
{
    const int Count = 5, LongestName = 20;

    public string[] Names { get; set; } = [.. Enumerable.Repeat("", Count)];
    /// <summary>
    /// The groups start out with the same empty array, so replace a group's array whole, as Fill
    /// and Remove do.
    /// </summary>
    public string[][] Members { get; set; } = [.. Enumerable.Repeat(Array.Empty<string>(), Count)];

    public void Fill(int index, IEnumerable<string> ids, IEnumerable<string> saved)
    {
        Check(index);
        // Ids keep the order in which they came; repeated ones and those not saved drop out
        // silently.
        Members[index] = [.. ids.Distinct().Intersect(saved)];
    }

    public void Rename(int index, string name)
    {
        Check(index);
        if (name.Length > LongestName) throw new Refusal($"グループ名は{LongestName}文字以内で入力してください。");
        Names[index] = name;
    }

    public void Remove(string id) => Members = [.. Members.Select(ids => ids.Where(member => member != id).ToArray())];

    static void Check(int index)
    {
        if (index is < 0 or >= Count) throw new Refusal("グループが見つかりませんでした。");
    }
}
