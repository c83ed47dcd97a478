using Vantor.Bodies;

namespace Zeph.Physics.Border;

/// <summary>Slows a ship before it strikes the border, and swings its leading end back to open water.</summary>
public sealed class BorderApproachSystem : EntitySystem
{
    /// <summary>Metres of water between a ship's end and the border in which she is turned.</summary>
    const float Margin = 20;

    /// <summary>A ship never closes in so fast that it would reach the border in less than this many seconds.</summary>
    const float SecondsAway = 2.5f;

    /// <summary>The swing at the border itself, in degrees a second, and the rate per second at which a ship takes it up.</summary>
    const float FullSwing = 16, SwingResponse = 3;

    /// <summary>The swing fades between these sines of the angle by which the ship already heads away from the border.</summary>
    const float FadesFrom = -0.1f, EndsAt = 0.35f;

    /// <summary>The share of the full swing that visibly turns a ship. Less only holds her on a course along the border.</summary>
    const float VisibleSwing = 0.5f;

    static readonly Query _Ships = Query.All<ShipControlsData, AimRailData, BodyData, BodyVelocity>().None<DeadTag>();

    protected override void OnUpdate()
    {
        var border = new BorderPolygon(World);
        if (!border.IsClosed)
            return;

        foreach (var ship in World.Each(_Ships))
        {
            ref var controls = ref World.Get<ShipControlsData>(ship);
            controls.IsTurnedByBorder = false;
            var body = World.Body(ship);
            if (!border.Contains(body.Transform.Position.XZ()))
                continue;

            var (inward, nearness) = Slow(body, World.Get<AimRailData>(ship).Length / 2, border);
            float way = Maths.Sign(World.Get<Engine>(controls.Engine).MoveThrottle);
            float helm = World.Get<Rudder>(controls.Rudder).InputRudder * way;
            if (nearness > 0 && way != 0)
                controls.IsTurnedByBorder = Swing(body, body.Transform.Forward * way, helm, inward, nearness);
        }
    }

    /// <summary>Returns the direction to open water, which in a corner leads away from both edges, and the nearness from 0 to 1.</summary>
    static (Vector3 Inward, float Nearness) Slow(Body body, float halfLength, BorderPolygon border)
    {
        var inward = Vector3.Zero;
        float nearest = 0;
        for (int edge = 0; edge < border.EdgeCount; edge++)
        {
            var way = border.WayFrom(body.Transform.Position.XZ(), edge).AtHeight(0);
            float nearness = Maths.Clamp01(1 - (way.Length() - halfLength) / Margin);
            if (nearness <= 0)
                continue;

            var outward = way.Normalized();
            float gap = way.Length() - halfLength * MathF.Abs(Vector3.Dot(body.Transform.Forward, outward));
            float excess = Vector3.Dot(body.Velocity.Linear, outward) - Maths.AtLeast(gap, 0) / SecondsAway;
            body.Velocity.Linear -= outward * Maths.AtLeast(excess, 0);
            inward -= outward * nearness;
            nearest = MathF.Max(nearest, nearness);
        }

        return (inward.Normalized(), nearest);
    }

    /// <summary>Returns whether her player notices: she turns, or does not turn the way she is steered.</summary>
    /// <param name="helm">Positive for a turn to the right, seen from above, whether she sails ahead or astern.</param>
    bool Swing(Body body, Vector3 course, float helm, Vector3 inward, float nearness)
    {
        var side = Vector3.Cross(course, inward).Y < 0 ? -Vectors.Up : Vectors.Up;
        float need = nearness * Maths.InverseLerp(EndsAt, FadesFrom, Vector3.Dot(course, inward));
        float lacking = need * FullSwing * Maths.ToRadians - Vector3.Dot(body.WorldAngularVelocity, side);
        body.WorldAngularVelocity += side * (Maths.AtLeast(lacking, 0) * need * SwingResponse * DeltaTime);
        bool isSteeredOut = side.Y * helm < 0;
        return need > (isSteeredOut ? 0 : VisibleSwing);
    }
}
