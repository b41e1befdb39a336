namespace Varnel.Ostrel.Avatar;

using static AvorinDef;

/// <summary>Shows one numbered picture of each eye, each eyebrow and the mouth. Clips write the numbers, which count from 1.</summary>
public sealed class FacialAnimController : Component
{
    public enum FacialType { k_Eye, k_Eyebrow, k_Mouth }

    [FromTemplate] int eyeMax = 6, eyeBrowMax = 4, mouthMax = 4;

    Node?[] leftEye = [], rightEye = [], leftBrow = [], rightBrow = [], mouth = [];

    [FromTemplate] public int eyeNoL { get; set; } = 1;
    [FromTemplate] public int eyeNoR { get; set; } = 1;
    [FromTemplate] public int eyeBrowNoL { get; set; } = 1;
    [FromTemplate] public int eyeBrowNoR { get; set; } = 1;
    [FromTemplate] public int mouthNo { get; set; } = 1;

    /// <summary>"a" gives 0, "b" 1.</summary>
    public static int LabelToIndex(string label) => label is [var letter] ? letter - 'a' : 0;

    /// <summary>From now on the numbers switch this item's pictures.</summary>
    public void BindItem(FacialType typ, Node item, Direction dir)
    {
        var own = IsRight(dir) ? item.Find($"{MeshRoot}/{RightDown}")?.Children : null;
        var meshes = own is [_, ..] ? own : item.Find($"{MeshRoot}/{LeftDown}")?.Children ?? [];
        switch (typ)
        {
            case FacialType.k_Eye:
                leftEye = OpenWhereMissing(Patterns(meshes, MeshDownEYE_L, eyeMax));
                rightEye = OpenWhereMissing(Patterns(meshes, MeshDownEYE_R, eyeMax));
                break;
            case FacialType.k_Eyebrow:
                leftBrow = Patterns(meshes, MeshDownEYB_L, eyeBrowMax);
                rightBrow = Patterns(meshes, MeshDownEYB_R, eyeBrowMax);
                break;
            case FacialType.k_Mouth:
                mouth = Patterns(meshes, MeshDownMT, mouthMax);
                break;
        }
    }

    /// <summary>Forgets the bound items.</summary>
    public void ForceInitialize()
    {
        leftEye = rightEye = leftBrow = rightBrow = mouth = [];
        resetMeshNo();
    }

    public void resetMeshNo() => eyeNoL = eyeNoR = eyeBrowNoL = eyeBrowNoR = mouthNo = 1;

    /// <summary>Shows the face at rest at once.</summary>
    public void ResetAnimation()
    {
        resetMeshNo();
        Show();
    }

    /// <summary>After the pose, so that the face never trails the body by a frame.</summary>
    protected override void OnLate() => Show();

    void Show()
    {
        eyeNoL = Show(leftEye, eyeNoL, eyeMax);
        eyeNoR = Show(rightEye, eyeNoR, eyeMax);
        eyeBrowNoL = Show(leftBrow, eyeBrowNoL, eyeBrowMax);
        eyeBrowNoR = Show(rightBrow, eyeBrowNoR, eyeBrowMax);
        mouthNo = Show(mouth, mouthNo, mouthMax);
    }

    /// <summary>Returns the number that is shown: 1 in place of one out of range.</summary>
    static int Show(Node?[] patterns, int number, int max)
    {
        if (number < 1 || number > max) number = 1;
        foreach (var pattern in patterns) pattern?.Active = pattern == patterns[number - 1];
        return number;
    }

    /// <summary>Sorts meshes named like "m_MT_02@id" by their numbers. Those that get no place never show.</summary>
    static Node?[] Patterns(IReadOnlyList<Node> meshes, string prefix, int max)
    {
        var patterns = new Node?[max];
        foreach (var mesh in meshes.Where(mesh => mesh.Name.Contains(prefix)))
        {
            var parts = mesh.Name.Split('@');
            var number = int.TryParse(parts[0].AsSpan(Math.Min(prefix.Length, parts[0].Length)), out var read) ? read : 1;
            if (parts.Length <= 3 && number >= 1 && number <= max) patterns[number - 1] = mesh;
            mesh.Active = false;
        }
        return patterns;
    }

    static Node?[] OpenWhereMissing(Node?[] eyes) => [.. eyes.Select(eye => eye ?? eyes[0])];
}
