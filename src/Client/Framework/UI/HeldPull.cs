namespace Corvel.UI;

/// <summary>Notices when a list has been held past its end for a moment: once a pull.</summary>
public sealed class HeldPull
{
    const double HoldTime = 0.1;

    /// <summary>When the present pull counts; infinite once it has. Null without a pull.</summary>
    double? due;

    /// <summary>Is asked in every frame.</summary>
    public bool Counts(bool isPulled)
    {
        due = isPulled ? due ?? Time.Now + HoldTime : null;
        if (!(Time.Now >= due)) return false;

        due = double.PositiveInfinity;
        return true;
    }
}
