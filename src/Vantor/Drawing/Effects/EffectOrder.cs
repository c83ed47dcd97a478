namespace Vantor.Drawing.Effects;

/// <summary>Places in the order of execution for what follows moving things.</summary>
public static class EffectOrder
{
    /// <summary>Particles, trails and wakes take their step when whatever carries them has found its place for this frame.</summary>
    public const int AfterEverythingMoved = 200_000;
}
