/*
 * Turns a gust clock into a force on spring bones. OnUpdate advances the clock and leaves the
 * wave's phase and its swing across the wind in fields; SpringManager calls GetForceOnBone, which
 * shifts the phase by the bone's place and changes no state. With an interval set, gusts alternate
 * with calms, in which phase and swing stay frozen while the force fades.
 */
namespace Varnel.Ostrel.Avatar;

/// <summary>A wind that comes in gusts with calms between them.</summary>
public sealed class WindVolume : ForceProvider
{
    /// <summary>
    /// The share of a calm in which the wind dies down, and of a period in which it returns: 0.375
    /// s for a period of 1.5.
    /// </summary>
    const float fadeRate = 0.25f;

    [FromTemplate] public float weight;
    [FromTemplate] public float strength = 100;
    [FromTemplate] public float amplitude = 1;
    [FromTemplate] public float period = 1.5f;
    [FromTemplate] public float spinPeriod = 1.5f;
    [FromTemplate] public float peakDistance = 0.2f;
    [FromTemplate] public float periodIntervalAbs;
    [FromTemplate] public float periodIntervalRnd;

    float positionalMultiplier, currentTime, timeFactor, spinTime, periodIntervalTime, periodIntervalTotal, periodFadeOutTime;
    Vector3 offsetVector;
    bool isPeriodInterval;

    protected override void OnUpdate()
    {
        if (weight <= 0.0001f || period <= 0.001f) return;

        var seconds = (float)Time.Delta;
        peakDistance = Math.Max(peakDistance, 0.0001f);
        positionalMultiplier = MathF.Tau / peakDistance;
        if (isPeriodInterval)
        {
            periodIntervalTime += seconds;
            if (periodIntervalTime < periodIntervalTotal) return;

            isPeriodInterval = false;
            periodFadeOutTime = period * fadeRate;
            return;
        }

        if (periodFadeOutTime > 0) periodFadeOutTime -= seconds;
        currentTime += seconds;
        if (currentTime >= period)
        {
            // The overshoot is kept, so that uneven frames don't stretch the period.
            currentTime -= period;
            if (periodIntervalAbs + periodIntervalRnd > 0)
            {
                isPeriodInterval = true;
                periodIntervalTime = 0;
                periodIntervalTotal = periodIntervalAbs + periodIntervalRnd * (float)Dice.Value;
                return;
            }
        }
        timeFactor = currentTime * MathF.Tau / period;

        offsetVector = Way(Vector3.UnitY);
        if (Math.Abs(spinPeriod) > 0.001f)
        {
            spinTime += seconds;
            if (spinTime >= spinPeriod) spinTime -= spinPeriod;
            var (sin, cos) = MathF.SinCos(spinTime * MathF.Tau / spinPeriod);
            offsetVector = cos * Way(Vector3.UnitX) + sin * Way(Vector3.UnitY);
        }
        offsetVector *= amplitude;
    }

    public override Vector3 GetForceOnBone(SpringBone bone)
    {
        var force = weight * strength;
        if (force <= 0.0001f || period <= 0.001f) return default;

        // A calm of 2 s fades the force to nothing in its first 0.5 s. Afterwards
        // periodFadeOutTime counts down, so the force rises from zero.
        if (isPeriodInterval) force *= 1 - Math.Min(periodIntervalTime / Math.Max(periodIntervalTotal * fadeRate, 1e-6f), 1);
        else if (periodFadeOutTime > 0) force *= 1 - periodFadeOutTime / (period * fadeRate);

        var at = Node.ToLocal(bone.Node.WorldPosition);
        // Bones that lie peakDistance apart along the local x or z axis are in phase.
        var wave = MathF.Sin(timeFactor + MathF.Sin(positionalMultiplier * at.X) + MathF.Cos(positionalMultiplier * at.Z));
        // Because the unit is taken before scaling, amplitude bends the wind but doesn't
        // strengthen it. What points along z is then lost.
        var way = (Way(Vector3.UnitZ) + offsetVector * wave).Unit() * force * bone.windInfluence;
        return way with { Z = 0 };
    }

    Vector3 Way(Vector3 axis) => Vector3.Transform(axis, Node.WorldRotation);
}
