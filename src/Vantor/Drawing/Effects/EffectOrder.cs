namespace Vantor.Drawing.Effects;

static class EffectOrder
{
    /// <summary>Particles, trails and wakes take their step when whatever carries them has found its place for this frame.</summary>
    public const int AfterEverythingMoved = 200_000;
}
