/*
 * Protects an ability's targets from homing missiles. Initialization fills the target buffer,
 * which both the passive trigger and the effect read: the trigger adds up the missiles flying at
 * those targets, and FlareAbilitySystem looks for rockets locked on to them in each frame of the
 * effect. Lure gives such a rocket a fixed point to fly to and clears its lock, so that later
 * frames pass it over. PreFlareAbilitySystem only shows the effect.
 */
using Quill.Protocol.Messages;
using Quill.Stats;
using Zeph.Abilities.Initialization;
using Zeph.Abilities.Use;
using Zeph.Items.Records;

namespace Zeph.Abilities.Kinds;

/// <summary>Draws missiles off.</summary>
public struct FlareAbility : IComponent
{
    public string VFXName;
}

[AbilityKind(AbilityType.Flare)]
public sealed class FlareAbilityAuthoring : BaseAbilityAuthoring
{
    public string VFXName = "";

    public override void SetCues(AbilityCues cues)
    {
        base.SetCues(cues);
        VFXName = cues.Effect;
    }

    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add(new FlareAbility { VFXName = VFXName });
        baker.Add<MissileDefenceTag>();
        // Baked empty; the abilities that have this buffer get their targets during
        // initialization.
        baker.AddBuffer<AbilityApplyTargetData>();
    }
}

public sealed class FlareAbilityInitializationSystem : KindInitializationSystem<FlareAbility>
{
    protected override IAbilityData Read(StatsController stats, ref FlareAbility ability) => new FlareAbilityData();
}

/// <summary>Triggers the flares when enough missiles fly at the ability's targets.</summary>
public sealed class TryUsePassiveFlareAbilitySystem : PassiveAbilitySystem<FlareAbility>
{
    /// <summary>
    /// Adds up the missiles over all targets rather than judging each alone: with a trigger value
    /// of 3, one missile at the pawn and two at the ship are enough.
    /// </summary>
    protected override bool IsTriggered(Entity ability, ref PassiveAbilityTag trigger)
    {
        int missiles = 0;
        foreach (var target in World.Buffer<AbilityApplyTargetData>(ability))
        {
            // A dead target, or one that keeps no count of missiles, adds nothing.
            if (World.Has<DeadTag>(target.ApplyTarget) || !World.TryGet(target.ApplyTarget, out ProjectileDangerAlertData danger))
                continue;

            missiles += danger.MissileDangers;
            if (missiles >= trigger.TriggerValue)
                return true;
        }
        return false;
    }
}

/// <summary>Throws the flares that are seen.</summary>
public sealed class PreFlareAbilitySystem : AbilityEffectSystem
{
    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<PreparationAbility, FlareAbility, WorldMatrix>())
        {
            Log.Info("Apply flare ability");
            ShowOnOwner(ability, World.Get<FlareAbility>(ability).VFXName);
        }
    }
}

/// <summary>While flares burn, every missile that homes on their targets loses its lock and climbs away, on all clients alike.</summary>
public sealed class FlareAbilitySystem : EntitySystem
{
    /// <summary>Metres by which a missile is sent upwards: the least, and what is added for each metre between it and the flares.</summary>
    const float BaseSpread = 3, SpreadPerMetre = 0.3f;

    /// <summary>The missile is also sent ahead by this share of the climb, and by the same share in a random direction.</summary>
    const float ScatterShare = 0.5f;

    const float AggressiveAngleDamping = 10, MaxRotationSpeedDamping = 5;

    /// <summary>
    /// Lists all that Lure reads or changes, so it can fetch these components without checks.
    /// </summary>
    static readonly Query _Rockets = Query.All<RocketProjectileTag, TransformData, GameEntityId, ProjectileTrajectorySourceTargetData>()
        .And<ProjectileTrajectoryTargetData, ProjectileDirectionData, ProjectileTrajectoryCurveData>();

    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<ApplyAbility, FlareAbility, AbilityApplyTargetData>())
        {
            var flares = World.PositionOf(ability);
            foreach (var target in World.Buffer<AbilityApplyTargetData>(ability))
            {
                foreach (var rocket in World.Each(_Rockets))
                {
                    if (World.Get<ProjectileTrajectorySourceTargetData>(rocket).Target == target.ApplyTarget)
                        Lure(rocket, flares);
                }
            }
        }
    }

    void Lure(Entity rocket, Vector3 flares)
    {
        int now = World.Singleton<ServerTime>().ServerTimestamp;
        // The rocket's id gives rockets lured at the same moment different seeds. A negative time
        // is shifted up first, so -1 becomes 2147483646, and the sum may wrap without an
        // exception.
        uint seed = unchecked((uint)(now < 0 ? now + int.MaxValue : now) + World.Get<GameEntityId>(rocket).Id);
        var scatter = XorShiftRandom.FromIndex(seed).NextDirection();

        var pose = World.Get<TransformData>(rocket);
        float distance = Vector3.Distance(flares, pose.Position);
        // At 100 metres this gives 3 + 30 = 33: the missile is sent 33 metres up, 16.5 ahead and
        // 16.5 in the random direction.
        float spread = BaseSpread + SpreadPerMetre * distance;
        var way = spread * (pose.Up + ScatterShare * (pose.Forward + scatter));

        // Changes the magnitude by the difference between the two distances: with flares 100
        // metres away and a new way of 40, it falls by 60. Close to the flares the way can be the
        // longer one, and the magnitude then grows.
        World.Get<ProjectileDirectionData>(rocket).InitialMagnitude -= distance - way.Length();
        // Breaks the lock, and also keeps the rocket from being lured again in the next frame,
        // which would move its goal once more.
        World.Get<ProjectileTrajectorySourceTargetData>(rocket).Target = Entity.Null;

        ref var steering = ref World.Get<ProjectileTrajectoryCurveData>(rocket);
        steering.AggressiveAngleDamping = AggressiveAngleDamping;
        steering.MaxRotationSpeedDamping = MaxRotationSpeedDamping;

        ref var goal = ref World.Get<ProjectileTrajectoryTargetData>(rocket);
        // The goal is now a fixed point, counted from where the missile is at this moment, and no
        // longer follows a ship.
        goal.HasTarget = false;
        goal.Position = pose.Position + way;
    }
}
