namespace Vantor.Drawing.Effects;

/// <summary>Execution orders for effects that follow moving things.</summary>
public static class EffectOrder
{
    /// <summary>Particles, trails and wakes update after the objects that carry them have moved in this frame.</summary>
    public const int AfterEverythingMoved = 200_000;
}
