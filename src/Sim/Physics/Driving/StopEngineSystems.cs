namespace Zeph.Physics.Driving;

/// <summary>Stops some ships and centres their helm, whatever their captains want: otherwise they would turn on the spot.</summary>
public abstract class StopEngineSystem(Query ships) : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var ship in World.Each(ships))
        {
            var controls = World.Get<ShipControlsData>(ship);
            ref var engine = ref World.Get<Engine>(controls.Engine);
            engine.MoveThrottle = engine.TurnThrottle = 0;
            World.Get<Rudder>(controls.Rudder).InputRudder = 0;
        }
    }
}

/// <summary>Stops the engines of wrecks.</summary>
public sealed class DeadThrottleSystem() : StopEngineSystem(Query.All<ShipControlsData, ShipTag, DeadTag>());

/// <summary>Stops all engines when the match is over.</summary>
public sealed class GameFinishedThrottleSystem() : StopEngineSystem(Query.All<ShipControlsData, ShipTag>());
