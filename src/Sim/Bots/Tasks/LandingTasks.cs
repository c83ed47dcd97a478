using Vantor.Behaviour;
using Zeph.Air.Landing;
using SquadronService = Zeph.Net.Pawns.SquadronService;

namespace Zeph.Bots.Tasks;

/// <summary>Gives the unit a tag that a system or a view is waiting for.</summary>
public abstract class TagAction<TTag> : InstantAction where TTag : struct, IComponent
{
    protected sealed override bool Do()
    {
        if (World.Exists(Unit))
            World.Add<TTag>(Unit);
        return true;
    }
}

public sealed class SetReadyToLand : TagAction<ReadyToLandTag>;

public sealed class SetReadyToDespawn : TagAction<ReadyToDespawn>;

public sealed class StartTrosseAnimation : TagAction<PlayTrosseAnimation>;

/// <summary>Whether a landing vehicle has deployed.</summary>
public sealed class IsLandingReady : UnitCondition
{
    protected override bool OnCheck() => World.Has<LandingReady>(Unit);
}

/// <summary>Whether a helicopter's squadron has claimed a landing point.</summary>
public sealed class IsOnLandingTask : UnitCondition
{
    protected override bool OnCheck() => World.Has<OnLandingTask>(Unit);
}

static class LandingReadings
{
    /// <summary>Whether the room has put ashore the troops that a squadron of helicopters carried.</summary>
    public static bool HasLandedTroops(this SquadronService squadrons, World world, Entity squadron) =>
        world.TryGet(squadron, out LandingTaskData task) && squadrons.HasLanded(task.LandingSquadron);
}

/// <summary>Whether the troops that a helicopter's squadron carried are ashore.</summary>
public sealed class AreTroopsAshore : UnitCondition
{
    [Dependency] readonly SquadronService _SquadronService = null!;

    public required Variable<EntityAIData> Squadron { get; init; }

    protected override bool OnCheck() => _SquadronService.HasLandedTroops(World, Squadron.Value.Entity);
}

/// <summary>Waits until the room has put the troops ashore, and then gives the helicopter back to its formation and its height.</summary>
public sealed class WaitForLandingEnd : UnitAction
{
    [Dependency] readonly SquadronService _SquadronService = null!;

    public required Variable<EntityAIData> Squadron { get; init; }

    protected override void OnUpdate()
    {
        if (!_SquadronService.HasLandedTroops(World, Squadron.Value.Entity))
            return;

        World.Add<ReturnAfterLandingTag>(Unit);
        World.Remove<LockDynamicAltitudeTag>(Unit);
        World.Remove<IndependentMove>(Unit);
        End(true);
    }
}

/// <summary>Chooses a group that has troops ready to land, by a ship's ramp or a helicopter's hoist.</summary>
public sealed class ChooseLanding : ChooseWeaponGroup
{
    /// <summary>Chooses only a group that could land now, and outputs the position of its zone's free point.</summary>
    public bool InReach { get; init; }
    public Variable<Vector3> Output { get; init; } = new(default);

    protected override bool FilterGroup(Entity group)
    {
        if (!World.HasTroopsReady(group) || World.Has<TroopsOutTag>(World.FirstWeaponOf(group)))
            return false;
        if (!InReach)
            return true;
        if (!World.TryGetPosition(World.FreePointOf(World.Get<ActiveLandingZoneData>(group).ActiveZoneEntity), out var point))
            return false;
        Output.Value = point;
        return true;
    }
}

/// <summary>Chooses a launcher whose transport helicopters and their troops are on board.</summary>
public sealed class ChooseAirLift : ChooseWeaponGroup
{
    protected override bool FilterGroup(Entity group)
    {
        var launcher = World.FirstWeaponOf(group);
        return World.Has<LandingMotherShipPawnLauncherGroup>(group) && World.IsLoaded(launcher) && !World.Has<TroopsOutTag>(launcher);
    }
}

/// <summary>Finds the zone with a free point that is best for troops: near the unit, and near the middle, where ships meet.</summary>
public sealed class FindLandingZone : InstantAction
{
    /// <summary>How much a metre from the middle of the map counts, compared with a metre from the unit.</summary>
    const float MiddleWeight = 1.5f;

    public required Variable<EntityAIData> Zone { get; init; }
    public required Variable<Vector3> Output { get; init; }
    public float MaxDistance { get; init; } = float.MaxValue;
    public float MaxFromMiddle { get; init; } = float.MaxValue;

    protected override bool Do()
    {
        var best = Entity.Null;
        float least = float.MaxValue;
        foreach (var zone in World.Each<LandingZoneData, WorldMatrix>())
        {
            float way = World.Distance(Unit, zone);
            float fromMiddle = World.PositionOf(zone).Length();
            float cost = way + MiddleWeight * fromMiddle;
            if (way > MaxDistance || fromMiddle > MaxFromMiddle || !(cost < least) || World.FreePointOf(zone).IsNull)
                continue;
            best = zone;
            least = cost;
            Output.Value = World.PositionOf(zone);
        }

        Zone.Publish(best);
        return !best.IsNull;
    }
}

/// <summary>
/// Finds where a ship must head to get a beach into its sector: the water before the beach. A ship that is near goes out to sea again if it
/// lands over its stern, or if the beach lies abeam, where it would wait in vain; it then comes back with its bow to the beach.
/// </summary>
public sealed class FindLandingApproach : InstantAction
{
    /// <summary>Metres before the zone: where the ship makes for, and where it goes out to.</summary>
    const float Roads = 45, Offing = 160;

    /// <summary>The share of the sector's reach within which a ship is near.</summary>
    const float NearShare = 0.9f;

    public required Variable<EntityAIData> Zone { get; init; }
    public required Variable<Vector3> Output { get; init; }

    protected override bool Do()
    {
        if (!World.TryGet(Zone.Value.Entity, out WorldMatrix zone) || !World.TryGet(Unit, out StraightLandingSectorData sector))
            return false;

        var ship = World.Get<WorldMatrix>(Unit);
        var way = ship.Position - zone.Position;
        bool hasDock = MathF.Abs(sector.MiddleAngle()) > 90;
        bool facesBeach = sector.Reaches(ship.Position, ship.Forward.Heading(), zone);
        bool isNear = way.Length() < NearShare * sector.MaxDistance && Vector3.Dot(way, zone.Forward) > Roads / 2;
        Output.Value = (zone.Position + zone.Forward * (isNear && (hasDock || !facesBeach) ? Offing : Roads)).WithY(0);
        return true;
    }
}
