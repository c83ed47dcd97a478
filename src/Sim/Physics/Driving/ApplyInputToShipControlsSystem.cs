namespace Zeph.Physics.Driving;

/// <summary>Passes the movement input of a ship's player or bot on to its engine and rudder.</summary>
public sealed class ApplyInputToShipControlsSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var ship in World.Each<ShipControlsData, MoveData>())
        {
            var controls = World.Get<ShipControlsData>(ship);
            var wish = World.Get<MoveData>(ship).Value;
            World.Get<Engine>(controls.Engine).MoveThrottle = wish.Y;
            World.Get<Rudder>(controls.Rudder).InputRudder = wish.X;
        }
    }
}
