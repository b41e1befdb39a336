namespace Varnel.Ostrel.Avatar;

using Varnel.Ostrel.Avatar.Zqf;
using static AvorinDef;

public partial class Avorin
{
    /// <summary>Keeps the depths of an avatar's parts close together.</summary>
    const float SCALE_Z = 0.4f;

    /// <summary>To either side of the middle.</summary>
    const float HeadWidth = 0.6f;

    static readonly string[] armTargets = [IK_CCD_ALB, IK_CCD_ARB, IK_CCD_uALB, IK_CCD_uARB];

    readonly Property<Direction> direction = new(Direction.LEFT_DOWN);
    bool isSitted;

    /// <summary>Reports the facing on subscription and on each change.</summary>
    public Observable<Direction> DirectionObservable => direction;

    bool FacesRight => IsRight(direction.Value);

    public Direction GetDirection() => direction.Value;

    /// <summary>The avatar always shows its front; facing right is the mirrored picture.</summary>
    public void SetDirection(Direction dir)
    {
        if (meshRoot == null || boneRoot == null) return;

        ShowFront(meshRoot);
        ShowFront(boneRoot);
        direction.Value = dir;

        static void ShowFront(Node root)
        {
            root.Find(LeftDown)?.Active = true;
            root.Find(LeftUp)?.Active = false;
        }
    }

    public bool getSittedFlag() => isSitted;

    /// <summary>Leaves the clothes as they are.</summary>
    public void setSittedFlag(bool value) => isSitted = value;

    /// <summary>Shows the seated or the standing pictures of the clothes.</summary>
    public void updateSittedFlag(bool value)
    {
        if (isSitted == value) return;

        isSitted = value;
        foreach (var item in itemList) item.ShowVariant(FacesRight, isSitted);
    }

    public void resetSittedFlag() => updateSittedFlag(false);

    /// <summary>In the world.</summary>
    public Vector3 GetPosition() => Node.WorldPosition;

    public void SetPosition(Vector3 position) => Node.WorldPosition = position;

    public void SetPosition(float x, float y, float z) => SetPosition(new(x, y, z));

    /// <summary>How far it reaches above its feet at scale 1, with whatever is on or over its head. Wings and hands don't count.</summary>
    public float Height
    {
        get
        {
            var (feet, scale) = (Node.WorldPosition, Node.WorldScale.Y);
            var top = feet.Y;
            foreach (var part in Node.Below<BoneSprite>())
                if (part.WorldBounds is var area && area.Left < feet.X + HeadWidth * scale && area.Right > feet.X - HeadWidth * scale)
                    top = Math.Max(top, area.Top);
            return (top - feet.Y) / scale;
        }
    }

    /// <summary>The upright rectangle around its body and all that it wears and holds, in the world.</summary>
    public Rect WorldBounds
    {
        get
        {
            // Bare parts have a picture of one clear pixel, wherever their drawing ends.
            var drawn = Node.Below<BoneSprite>().Where(part => part.Sprite is { Area.Width: > 1 }).Select(part => part.WorldBounds);
            Vector2 min = Node.WorldPosition.Flat(), max = min;
            foreach (var area in drawn.Concat(Node.Below<ZqfObjMovieClip>().Select(clip => clip.WorldBounds)))
            {
                min = Vector2.Min(min, area.Min);
                max = Vector2.Max(max, area.Max);
            }
            return Rect.Between(min, max);
        }
    }

    /// <summary>The same, counted from its feet, at scale 1.</summary>
    public Rect Reach
    {
        get
        {
            var (bounds, feet, scale) = (WorldBounds, Node.WorldPosition.Flat(), Node.WorldScale.Y);
            return Rect.Between((bounds.Min - feet) / scale, (bounds.Max - feet) / scale);
        }
    }

    /// <summary>Degrees; z counts clockwise.</summary>
    public Vector3 GetRotateVec() => Node.Angles with { Z = -Node.Angles.Z };

    public float GetRotate() => GetRotateVec().Z;

    public void SetRotate(float x, float y, float z) => Node.Angles = new(x, y, -z);

    public void SetRotate(float rotate) => SetRotate(Node.Angles.X, Node.Angles.Y, rotate);

    public Vector3 GetScaleVec() => Node.Scale;

    public float GetScale() => Node.Scale.X;

    public void SetScale(float scale) => SetScale(scale, scale);

    public void SetScale(float x, float y)
    {
        // Turned round, the avatar would show its far parts in front; a negative depth undoes that.
        Node.Scale = new(x, y, FacesRight ? -SCALE_Z : SCALE_Z);
        if (Find(Collider)?.Get<SpringCollider>() is { } collider) collider.RadiusInternal = collider.radius * x;
    }

    /// <summary>From 0, where nothing swings, to 1.</summary>
    public void SetSpringBonesRatio(float ratio)
    {
        foreach (var item in itemList)
        {
            if (item.RootObject.Get<SpringManager>() is not { } springs) continue;

            var wasPaused = springs.dynamicRatio == 0;
            springs.dynamicRatio = ratio;
            if (wasPaused && ratio > 0) springs.ResetBoneParams();
        }
    }

    public void PauseSpringBones() => SetSpringBonesRatio(0);

    public void ResumeSpringBones() => SetSpringBonesRatio(1);

    public bool GetIKActive(string target) => Find(target)?.Active ?? false;

    public void SetIKActive(string target, bool active) => Find(target)?.Active = active;

    public void SetIKPosition(string target, Vector3 position) => Find(target)?.WorldPosition = position;

    public void SetArmIKActive(bool active)
    {
        foreach (var target in armTargets) SetIKActive(target, active);
    }

    public void SetArmIKPosition(Vector3 position)
    {
        foreach (var target in armTargets) SetIKPosition(target, position);
    }

    void UpdateDirection(Direction dir)
    {
        Node.Angles = Node.Angles with { Y = FacesRight ? 180 : 0 };
        SetScale(GetScale());
        foreach (var item in itemList) Turn(item);
        Render.UpdateDirection(dir);

        // Those that run turn along by themselves.
        ResumeSpringBones();
    }

    void Turn(AvorinItem item)
    {
        item.ShowVariant(FacesRight, isSitted);
        item.SetRightDirectionParam(FacesRight);
        BindFace(item);
    }
}
