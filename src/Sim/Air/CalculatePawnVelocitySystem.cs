using Vantor.Bodies;

namespace Zeph.Air;

/// <summary>Gives every living pawn one velocity to read, whether its body or the network moves it.</summary>
public sealed class CalculatePawnVelocitySystem : EntitySystem
{
    static readonly Query _RemoteAirplanes = Query.All<AirplaneTag, RemoteTag, ExtrapolatedData, VelocityData>().None<DeadTag>();
    static readonly Query _LocalAirplanes = Query.All<AirplaneTag, LocalTag, BodyVelocity, VelocityData>().None<DeadTag>();
    static readonly Query _Others = Query.All<BodyVelocity, VelocityData>().None<AirplaneTag, DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var airplane in World.Each(_RemoteAirplanes))
            World.Get<VelocityData>(airplane).Velocity = World.Get<ExtrapolatedData>(airplane).CalculatedVelocity;
        CopyFromBodies(_LocalAirplanes);
        CopyFromBodies(_Others);
    }

    void CopyFromBodies(Query pawns)
    {
        foreach (var pawn in World.Each(pawns))
            World.Get<VelocityData>(pawn).Velocity = World.Get<BodyVelocity>(pawn).Linear;
    }
}
