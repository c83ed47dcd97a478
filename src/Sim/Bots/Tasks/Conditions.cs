using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>A question about the unit and its target.</summary>
public abstract class TargetCondition : UnitCondition
{
    public required Variable<EntityAIData> Target { get; init; }

    protected Entity Other => Target.Value.Entity;
}

/// <summary>Whether the target is a living unit.</summary>
public sealed class Alive : TargetCondition
{
    protected override bool OnCheck() => World.IsLiving(Other);
}

/// <summary>Whether the target is anything but a living unit.</summary>
public sealed class Dead : TargetCondition
{
    protected override bool OnCheck() => !World.IsLiving(Other);
}

/// <summary>Whether the target is one of the vehicles that ships put ashore.</summary>
public sealed class IsLanded : TargetCondition
{
    protected override bool OnCheck() => World.Has<LandingVehicleTag>(Other);
}

/// <summary>Whether some weapon of the unit can be aimed at the target.</summary>
public sealed class CanFocus : TargetCondition
{
    protected override bool OnCheck() => World.CanAimAt(Unit, Other);
}

/// <summary>Whether the unit's team sees the target.</summary>
public sealed class IsSeen : TargetCondition
{
    protected override bool OnCheck() => World.TryGetBuffer<PossibleTarget>(Unit, out var seen) && seen.Includes(Other);
}

/// <summary>Whether no land lies between the two decks.</summary>
public sealed class HaveLineOfFire : TargetCondition
{
    protected override bool OnCheck() => World.HasLineOfFire(Unit, Other);
}

/// <summary>Whether the target is further away than a given distance in metres.</summary>
public sealed class DistanceToTargetMoreThan : TargetCondition
{
    public Variable<float> Distance { get; init; } = new(0);

    protected override bool OnCheck() => World.Distance(Unit, Other) > Distance.Value;
}

/// <summary>False for a unit of the local player that is as weak as bots of this difficulty may make it.</summary>
public sealed class IsShootPossibleByLocalHealth : TargetCondition
{
    [Dependency] readonly AIOverMindService _AIOverMindService = null!;

    protected override bool OnCheck() => !_AIOverMindService.NeedCheckLocalPlayerHealth || !_AIOverMindService.IsLocalPlayers(Other)
        || _AIOverMindService.GetPlayerHealthThreshold() < World.PredictedHealthShare(Other);
}

/// <summary>Whether the local player's team has only one ship left of a full team.</summary>
public sealed class IsPlayersTeamDownToOne : UnitCondition
{
    [Dependency] readonly AIOverMindService _AIOverMindService = null!;

    protected override bool OnCheck() => _AIOverMindService.IsLocalTeamDownToOneShip;
}

/// <summary>Whether no more than a given number of ships are afloat, both teams together.</summary>
public sealed class FewShipsLeft : UnitCondition
{
    static readonly Query _Ships = Query.All<MainPawnTag, WorldMatrix>().None<DeadTag>();

    public required int Most { get; init; }

    protected override bool OnCheck()
    {
        int ships = 0;
        foreach (var _ in World.Each(_Ships))
            ships++;
        return ships <= Most;
    }
}

/// <summary>Whether the unit's trigger is pulled.</summary>
public sealed class IsFiring : UnitCondition
{
    protected override bool OnCheck() => World.TryGet(Unit, out FireData trigger) && trigger.Fire;
}

/// <summary>Whether a place is further away than a given distance in metres.</summary>
public class DistanceToPointMoreThan : UnitCondition
{
    public required Variable<Vector3> TargetPosition { get; init; }
    public Variable<float> Distance { get; init; } = new(0);

    protected virtual float LengthOf(Vector3 way) => way.Length();

    protected override bool OnCheck() => World.TryGetPosition(Unit, out var unit) && LengthOf(TargetPosition.Value - unit) > Distance.Value;
}

/// <summary>Whether a place is further away than a given distance in metres, measured on the map: heights do not count.</summary>
public sealed class PlaneDistanceToPointMoreThan : DistanceToPointMoreThan
{
    protected override float LengthOf(Vector3 way) => way.XZ().Length();
}

/// <summary>Whether the unit sees an enemy within a given distance in metres.</summary>
public sealed class HaveEnemyInRadius : UnitCondition
{
    public required float Radius { get; init; }

    protected override bool OnCheck()
    {
        if (!World.TryGetBuffer<PossibleTarget>(Unit, out var seen))
            return false;
        foreach (var other in seen)
        {
            bool isEnemyUnit = World.AreEnemies(Unit, other.Entity) && !World.Has<ProjectileTag>(other.Entity);
            if (isEnemyUnit && World.Distance(Unit, other.Entity) < Radius)
                return true;
        }

        return false;
    }
}

/// <summary>Whether the unit has less than a given share of its health left.</summary>
public sealed class HealthBelow : UnitCondition
{
    public Variable<float> Share { get; init; } = new(0);

    protected override bool OnCheck() => World.HealthShare(Unit) < Share.Value;
}

/// <summary>Whether a missile is heading for the unit.</summary>
public sealed class MissileIncoming : UnitCondition
{
    protected override bool OnCheck() => World.TryGet(Unit, out ProjectileDangerAlertData alert) && alert.MissileDangers > 0;
}

/// <summary>Whether the player or the autopilot controls the unit, as opposed to one that is left to itself meanwhile.</summary>
public sealed class IsUnderControl : UnitCondition
{
    protected override bool OnCheck() => World.Has<ControlTag>(Unit) || World.Has<AutopilotTag>(Unit);
}

/// <summary>Whether the target is an airplane or a helicopter.</summary>
public sealed class IsAircraft : TargetCondition
{
    protected override bool OnCheck() => World.IsAircraft(Other);
}

/// <summary>Whether the unit could fire at the target now with a weapon that is fired by hand and made only for aircraft.</summary>
public sealed class HasAntiAirRoundFor : TargetCondition
{
    protected override bool OnCheck()
    {
        if (!World.TryGetBuffer<SocketGroupElementData>(Unit, out var groups))
            return false;
        foreach (var group in groups)
        {
            bool isAntiAir = World.IsFiredByHand(group.Entity)
                && World.TryGet(group.Entity, out FocusingData focusing) && focusing.FocusingTargetLayers == FocusLayerType.Air;
            if (isAntiAir && World.HasRoundFor(Unit, group.Entity, Other))
                return true;
        }

        return false;
    }
}

/// <summary>Whether the unit is a ship that rises on its wings at speed.</summary>
public sealed class IsWingShip : UnitCondition
{
    protected override bool OnCheck() => World.Has<GlideBuoyancyData>(Unit);
}
