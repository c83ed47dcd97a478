using Vantor.Entities;
using Zeph.Core;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Lifecycle.Solo;
using Zeph.Models.Land;

namespace Zeph.TestSail;

/// <summary>One of the other ships of a test sail, in all its lives: it lies or cruises, sinks, is taken away and comes back.</summary>
public sealed class TargetShip(TargetPlan plan, MapPlace berth, TestSailConfig config, World world, SoloBattle battle)
{
    /// <summary>Metres within which a waypoint counts as reached, and degrees off course that put the helm hard over.</summary>
    const float WaypointReach = 25, FullHelmDegrees = 25;

    /// <summary>It does not come back while another ship is this near its place.</summary>
    const float Elbowroom = 32;

    int _Waypoint;
    float _WreckSeconds, _SecondsToReturn;

    public ShipItem Item { get; } = ItemCatalogue.Shipped.Get<ShipItem>(plan.Ship);

    /// <summary>The null entity while it is away.</summary>
    public Entity Entity { get; private set; }
    public ShipReadings? Readings => ShipReadings.Of(world, Entity);

    /// <summary>The game id that it has asked for and not got yet.</summary>
    internal uint? AwaitedId { get; private set; }

    MapPlace Start => berth.Moved(plan.Start.Place) with { Heading = berth.Heading + plan.Start.Heading };

    internal void Launch()
    {
        (_Waypoint, _WreckSeconds, _SecondsToReturn) = (0, 0, config.ReturnSeconds);
        AwaitedId = battle.SpawnOther(Item, Start.Position, Start.Rotation);
    }

    // A wreck has no game id any more, so the entity is what is kept.
    internal void Arrive(Entity entity) => (Entity, AwaitedId) = (entity, null);

    internal void Update(float seconds)
    {
        switch (Readings)
        {
            case { IsSunk: false } ship:
                Steer(ship);
                break;
            case { } wreck:
                AwaitRemoval(wreck, seconds);
                break;
            default:
                AwaitReturn(seconds);
                break;
        }
    }

    void AwaitRemoval(in ShipReadings wreck, float seconds)
    {
        _WreckSeconds += seconds;
        if (wreck.Position.Y > -config.WreckDepth && _WreckSeconds < config.WreckSeconds)
            return;
        battle.Remove(Entity);
        Entity = Entity.Null;
    }

    void AwaitReturn(float seconds)
    {
        _SecondsToReturn -= seconds;
        if (_SecondsToReturn <= 0 && IsPlaceFree())
            Launch();
    }

    bool IsPlaceFree()
    {
        foreach (var ship in world.Each<Physics.ShipTag, TransformData>())
        {
            if (Vector2.Distance(world.Get<TransformData>(ship).Position.XZ(), Start.Place) < Elbowroom)
                return false;
        }

        return true;
    }

    void Steer(in ShipReadings ship)
    {
        if (plan.Route.Count == 0)
            return;
        var way = (berth.Moved(plan.Route[_Waypoint]).Position - ship.Position).WithY(0);
        if (way.Length() < WaypointReach)
            _Waypoint = (_Waypoint + 1) % plan.Route.Count;
        float helm = Maths.DeltaAngle(ship.Heading, way.Heading()) / FullHelmDegrees;
        world.Get<MoveData>(Entity).Value = new Vector2(Maths.Clamp(helm, -1, 1), plan.Throttle);
    }
}
