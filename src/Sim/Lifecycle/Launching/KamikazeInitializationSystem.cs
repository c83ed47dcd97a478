/*
 * Works off KamikazeIntentionData, which sits on request entities of its own and names the drone,
 * the target and the damage. Launch turns a living drone into a kamikaze by changing its
 * components in place.
 */
using Quill.Protocol;
using Quill.Signals;
using Zeph.Net;
using Zeph.Signals;

namespace Zeph.Lifecycle.Launching;

/// <summary>Takes a drone out of its formation, arms it and makes it agile enough to hit its target.</summary>
public sealed class KamikazeInitializationSystem : EntitySystem
{
    const float MaxTurnSpeed = 10;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<KamikazeIntentionData>())
        {
            // The request is marked for removal before the drone is checked, so one for a dead
            // drone does not linger.
            World.Add<RemoveTag>(entity);
            var request = World.Get<KamikazeIntentionData>(entity);
            if (World.IsLiving(request.KamikazeEntity))
                Launch(request.KamikazeEntity, request);
        }
    }

    void Launch(Entity drone, in KamikazeIntentionData request)
    {
        World.Add<KamikazeTag>(drone);
        World.Add(drone, new DamageData { Damage = request.Damage });
        World.Remove<SquadronMemberTag>(drone);
        // The whole component is replaced, so nothing of the former target remains.
        World.Get<TargetData>(drone) = new() { Target = request.TargetEntity, TargetPosition = request.TargetPosition };

        // A drone without airplane movement keeps its handling.
        if (World.Has<AirplaneMovementData>(drone))
        {
            ref var flight = ref World.Get<AirplaneMovementData>(drone);
            flight.PitchController = new PIDController(P: 1.5f, D: 0.8f);
            flight.YawController = new PIDController(P: 3, D: 3);
            flight.RollController = new PIDController(P: 1.5f, D: 0.4f);
            flight.MaxPitchSpeed = flight.MaxYawSpeed = flight.MaxRollSpeed = MaxTurnSpeed;
        }

        // The signal is only for a drone that is under local control and whose id also belongs to
        // the local player.
        if (World.Has<LocalPlayerControlTag>(drone) && _PlayerIdsService.IsLocal(World.Get<GameEntityId>(drone).Id.GetShortPlayerId()))
            _SignalBus.FireSignal(new LocalPlayerKamikazeSignal());
    }
}
