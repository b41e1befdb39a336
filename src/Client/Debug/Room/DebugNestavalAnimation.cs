/*
 * Turns the choices in a category dropdown, two clip dropdowns and a loop toggle into the words of
 * a play command. SelectCategory refills both clip lists for the chosen category, Next steps
 * through them, and GetStatus reads the current entries back according to currentIndex. Poses come
 * from SetPoseAnim, which only stores them, so a list already on display keeps its old entries
 * until SelectCategory runs again.
 */
namespace Varnel.Ostrel.Develop;

using Varnel.Ostrel.Proto;

/// <summary>Chooses what the two avatars play: single clips, a pair, poses or faces.</summary>
public sealed class DebugNestavalAnimation : Component
{
    /// <summary>
    /// These match the order of the entries in categorySelect, whose index reaches SelectCategory
    /// unchanged.
    /// </summary>
    const int Single = 0, Pair = 1, Pose = 2, Face = 3;

    static readonly OrderedDictionary<string, string> DebugPoseNames = new()
    {
        ["<color=red>face_test</color>"] = "DEBUG_9999_Face_test",
        ["目 通常"] = "DEBUG_1_eye1",
        ["目 閉じ"] = "DEBUG_2_eye2",
        ["目 笑う"] = "DEBUG_3_eye3",
        ["目 半目"] = "DEBUG_4_eye4",
        ["目 見る"] = "DEBUG_5_eye5",
        ["目 見つめる"] = "DEBUG_6_eye6",
        ["口 通常"] = "DEBUG_11_mouth1",
        ["口 笑う"] = "DEBUG_12_mouth2",
        ["口 怒る"] = "DEBUG_13_mouth3",
        ["口 驚く"] = "DEBUG_14_mouth4",
        ["眉 通常"] = "DEBUG_7_eyebrows1",
        ["眉 驚く"] = "DEBUG_8_eyebrows2",
        ["眉 怒る"] = "DEBUG_9_eyebrows3",
        ["眉 悲しい"] = "DEBUG_10_eyebrows4",
    };

    static readonly string[] animationTypes = Enum.GetNames<AnimationType>();

    /// <summary>
    /// Groups names that start with "Duo" and end in A or B under the name without that last
    /// letter, so Duo8A and Duo8B share the key Duo8.
    /// </summary>
    static readonly ILookup<string, string> pairAnim =
        animationTypes.Where(name => name is ['D', 'u', 'o', .., 'A' or 'B']).ToLookup(name => name[..^1]);

    [FromTemplate] Dropdown categorySelect = null!;
    [FromTemplate] Toggle loopToggle = null!;
    [FromTemplate] Dropdown leftDropdown = null!;
    [FromTemplate] Dropdown rightDropdown = null!;

    int currentIndex;
    string[] poseAnim = [];

    public void SelectCategory(int index)
    {
        currentIndex = index;
        rightDropdown.Node.Active = index != Pair;
        loopToggle.Node.Active = index == Single;
        var names = index switch
        {
            Single => animationTypes,
            Pair => pairAnim.Select(pair => pair.Key),
            Pose => poseAnim,
            Face => DebugPoseNames.Keys,
            _ => [],
        };
        Fill(leftDropdown, names);
        // A pair is chosen on the left alone, so the hidden right list keeps just its blank entry.
        Fill(rightDropdown, index == Pair ? [] : names);
    }

    /// <summary>Keeps the avatars' poses, for the next time that their category is chosen.</summary>
    public void SetPoseAnim(string[] poseAsset) => poseAnim =
    [
        .. poseAsset.GroupBy(name => name.Split('_')[0])
            .Where(group => group.Key.Equals("pel", StringComparison.OrdinalIgnoreCase))
            .SelectMany(group => group),
    ];

    /// <summary>After the last entry comes the first that isn't empty.</summary>
    public void Next()
    {
        // With five options, index 3 moves to 4, and 4 wraps to 1, skipping the blank at 0.
        foreach (var list in (Dropdown[])[leftDropdown, rightDropdown])
            list.Index = list.Index + 1 < list.Options.Count ? list.Index + 1 : 1;
    }

    /// <summary>The kind, the left and the right avatar's part, and whether they loop.</summary>
    public string?[] GetStatus()
    {
        var left = leftDropdown.Options[leftDropdown.Index];
        var right = rightDropdown.Options[rightDropdown.Index];
        var loop = loopToggle.On.ToString();
        // A blank choice is no key of either table: a lookup then yields an empty group and so "",
        // while the face names yield null.
        return currentIndex switch
        {
            Single => ["single_anim", left, right, loop],
            Pair => ["pair_anim", pairAnim[left].FirstOrDefault(""), pairAnim[left].LastOrDefault(""), loop],
            Face => ["pose_anim", DebugPoseNames.GetValueOrDefault(left), DebugPoseNames.GetValueOrDefault(right), loop],
            _ => ["pose_anim", left, right, loop],
        };
    }

    protected override void OnCreate()
    {
        categorySelect.Changed.Subscribe(SelectCategory).AddTo(this);
        SelectCategory(Single);
    }

    static void Fill(Dropdown list, IEnumerable<string> names)
    {
        // The blank at index 0 stands for no choice, and Next relies on it being there.
        list.Options = ["", .. names];
        list.Set(0, quiet: true);
    }
}
