namespace Zeph.Physics.Sinking;

/// <summary>Runs down the time until the next part of a wreck floods.</summary>
public sealed class SinkShipDataTimerUpdateSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var sinking in World.Each<SinkShipData>())
            World.Get<SinkShipData>(sinking).Timer.Update(DeltaTime);
    }
}
