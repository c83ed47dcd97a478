namespace Zeph.Physics.Underwater;

/// <summary>Runs down the wait between two changes of depth.</summary>
public sealed class ShipDiveDataTimerUpdateSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var submarine in World.Each<ShipDiveData>())
            World.Get<ShipDiveData>(submarine).Timer.Update(DeltaTime);
    }
}
