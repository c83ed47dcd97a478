namespace Zeph.Physics.Driving;

/// <summary>Takes the throttle off some ships, whatever their captains want.</summary>
public abstract class StopEngineSystem(Query ships) : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var ship in World.Each(ships))
        {
            ref var engine = ref World.EngineOf(ship);
            engine.MoveThrottle = engine.TurnThrottle = 0;
        }
    }
}

/// <summary>Stops the engines of wrecks.</summary>
public sealed class DeadThrottleSystem() : StopEngineSystem(Query.All<ShipControlsData, ShipTag, DeadTag>());

/// <summary>Stops all engines when the match is over.</summary>
public sealed class GameFinishedThrottleSystem() : StopEngineSystem(Query.All<ShipControlsData, ShipTag>());
