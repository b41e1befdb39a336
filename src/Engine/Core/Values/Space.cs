namespace Engine;

/// <summary>The transform from a node's local space to the world. Kept in doubles, since rooms sort by steps of a millionth.</summary>
readonly struct Space
{
    public readonly double XX, XY, XZ, YX, YY, YZ, ZX, ZY, ZZ, X, Y, Z;

    public static readonly Space World = new(0, 0, 0, Vector3.One, Quaternion.Identity);

    public Space(double x, double y, double z, Vector3 scale, in Quaternion turn)
    {
        (X, Y, Z) = (x, y, z);
        if (turn.X == 0 && turn.Y == 0)
        {
            double cos = turn.W * (double)turn.W - turn.Z * (double)turn.Z, sin = 2.0 * turn.W * turn.Z;
            (XX, XY, XZ) = (cos * scale.X, sin * scale.X, 0);
            (YX, YY, YZ) = (-sin * scale.Y, cos * scale.Y, 0);
            (ZX, ZY, ZZ) = (0, 0, scale.Z);
            return;
        }

        var m = Matrix4x4.CreateFromQuaternion(turn);
        (XX, XY, XZ) = ((double)m.M11 * scale.X, (double)m.M12 * scale.X, (double)m.M13 * scale.X);
        (YX, YY, YZ) = ((double)m.M21 * scale.Y, (double)m.M22 * scale.Y, (double)m.M23 * scale.Y);
        (ZX, ZY, ZZ) = ((double)m.M31 * scale.Z, (double)m.M32 * scale.Z, (double)m.M33 * scale.Z);
    }

    /// <summary>The space of <paramref name="own"/> as seen from <paramref name="above"/>.</summary>
    public Space(in Space above, in Space own)
    {
        (XX, XY, XZ) = above.Turn(own.XX, own.XY, own.XZ);
        (YX, YY, YZ) = above.Turn(own.YX, own.YY, own.YZ);
        (ZX, ZY, ZZ) = above.Turn(own.ZX, own.ZY, own.ZZ);
        (X, Y, Z) = above.Apply(own.X, own.Y, own.Z);
    }

    /// <summary>What is painted: x and y alone.</summary>
    public Matrix3x2 Flat => new((float)XX, (float)XY, (float)YX, (float)YY, (float)X, (float)Y);

    /// <summary>What is painted, counted from another place. Far from the middle of the world this stays exact.</summary>
    public Matrix3x2 FlatFrom(in Space eye) => new((float)XX, (float)XY, (float)YX, (float)YY, (float)(X - eye.X), (float)(Y - eye.Y));

    public (double X, double Y, double Z) Apply(double x, double y, double z)
    {
        var (tx, ty, tz) = Turn(x, y, z);
        return (tx + X, ty + Y, tz + Z);
    }

    public (double X, double Y, double Z) Turn(double x, double y, double z) =>
        (XX * x + YX * y + ZX * z, XY * x + YY * y + ZY * z, XZ * x + YZ * y + ZZ * z);

    /// <summary>The inverse transform. An axis scaled to nothing gives 0.</summary>
    public (double X, double Y, double Z) Undo(double x, double y, double z)
    {
        (x, y, z) = (x - X, y - Y, z - Z);
        double a = YY * ZZ - ZY * YZ, b = ZY * XZ - XY * ZZ, c = XY * YZ - YY * XZ;
        var volume = XX * a + YX * b + ZX * c;
        if (volume != 0)
            return ((a * x + (ZX * YZ - YX * ZZ) * y + (YX * ZY - ZX * YY) * z) / volume,
                (b * x + (XX * ZZ - ZX * XZ) * y + (ZX * XY - XX * ZY) * z) / volume,
                (c * x + (YX * XZ - XX * YZ) * y + (XX * YY - YX * XY) * z) / volume);

        var area = XX * YY - YX * XY;
        return area == 0 ? default : ((YY * x - YX * y) / area, (XX * y - XY * x) / area, 0);
    }
}
