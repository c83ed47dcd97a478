using Quill.Online.Rooms;
using Quill.Protocol.Messages;
using Quill.Signals;
using Zeph.Signals;

namespace Zeph.Lifecycle.Collisions;

/// <summary>An aircraft that touches anything is lost, and a drone that reaches a ship explodes on it. The room is told of both.</summary>
public sealed class RammingSystem : EntitySystem
{
    const float DefaultRamDamage = 100000;

    [Dependency] readonly IMessageSender _MessageSender = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly IHitFeedback? _Feedback;

    /// <summary>The contacts that this frame has judged. If it has several fixed steps, each contact can be read several times.</summary>
    readonly HashSet<(Entity, Entity)> _Judged = [];

    protected override void OnUpdate()
    {
        _Judged.Clear();
        foreach (var entity in World.Each<RammingEvent>())
        {
            World.Add<RemoveTag>(entity);
            var ramming = World.Get<RammingEvent>(entity);
            var (a, b) = (ramming.EntityA, ramming.EntityB);
            if (!_Judged.Add((a, b)) || World.Has<KamikazeLocalHitTag>(a) || World.Has<KamikazeLocalHitTag>(b))
                continue;

            Ram(victim: a, rammer: b);
            Ram(victim: b, rammer: a);
        }
    }

    void Ram(Entity victim, Entity rammer)
    {
        // Landing craft touch nothing: they come here only when their ship sinks under them.
        if (World.IsAircraft(victim) || World.Has<LandingVehicleTag>(victim))
            AddPawnDamage(victim, rammer);
        if (!World.Has<ShipTag>(victim) || !World.Has<KamikazeTag>(rammer))
            return;

        World.Add<KamikazeLocalHitTag>(rammer);
        World.Add<KilledTag>(rammer);
        World.Alert(victim);
        ReportHit(victim, rammer);

        // The drone's owner reports the damage to the ship.
        if (!World.Has<LocalTag>(rammer))
            return;

        if (World.TryGet(rammer, out GameEntityId drone))
            _MessageSender.SendMessage(new SuccessfulKamikazeMessage { KamikazeId = drone.Id }, reliable: true);
        AddPawnDamage(victim, rammer);
    }

    void ReportHit(Entity ship, Entity drone)
    {
        if (!World.TryGet(ship, out GameEntityId target) || !World.TryGet(drone, out GameEntityId source))
            return;
        _SignalBus.FireSignal(new DamageSignal(source.Id, target.Id, IsCrit: false));
        _Feedback?.AddHit(target.Id, World.Get<DamageData>(drone).Damage / World.Get<HealthData>(ship).MaxHealth);
    }

    void AddPawnDamage(Entity victim, Entity rammer)
    {
        if (World.Has<DeadTag>(victim))
            return;

        uint victimId = World.Get<GameEntityId>(victim).Id;
        // Only a drone means to do harm: no ship earns anything by being flown into.
        bool isArmed = World.TryGet(rammer, out DamageData charge);
        float amount = isArmed ? charge.Damage : DefaultRamDamage;
        uint rammerId = isArmed && World.TryGet(rammer, out GameEntityId drone) ? drone.Id : victimId;
        int now = World.Singleton<ServerTime>().ServerTimestamp;
        World.Hurt(victim, rammerId, amount, now);

        // Every client flies its own copy of a drone. If any copy could end it, the owner's might never arrive.
        if (World.Has<KamikazeTag>(victim) && World.Has<RemoteTag>(victim))
            return;
        var report = new RammingDamageData { VictimId = victimId, DamageAmount = amount, RammerId = rammerId, DamageTimestamp = now };
        _MessageSender.SendMessage(report, reliable: true);
    }
}
