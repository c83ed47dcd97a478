namespace Zeph.Air.Flight;

/// <summary>The network moves another client's airplane without a body, so its velocity is measured from frame to frame.</summary>
public sealed class CalculateRemoteAirplaneVelocity : EntitySystem
{
    static readonly Query _Airplanes = Query.All<RemoteTag, AirplaneTag, WorldMatrix, ExtrapolatedData>().None<KamikazeTag>();

    protected override void OnUpdate()
    {
        if (DeltaTime <= 0)
            return;

        foreach (var airplane in World.Each(_Airplanes))
        {
            ref var measured = ref World.Get<ExtrapolatedData>(airplane);
            var position = World.PositionOf(airplane);
            bool isFirstFrame = measured.PreviousFramePos == Vector3.Zero;
            measured.CalculatedVelocity = isFirstFrame ? Vector3.Zero : (position - measured.PreviousFramePos) / DeltaTime;
            measured.PreviousFramePos = position;
        }
    }
}
