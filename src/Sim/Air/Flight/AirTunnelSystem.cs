using Vantor.Bodies;

namespace Zeph.Air.Flight;

/// <summary>
/// Bends an airplane's look direction so that it stays within its corridor of heights. Drones may dive out of it. After the match nobody
/// steers any more, and all others climb to the top of the corridor, above every hill.
/// </summary>
public sealed class AirTunnelSystem : EntitySystem
{
    static readonly Query _Airplanes = Query.All<AirplaneTag, LocalTag, AirplaneMovementData, SquadronParticipantMoveTaskData>()
        .And<BodyVelocity>().None<DeadTag, KamikazeTag, TakeOffData>();

    protected override void OnUpdate()
    {
        bool isMatchOver = World.Any<GameFinishedTag>();
        foreach (var airplane in World.Each(_Airplanes))
        {
            var flight = World.Get<AirplaneMovementData>(airplane);
            var body = World.Body(airplane);
            ref var look = ref World.Get<SquadronParticipantMoveTaskData>(airplane).LookDirection;

            float heightSoon = body.Transform.Position.Y + body.Velocity.Linear.Y * flight.CorridorMovementPredictionTime;
            var aim = look * flight.CorridorInputPredictionTime;
            float climb = isMatchOver ? flight.CorridorInputPredictionTime : aim.Y;
            float aimHeight = MathF.Min(MathF.Max(heightSoon + climb, flight.CorridorBottom), flight.CorridorTop);
            look = aim.WithY(aimHeight - heightSoon).NormalizedOr(body.Transform.Forward);
        }
    }
}
