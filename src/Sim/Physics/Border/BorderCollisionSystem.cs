using Vantor.Bodies;

namespace Zeph.Physics.Border;

/// <summary>The hard edge of the map: an end of a living ship that lies outside is put back onto the border.</summary>
public sealed class BorderCollisionSystem : EntitySystem
{
    /// <summary>Metres of push that reverse the ship's speed outwards; a longer push must not make it faster.</summary>
    const float ReversingPush = 2;

    static readonly Query _Ships = Query.All<ShipControlsData, AimRailData, TransformData, BodyVelocity>().None<DeadTag>();

    protected override void OnUpdate()
    {
        var border = new BorderPolygon(World);
        if (!border.IsClosed)
            return;

        foreach (var ship in World.Each(_Ships))
        {
            // The world matrices are a frame old here, and pushing by them would make the ship tremble at the border.
            var rail = World.Get<AimRailData>(ship);
            var start = World.ComputeMatrix(rail.Start).Position.XZ();
            var end = World.ComputeMatrix(rail.End).Position.XZ();
            if (!border.Contains(start))
                Push(ship, border.WayFrom(start).AtHeight(0));
            if (!border.Contains(end))
                Push(ship, border.WayFrom(end).AtHeight(0));
        }
    }

    void Push(Entity ship, Vector3 way)
    {
        World.Get<TransformData>(ship).Position += way;
        ref var velocity = ref World.Get<BodyVelocity>(ship).Linear;
        velocity -= way.ClampLength(ReversingPush) * Vector3.Dot(way.Normalized(), velocity);
    }
}
