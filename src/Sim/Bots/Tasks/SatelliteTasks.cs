using Quill.Protocol;
using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

static class Escorts
{
    /// <summary>False for an escort that is on its own because its ship and all others are gone.</summary>
    public static bool TryGetMother(this World world, Entity escort, out Entity mother)
    {
        mother = world.TryGet(escort, out SatelliteSourceData source) ? source.DataSourceEntity : Entity.Null;
        return mother != escort && world.Has<WorldMatrix>(mother);
    }
}

/// <summary>Whether the escort has anybody to keep station on.</summary>
public sealed class HasMotherShip : UnitCondition
{
    protected override bool OnCheck() => World.TryGetMother(Unit, out _);
}

/// <summary>
/// Finds an escort's station beside its ship, whether the escort is off station, and whether it is so far off that it needs help to catch
/// up.
/// </summary>
public class GetSatelliteMovePosition : InstantAction
{
    /// <summary>Metres within which a station needs open water. Otherwise it is moved round the ship, by these degrees at a time.</summary>
    const float WaterWithin = 10, ShiftDegrees = 20;

    [Dependency] readonly CustomNavmeshBake? _Navigation;

    public Variable<float> BuffActiveDistance { get; init; } = new(30);
    public Variable<float> StopDistance { get; init; } = new(5);
    public required Variable<Vector3> Output { get; init; }
    public required Variable<bool> NeedMove { get; init; }
    public required Variable<bool> NeedBuff { get; init; }
    public required Variable<float> SetStopDistance { get; init; }
    public required Variable<bool> IgnoreSeparation { get; init; }

    protected virtual Entity GetTargetEntity(Entity mother) => mother;

    protected virtual void SetSatelliteZone(ref SatelliteZoneData zone, in WorldMatrix target)
    {
        zone.CurrentMinRadius = zone.MinRadius;
        zone.CurrentMaxRadius = zone.MaxRadius;
    }

    protected virtual Vector3 GetTargetPoint(in SatelliteZoneData zone, in WorldMatrix target) =>
        SatelliteUtils.GetZoneCenterPoint(target.Position, target.Forward, zone);

    /// <summary>Metres from the target beyond which the escort is helped.</summary>
    protected virtual float GetBuffDistance(in SatelliteZoneData zone) => BuffActiveDistance.Value;

    protected sealed override bool Do()
    {
        SetStopDistance.Value = StopDistance.Value;
        if (!World.TryGetMother(Unit, out var mother) || !World.TryGet(Unit, out SatelliteZoneData zone))
            return true;

        var target = World.Get<WorldMatrix>(GetTargetEntity(mother));
        var position = World.PositionOf(Unit);
        SetSatelliteZone(ref zone, target);
        Output.Value = FindTargetPoint(ref zone, target);
        NeedBuff.Value = Vector3.Distance(position, target.Position) >= GetBuffDistance(zone);
        NeedMove.Value = !SatelliteUtils.IsInsideZone(position, target.Position, zone);
        IgnoreSeparation.Value = false;
        return true;
    }

    Vector3 FindTargetPoint(ref SatelliteZoneData zone, in WorldMatrix target)
    {
        var point = GetTargetPoint(zone, target);
        if (_Navigation?.Mesh is not { } mesh)
            return point;

        float middle = Maths.Repeat(zone.MinAngleDeg + Maths.DeltaAngle(zone.MinAngleDeg, zone.MaxAngleDeg) / 2, 360);
        float shift = middle < 180 ? ShiftDegrees : -ShiftDegrees;
        Vector3 onWater;
        for (float turned = ShiftDegrees; !mesh.Sample(point, WaterWithin, out onWater) && turned < 360; turned += ShiftDegrees)
        {
            zone.MinAngleDeg += shift;
            zone.MaxAngleDeg += shift;
            point = GetTargetPoint(zone, target);
        }

        // Bots keep out of harbours and off the border. There the escort waits for its ship as near as it can.
        return onWater;
    }
}

/// <summary>The station of a flame boat is on the nearer beam of its target, within reach of its flame.</summary>
public sealed class GetFireRaiserSatelliteMovePosition : GetSatelliteMovePosition
{
    /// <summary>Metres ahead of the target's middle, since a boat lags behind its station.</summary>
    const float Lead = 3;

    /// <summary>Degrees from the target's bow.</summary>
    const float Abeam = 90;

    [Dependency] readonly SatelliteZoneConfig _SatelliteZoneConfig = null!;

    public required Variable<EntityAIData> Target { get; init; }

    protected override Entity GetTargetEntity(Entity mother) => World.Has<WorldMatrix>(Target.Value.Entity) ? Target.Value.Entity : mother;

    protected override void SetSatelliteZone(ref SatelliteZoneData zone, in WorldMatrix target)
    {
        bool isToPort = Vector3.Dot(World.PositionOf(Unit) - target.Position, target.Right) < 0;
        zone.MinAngleDeg = isToPort ? -Abeam : Abeam;
        zone.MaxAngleDeg = zone.MinAngleDeg;
        zone.CurrentMinRadius = _SatelliteZoneConfig.FireRaiserAttackMinRadius;
        zone.CurrentMaxRadius = _SatelliteZoneConfig.FireRaiserAttackMaxRadius;
    }

    protected override Vector3 GetTargetPoint(in SatelliteZoneData zone, in WorldMatrix target) =>
        SatelliteUtils.GetZoneCenterPoint(target.Position + target.Forward * Lead, target.Forward, zone);

    protected override float GetBuffDistance(in SatelliteZoneData zone) => MathF.Min(zone.CurrentMinRadius, BuffActiveDistance.Value);
}

/// <summary>
/// Finds an escort's place beside its ship in the port, a point on the line along which the place moves, and whether the escort should make
/// for it.
/// </summary>
public sealed class GetSatelliteMenuMovePosition : InstantAction
{
    /// <summary>The group number in the id of a ship's first escort in port, beyond the groups that her launchers take.</summary>
    public const int FirstEscortGroup = 24;

    /// <summary>Metres behind the place.</summary>
    const float LineBegins = 2;

    /// <summary>Squared metres from its place at which the escort starts, and at which it stops again.</summary>
    public Variable<float> StartMoveRadius { get; init; } = new(70);
    public Variable<float> StopMoveRadius { get; init; } = new(20);

    public required Variable<Vector3> Output { get; init; }
    public required Variable<Vector3> StartTargetPosition { get; init; }
    public required Variable<float> SetStopDistance { get; init; }
    public required Variable<bool> NeedMove { get; init; }

    protected override bool Do()
    {
        SetStopDistance.Value = StopMoveRadius.Value;
        if (!World.TryGetMother(Unit, out var mother) || !World.TryGet(Unit, out GameEntityId id)
            || !World.TryGetBuffer<SatelliteRelativePositionElement>(mother, out var places) || places.IsEmpty)
        {
            return true;
        }

        int index = Maths.Clamp(id.Id.GetGroupNumber() - FirstEscortGroup, 0, places.Count - 1);
        var ship = World.Get<WorldMatrix>(mother);
        Output.Value = ship.TransformPoint(places[index].Offset);
        StartTargetPosition.Value = Output.Value - ship.Forward * LineBegins;
        float offSoon = Vector3.DistanceSquared(World.PositionOf(Unit), Output.Value + World.VelocityOf(mother));
        if (offSoon >= StartMoveRadius.Value)
            NeedMove.Value = true;
        else if (offSoon <= StopMoveRadius.Value)
            NeedMove.Value = false;
        return true;
    }
}

/// <summary>Makes an escort faster and nimbler for as long as it has to catch up.</summary>
public sealed class UpdateSatelliteBuffs : InstantAction
{
    public Variable<float> SpeedBuffValue { get; init; } = new(400);
    public Variable<float> TurnBuffValue { get; init; } = new(1);
    public Variable<float> RollBuffValue { get; init; } = new(0);
    public Variable<float> DragBuffValue { get; init; } = new(3);
    public Variable<float> RudderAngleSpeedValue { get; init; } = new(10);
    public required Variable<bool> NeedBuff { get; init; }

    protected override bool Do()
    {
        if (!World.TryGetMother(Unit, out _) || !World.TryGetBuffer<AIBuffElementData>(Unit, out var buffs))
            return true;
        if (NeedBuff.Value && buffs.IsEmpty)
        {
            Log.Info("Add speed buff to satellite");
            Add(StatType.Speed, StatModificationType.NumericAbsolute, SpeedBuffValue.Value);
            Add(StatType.Roll, StatModificationType.NumericReplacing, RollBuffValue.Value);
            Add(StatType.Drag, StatModificationType.NumericReplacing, DragBuffValue.Value);
            Add(StatType.RudderSpeed, StatModificationType.NumericAbsolute, RudderAngleSpeedValue.Value);
            Add(StatType.Turn, StatModificationType.NumericAbsolute, TurnBuffValue.Value);
        }
        else if (!NeedBuff.Value && !buffs.IsEmpty)
        {
            Log.Info("Remove speed buff from satellite");
            World.RemoveBotBuffs(Unit);
        }

        return true;
    }

    void Add(StatType stat, StatModificationType kind, float value)
    {
        var id = World.Singleton<StatModifierIdAllocatorData>().GetNextId();
        World.Create(new AddStatModificationIntention
        {
            Target = Unit,
            StatModificationId = id,
            ModificationType = kind,
            StatType = stat,
            ModificationValue = value,
        });
        World.Buffer<AIBuffElementData>(Unit).Add(new AIBuffElementData { Id = id });
    }
}

/// <summary>Whether the enemy sees the escort or its ship; until then it holds its fire, so as not to give both away.</summary>
public sealed class IsSatelliteOrMothershipDetected : UnitCondition
{
    protected override bool OnCheck() =>
        World.TryGet(Unit, out SatelliteSourceData source) && (IsDetected(Unit) || IsDetected(source.DataSourceEntity));

    bool IsDetected(Entity pawn) => World.TryGetBuffer<Detected>(pawn, out var sightings) && !sightings.IsEmpty;
}

/// <summary>Whether the escort is a flame boat and its target a ship that it can set alight.</summary>
public sealed class CheckSatelliteFireRaiserInAttack : TargetCondition
{
    protected override bool OnCheck()
    {
        if (!World.TryGetMother(Unit, out var mother) || !World.TryGetBuffer<AbilityElementData>(Unit, out var abilities))
            return false;
        foreach (var ability in abilities)
        {
            if (World.Has<FireRaiserAbility>(ability.Entity))
                return Other != mother && World.IsLiving(Other) && World.Has<ShipTag>(Other);
        }

        return false;
    }
}
