namespace Zeph.Weapons.Aiming;

/// <summary>The turrets of other clients follow the angles last received, at their own speed and always the short way.</summary>
public sealed class ApplyRemoteRotationSystem : EntitySystem
{
    /// <summary>Seconds. A turn arrives in steps of some ten degrees, and the turret waits for each.</summary>
    const float MaxWaitSeconds = 0.35f;

    protected override void OnUpdate()
    {
        foreach (var turret in World.Each<RotationData, RotationBufferData, RemoteTag>())
        {
            ref var traverse = ref World.Get<RotationData>(turret);
            float goal = World.Get<RotationBufferData>(turret).Y;
            World.Traverse(turret, ref traverse, Follow(traverse.CurrentRotationAngle, goal, traverse.RotationSpeed));
            bool isAtGoal = MathF.Abs(Maths.DeltaAngle(traverse.CurrentRotationAngle, goal)) <= Joints.RestAngle;
            traverse.RemoteTurnTime = isAtGoal ? Maths.AtLeast(traverse.RemoteTurnTime - DeltaTime, 0) : MaxWaitSeconds;
            traverse.IsMoved = traverse.RemoteTurnTime > 0;
        }

        foreach (var turret in World.Each<ElevationData, RotationBufferData, RemoteTag>())
        {
            ref var elevation = ref World.Get<ElevationData>(turret);
            float goal = World.Get<RotationBufferData>(turret).X;
            World.Elevate(ref elevation, Follow(elevation.CurrentAngle, goal, elevation.ElevationSpeed));
        }
    }

    float Follow(float current, float goal, float speed)
    {
        if (!float.IsFinite(goal))
            return current;
        return float.IsNaN(current) ? goal : Joints.MoveTheShortWay(current, goal, speed * DeltaTime);
    }
}
