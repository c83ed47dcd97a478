namespace Zeph.Weapons.Aiming;

/// <summary>
/// Other clients do not report where their ships look. A ship is assumed to look where its first gun points that is free to turn both ways.
/// </summary>
public sealed class RemoteSightSystem : EntitySystem
{
    /// <summary>Metres ahead of the gun.</summary>
    const float Distance = 200;

    /// <summary>Degrees from the end of its arc, where a gun may only wait for its target to come back.</summary>
    const float EndOfArc = 1;

    static readonly Query _Ships = Query.All<ShipTag, RemoteTag, TargetData, SocketGroupElementData>().None<DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var ship in World.Each(_Ships))
        {
            if (DirectionOf(ship) is { } direction)
                World.Get<TargetData>(ship).TargetPosition = World.PositionOf(ship) + direction * Distance;
        }
    }

    Vector3? DirectionOf(Entity ship)
    {
        foreach (var group in World.Buffer<SocketGroupElementData>(ship))
        {
            if (World.Has<AutoAimWeaponTag>(group.Entity))
                continue;
            foreach (var weapon in World.Buffer<SocketItemElementData>(group.Entity))
            {
                if (World.TryGet(weapon.Entity, out RotationData traverse)
                    && traverse.Covers(MathF.Abs(traverse.CurrentRotationAngle) + EndOfArc))
                    return World.Get<WorldMatrix>(traverse.RootOr(weapon.Entity)).Forward;
            }
        }

        return null;
    }
}
