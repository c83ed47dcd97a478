using Quill.Signals;
using Vantor.Bodies;
using VantorDI;
using Zeph.Signals;

namespace Zeph.Lifecycle.Solo;

/// <summary>In a battle ships only shove each other. Sailing alone, with no guns to fire, a ram does damage by its speed.</summary>
public sealed class SoloRammingSystem : EntitySystem
{
    /// <summary>Seconds in which two hulls that grind on are still in the same ram.</summary>
    const double RamSeconds = 2;

    static readonly Query _Ships = Query.All<ShipTag, GameEntityId, VelocityData, HealthData, InputDamage>();

    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly Dictionary<(Entity, Entity), double> _RamEnds = [];

    protected override void OnUpdate()
    {
        var rules = World.Singleton<SoloBattleRules>();
        foreach (var (pair, end) in _RamEnds)
            if (end < World.ElapsedTime)
                _RamEnds.Remove(pair);

        foreach (var contact in World.Bodies.Contacts)
        {
            if (!World.Matches(contact.A, _Ships) || !World.Matches(contact.B, _Ships) || _RamEnds.ContainsKey((contact.A, contact.B)))
                continue;

            // These velocities are from before the frame's steps, in which the hulls have stopped each other.
            float fromA = Vector3.Dot(World.Get<VelocityData>(contact.A).Velocity.WithY(0), contact.Normal);
            float fromB = -Vector3.Dot(World.Get<VelocityData>(contact.B).Velocity.WithY(0), contact.Normal);
            float closing = fromA + fromB;
            if (closing <= rules.HarmlessRamSpeed)
                continue;

            _RamEnds[(contact.A, contact.B)] = World.ElapsedTime + RamSeconds;
            float force = (closing - rules.HarmlessRamSpeed) * rules.RamDamagePerSpeed, shareOfA = Maths.Clamp01(fromA / closing);
            Hurt(contact.B, contact.A, force * float.Lerp(rules.RamRecoil, 1, shareOfA), contact);
            Hurt(contact.A, contact.B, force * float.Lerp(rules.RamRecoil, 1, 1 - shareOfA), contact);
        }
    }

    void Hurt(Entity victim, Entity rammer, float share, in Contact contact)
    {
        uint rammerId = World.Get<GameEntityId>(rammer).Id;
        World.Buffer<InputDamage>(victim).Add(new InputDamage
        {
            DamageSourceId = rammerId,
            DamageAmount = share * World.Get<HealthData>(rammer).MaxHealth,
            HitPosition = contact.Point,
            HitTimestamp = World.Singleton<ServerTime>().ServerTimestamp,
            IsLocal = true,
        });
        _SignalBus.FireSignal(new DamageSignal(rammerId, World.Get<GameEntityId>(victim).Id, IsCrit: false));
        _SignalBus.FireSignal(new CollisionShipRammingSignal(victim));
    }
}
