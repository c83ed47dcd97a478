namespace Zeph.Weapons.Aiming;

/// <summary>Turns own turrets towards their direction. One with a limited arc never swings through its blind side.</summary>
public sealed class RotationSystem : EntitySystem
{
    const float FullCircle = 360;

    /// <summary>How far past dead astern, as a sine, the aim must go before a turret goes round by its other side.</summary>
    const float TurnStickyFactor = 0.01f;

    /// <summary>A sine below this is a rounding error, and means neither side.</summary>
    const float NoSide = 0.00001f;

    static readonly Query _Turrets = Query.All<RotationData, TargetData, TargetWeaponDirectionData, AimData>()
        .And<RotationBufferData, WorldMatrix, OwnerData, LocalTag>();

    protected override void OnUpdate()
    {
        foreach (var turret in World.Each(_Turrets))
        {
            ref var traverse = ref World.Get<RotationData>(turret);
            var aim = World.Get<TargetData>(turret);
            traverse.IsMoved = false;
            bool isAimed = aim.HasPosition && Turn(turret, ref traverse, aim.TargetPosition);
            if (traverse.CheckAimed && !isAimed)
                World.Get<AimData>(turret).Aimed = false;
        }
    }

    /// <returns>Whether the turret now bears on the point.</returns>
    bool Turn(Entity turret, ref RotationData traverse, Vector3 point)
    {
        var direction = World.Get<TargetWeaponDirectionData>(turret).Direction;
        if (direction == Vector3.Zero)
            direction = point - World.PositionOf(traverse.RootOr(turret));
        traverse.AimRotationAngle = Bearing(World.Get<WorldMatrix>(turret), direction, traverse.AimRotationAngle);

        float halfArc = traverse.RotationRange / 2;
        float goal = Maths.Clamp(traverse.AimRotationAngle, -halfArc, halfArc);
        World.Traverse(turret, ref traverse, NextAngle(traverse, goal));
        World.Get<RotationBufferData>(turret).Y = traverse.CurrentRotationAngle;
        traverse.IsMoved = MathF.Abs(traverse.CurrentRotationAngle - goal) > Joints.RestAngle;

        return traverse.Covers(traverse.AimRotationAngle)
            && traverse.IsOnBearing(Vector3.Distance(World.PositionOf(World.OwnerOf(turret)), point));
    }

    /// <summary>Degrees to the right of the mount's forward, -180 to 180.</summary>
    static float Bearing(in WorldMatrix mount, Vector3 direction, float lastBearing)
    {
        var level = new Vector2(Vector3.Dot(direction, mount.Right), Vector3.Dot(direction, mount.Forward)).Normalized();
        float right = MathF.Abs(level.X) < NoSide ? 0 : level.X;
        float side = Maths.Sign(right + TurnStickyFactor * Maths.Clamp01(-level.Y) * Maths.Sign(lastBearing));
        float angle = MathF.Atan2(MathF.Abs(level.X), level.Y) * Maths.ToDegrees;
        return side < 0 ? -angle : angle;
    }

    float NextAngle(in RotationData traverse, float goal)
    {
        if (float.IsNaN(traverse.CurrentRotationAngle))
            return goal;

        float step = traverse.RotationSpeed * DeltaTime;
        return traverse.RotationRange >= FullCircle
            ? Joints.MoveTheShortWay(traverse.CurrentRotationAngle, goal, step)
            : Maths.MoveTowards(traverse.CurrentRotationAngle, goal, step);
    }
}
