using Vantor.Bodies;

namespace Zeph.Air.Flight;

/// <summary>Bends an airplane's look direction so that it stays within its corridor of heights. Drones may dive out of it.</summary>
public sealed class AirTunnelSystem : EntitySystem
{
    static readonly Query _Airplanes = Query.All<AirplaneTag, LocalTag, AirplaneMovementData, SquadronParticipantMoveTaskData>()
        .And<BodyVelocity>().None<DeadTag, KamikazeTag, TakeOffData>();

    protected override void OnUpdate()
    {
        foreach (var airplane in World.Each(_Airplanes))
        {
            var flight = World.Get<AirplaneMovementData>(airplane);
            var body = World.Body(airplane);
            ref var look = ref World.Get<SquadronParticipantMoveTaskData>(airplane).LookDirection;

            float heightSoon = body.Transform.Position.Y + body.Velocity.Linear.Y * flight.CorridorMovementPredictionTime;
            var aim = look * flight.CorridorInputPredictionTime;
            float aimHeight = MathF.Min(MathF.Max(heightSoon + aim.Y, flight.CorridorBottom), flight.CorridorTop);
            look = aim.WithY(aimHeight - heightSoon).NormalizedOr(body.Transform.Forward);
        }
    }
}
