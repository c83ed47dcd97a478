/*
 * Takes a pawn's explosive charge from its authoring to the blast. The authoring bakes the cue
 * names, and initialization adds the radii and the damage from the stats. During a use,
 * PreBranderAbilitySystem shows the fuse while the ability has PreparationAbility;
 * BranderAbilitySystem then waits for ApplyAbility to reach full progress, hurts the enemies in
 * reach and shows the blast. Damage is applied wherever the system runs, but reported only where
 * the ability itself is run.
 */
using Quill.Online.Rooms;
using Quill.Protocol.Messages;
using Quill.Rendering.Effects;
using Quill.Signals;
using Quill.Stats;
using Vantor.Bodies;
using Zeph.Abilities.Initialization;
using Zeph.Abilities.Use;
using Zeph.Audio;
using Zeph.Items.Records;
using Zeph.Items.Stats;
using Zeph.Rendering.Effects;
using Zeph.Signals;

namespace Zeph.Abilities.Kinds;

/// <summary>Blows the pawn up among its enemies.</summary>
public struct BranderAbility : IComponent
{
    /// <summary>The effect that is shown while the fuse burns.</summary>
    public string VFXName;

    /// <summary>
    /// Empty for a blast without a visual effect; the sound name below works the same way.
    /// </summary>
    public string BlastVFXName;
    public string BlastSFXName;
    public float SplashMinRadius;
    /// <summary>
    /// Also the radius of the search for victims, so nothing beyond it is considered.
    /// </summary>
    public float SplashMaxRadius;
    public float Damage;
}

/// <summary>The charge that blows its pawn up.</summary>
[AbilityKind(AbilityType.Brander)]
public sealed class BranderAbilityAuthoring : BaseAbilityAuthoring
{
    public string VFXName = "";
    public string BlastVFXName = "";
    public string BlastSFXName = "";

    public override void SetCues(AbilityCues cues)
    {
        // Keeps the sounds of the use, which the base class bakes; the names below are extra.
        base.SetCues(cues);
        // The item's main effect becomes the burning fuse, while its end effect and end sound
        // belong to the blast.
        VFXName = cues.Effect;
        BlastVFXName = cues.EndEffect;
        BlastSFXName = cues.EndSound;
    }

    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        // The radii and the damage stay zero until initialization reads the stats.
        baker.Add(new BranderAbility { VFXName = VFXName, BlastVFXName = BlastVFXName, BlastSFXName = BlastSFXName });
        baker.Add<AfterDeathAbilityTag>();
        // Baked empty, since initialization looks for this buffer and fills it. The blast ignores
        // it and finds its victims by distance.
        baker.AddBuffer<AbilityApplyTargetData>();
    }
}

public sealed class BranderAbilityInitializationSystem : KindInitializationSystem<BranderAbility>
{
    protected override IAbilityData Read(StatsController stats, ref BranderAbility ability)
    {
        ability.SplashMinRadius = stats.GetStatValue<float>(AbilityStatId.SplashMinRadius);
        ability.SplashMaxRadius = stats.GetStatValue<float>(AbilityStatId.SplashMaxRadius);
        ability.Damage = stats.GetStatValue<float>(AbilityStatId.Damage);
        return new BranderAbilityData
        {
            SplashMinRadius = ability.SplashMinRadius,
            SplashMaxRadius = ability.SplashMaxRadius,
            Damage = ability.Damage,
        };
    }
}

/// <summary>Triggers the charge as soon as its ship has sunk.</summary>
public sealed class TryUsePassiveBranderAbilitySystem : PassiveAbilitySystem<BranderAbility>;

/// <summary>Shows that the charge of a sunk ship has been lit, which is all the warning that its enemies get.</summary>
public sealed class PreBranderAbilitySystem : AbilityEffectSystem
{
    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<PreparationAbility, BranderAbility, WorldMatrix>())
            ShowOnOwner(ability, World.Get<BranderAbility>(ability).VFXName);
    }
}

/// <summary>Sets the charge off at the end of its use: it hurts all enemies around, the less the farther away they are.</summary>
public sealed class BranderAbilitySystem : EntitySystem
{
    /// <summary>
    /// Hurt reads health and id without checking for them, so a body that lacks either must be
    /// filtered out first.
    /// </summary>
    static readonly Query _Vulnerable = Query.All<HealthData, InputDamage, TeamData, GameEntityId, TransformData>();

    [Dependency] readonly IMessageSender _MessageSender = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly IHitFeedback? _Feedback;
    [Dependency] readonly VisualEffectService _VisualEffectService = null!;
    [Dependency] readonly AudioService _AudioService = null!;

    readonly List<Overlap> _InReach = [];

    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<ApplyAbility, BranderAbility, WorldMatrix>())
        {
            // Nothing happens while the effect is still in progress; the charge bursts once that
            // reaches 1.
            if (World.Get<ApplyAbility>(ability).Progress < 1)
                continue;

            var charge = World.Get<BranderAbility>(ability);
            var center = World.PositionOf(ability);
            // Taken from the owner, so that the pawn itself and its team mates are spared below.
            byte team = World.TeamOf(World.OwnerOf(ability));
            World.Bodies.OverlapSphere(center, charge.SplashMaxRadius, Blast.Filter, _InReach);
            foreach (var found in _InReach)
            {
                // The share scales the full damage: 0.5 of a charge of 1000 takes 500.
                float share = Blast.ShareAt(found.Distance, charge.SplashMinRadius, charge.SplashMaxRadius);
                if (World.Matches(found.Entity, _Vulnerable) && World.TeamOf(found.Entity) != team)
                    Hurt(ability, found.Entity, charge.Damage * share);
            }
            Show(charge, center);
        }
    }

    void Hurt(Entity ability, Entity victim, float damage)
    {
        uint source = World.Get<GameEntityId>(ability).Id, victimId = World.Get<GameEntityId>(victim).Id;
        int now = World.Singleton<ServerTime>().ServerTimestamp;
        World.Hurt(victim, source, damage, now);
        _SignalBus.FireSignal(new DamageSignal(source, victimId, IsCrit: false));
        // Feedback gets the damage as a part of full health: 300 on a hull of 1200 gives 0.25.
        // Without a feedback service this is skipped.
        _Feedback?.AddHit(victimId, damage / World.Get<HealthData>(victim).MaxHealth);
        // Only the client that runs the ability goes on to report. Without this check, each client
        // that simulates the blast would send the same damage again.
        if (!World.IsRunHere(ability))
            return;

        // The blast is reported as ramming damage, with the ability's id in place of a rammer. It
        // carries the same amount and time as the damage applied above.
        var report = new RammingDamageData { VictimId = victimId, DamageAmount = damage, RammerId = source, DamageTimestamp = now };
        _MessageSender.SendMessage(report, reliable: true);
    }

    /// <summary>A wreck that has begun to sink still bursts at the surface.</summary>
    void Show(in BranderAbility charge, Vector3 center)
    {
        // Lifts only places below the surface: a height of -3 becomes 0, while 2 stays 2. The
        // damage still spreads from the true centre.
        var place = center.WithY(Maths.AtLeast(center.Y, 0));
        if (charge.BlastVFXName.Length > 0)
            _VisualEffectService.PlayAt(charge.BlastVFXName, place);
        if (charge.BlastSFXName.Length > 0)
            _AudioService.PlaySound3D(charge.BlastSFXName, forceSingle: false, rise: false, place);
    }
}
