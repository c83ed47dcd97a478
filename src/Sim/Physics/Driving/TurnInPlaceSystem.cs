namespace Zeph.Physics.Driving;

/// <summary>Gives a ship that lies still a little throttle while its helm is turned, so that it turns on the spot.</summary>
public sealed class TurnInPlaceSystem : EntitySystem
{
    const float TurnThrottle = 0.5f;
    const float BelowMetresASecond = 1;

    protected override void OnUpdate()
    {
        foreach (var ship in World.Each<ShipControlsData, ShipTrailViewData>())
        {
            var controls = World.Get<ShipControlsData>(ship);
            ref var engine = ref World.Get<Engine>(controls.Engine);
            bool liesStill = engine.MoveThrottle == 0 && World.Get<ShipTrailViewData>(ship).LinearVelocity.Length() < BelowMetresASecond;
            engine.TurnThrottle = liesStill && World.Get<Rudder>(controls.Rudder).InputRudder != 0 ? TurnThrottle : 0;
        }
    }
}
