namespace Varnel.Ostrel.Avatar;

using static AvorinDef;
using static AvorinDef.CustomPartsType;

// The player's changes to face and body. All values count from -1 to 1.
public partial class Avorin
{
    const string BodyOffset = "body_offset", HeadOffset = "head_offset";

    /// <summary>The far half of the face is foreshortened, so its parts move less.</summary>
    const float FarSideShare = 0.6f;

    const float BodyScaleRange = 0.15f, BodyPositionRange = 0.2f;

    /// <summary>In the order of <see cref="CustomPartsType"/>, each with the point that stays in place when the part grows.</summary>
    static readonly (string Bone, Vector3 Pivot)[] customPartBones =
    [
        (BoneDownEYE_L, new(0.6285112f, -0.3017573f, 0)), (BoneDownEYE_R, new(0.6567459f, 0.5779463f, 0)),
        (BoneDownEYB_L, default), (BoneDownEYB_R, default), (BoneDownNS, default), (BoneDownMT, default), (BoneDownCK, default),
    ];

    CustomPart?[] customParts = [];

    public void SetCustomEyePositionX(float value) => MoveApart(EYE_L, EYE_R, value, value >= 0 ? 0.05f : 0.03f);

    public void SetCustomEyePositionY(float value) => MoveUp(EYE_L, EYE_R, value, value >= 0 ? 0.1f : 0.05f);

    public void SetCustomEyeScale(float value)
    {
        SetCustomPartsScale(EYE_L, 1 + 0.2f * Clamp(value));
        SetCustomPartsScale(EYE_R, 1 + 0.2f * Clamp(value));
    }

    public void SetCustomEybPositionX(float value) => MoveApart(EYEBROW_L, EYEBROW_R, value, value >= 0 ? 0.06f : 0.14f);

    public void SetCustomEybPositionY(float value) => MoveUp(EYEBROW_L, EYEBROW_R, value, value >= 0 ? 0.15f : 0.1f);

    public void SetCustomNosePositionX(float value) => SetCustomPartsPositionX(NOSE, value, 0.2f);

    public void SetCustomNosePositionY(float value) => SetCustomPartsPositionY(NOSE, value, value >= 0 ? 0.074f : 0.048f);

    public void SetCustomMouthPositionX(float value) => SetCustomPartsPositionX(MOUTH, value, 0.2f);

    public void SetCustomMouthPositionY(float value) => SetCustomPartsPositionY(MOUTH, value, value >= 0 ? 0.06f : 0.03f);

    public void SetCustomCheekPositionX(float value) => SetCustomPartsPositionX(CHEEK, value, 0.2f);

    public void SetCustomCheekPositionY(float value) => SetCustomPartsPositionY(CHEEK, value, 0.2f);

    /// <summary>Moves a part to the right by a share of the range.</summary>
    public void SetCustomPartsPositionX(CustomPartsType typ, float x, float r) => Part(typ)?.Right = Clamp(x) * r;

    /// <summary>Moves a part up by a share of the range.</summary>
    public void SetCustomPartsPositionY(CustomPartsType typ, float y, float r) => Part(typ)?.Up = Clamp(y) * r;

    public void SetCustomPartsPosition(CustomPartsType typ, float x, float y, float rx, float ry)
    {
        SetCustomPartsPositionX(typ, x, rx);
        SetCustomPartsPositionY(typ, y, ry);
    }

    /// <summary>By a plain factor.</summary>
    public void SetCustomPartsScale(CustomPartsType typ, float scale) => Part(typ)?.Scale = scale;

    public void ResetCustomParts(CustomPartsType typ)
    {
        SetCustomPartsPosition(typ, 0, 0, 0, 0);
        SetCustomPartsScale(typ, 1);
    }

    /// <summary>The body grows, the head keeps about its size.</summary>
    public void SetCustomBodyScale(float scale)
    {
        var growth = Clamp(scale) * BodyScaleRange;
        Find(BodyOffset)?.Scale = new(1 + growth, 1 + growth, 1);
        Find(HeadOffset)?.Scale = new(1 - growth, 1 - growth, 1);
    }

    /// <summary>Adds to the present place, as does <see cref="SetCustomBodyPositionY"/>.</summary>
    public void SetCustomBodyPositionX(float x) => Find(BodyOffset)?.Position += Clamp(x) * BodyPositionRange * Vector3.UnitX;

    public void SetCustomBodyPositionY(float y) => Find(BodyOffset)?.Position += Clamp(y) * BodyPositionRange * Vector3.UnitY;

    public void SetCustomBodyPosition(Vector3 pos) => Find(BodyOffset)?.Position = pos;

    static float Clamp(float value) => Math.Clamp(value, -1, 1);

    CustomPart? Part(CustomPartsType type) => customParts.ElementAtOrDefault((int)type);

    void MoveApart(CustomPartsType near, CustomPartsType far, float value, float range)
    {
        SetCustomPartsPositionX(near, value, range);
        SetCustomPartsPositionX(far, -value, FarSideShare * range);
    }

    void MoveUp(CustomPartsType near, CustomPartsType far, float value, float range)
    {
        SetCustomPartsPositionY(near, value, range);
        SetCustomPartsPositionY(far, value, range);
    }

    /// <summary>A bone of the face, always placed from where it rests.</summary>
    sealed class CustomPart(Node bone, Vector3 pivot)
    {
        readonly Vector3 rest = bone.Position;

        public float Right { get; set => Change(ref field, value); }
        public float Up { get; set => Change(ref field, value); }
        public float Scale { get; set => Change(ref field, value); } = 1;

        void Change(ref float setting, float value)
        {
            setting = value;
            bone.Scale = new(Scale, Scale, 1);

            // The head's bone is turned: its x leads up, its y to the left.
            bone.Position = rest + new Vector3(Up, -Right, 0) + pivot * (1 - Scale);
        }
    }
}
