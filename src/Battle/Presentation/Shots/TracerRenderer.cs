using Vantor.Drawing;
using Vantor.Drawing.Effects;

namespace Zeph.Presentation.Shots;

/// <summary>A burning point with a streak behind it. The scale of its object along its path shortens the streak.</summary>
public sealed class TracerRenderer : BillboardRenderer
{
    /// <summary>The widths of the glare and the ember, in widths of the streak.</summary>
    const float GlareWidths = 3.2f, EmberWidths = 1.9f;
    const float GlarePower = 0.1f;

    /// <summary>Light alone is lost against a pale sky: the ember covers what is behind it, and burns orange.</summary>
    const float EmberGlow = 6, EmberHeat = 0.55f;

    public required TracerLook Look { get; init; }

    protected override void Emit(BillboardBatch batch)
    {
        var (position, forward) = (Transform.Position, Transform.Forward);
        float pictureHeight = 2 * (Camera.Main?.HalfView ?? 0) * Vector3.Distance(batch.CameraPosition, position);
        float radius = MathF.Max(Look.Width, Look.LeastShare * pictureHeight) / 2;
        float halfLength = Look.Length * Transform.LocalScale.Z / 2;

        if (halfLength > 0)
            batch.Streak(position - forward * halfLength * 0.7f, forward, halfLength, radius, Look.Color, Look.Power);
        batch.Puff(position, radius * EmberWidths, Vector3.Zero, opacity: 1, turn: 0, picture: 0, EmberGlow, EmberHeat);
        batch.Glow(position, radius * GlareWidths, Look.Color, Look.Power * GlarePower);
    }
}
