using Quill.Protocol.Messages;
using Quill.Stats;
using Zeph.Abilities.Initialization;
using Zeph.Abilities.Use;

namespace Zeph.Abilities.Kinds;

/// <summary>Fires the pawn's hidden flamethrower.</summary>
public struct FireRaiserAbility : IComponent;

/// <summary>The trigger of a hidden flamethrower.</summary>
[AbilityKind(AbilityType.FireRaiser)]
public sealed class FireRaiserAbilityAuthoring : PassiveAbilityAuthoring<FireRaiserAbility>;

public sealed class FireRaiserAbilityInitializationSystem : KindInitializationSystem<FireRaiserAbility>
{
    protected override IAbilityData Read(StatsController stats, ref FireRaiserAbility ability) => new FireRaiserAbilityData();
}

/// <summary>Triggers the flamethrower when the pawn's target is in reach, so that no use is spent on the sea.</summary>
public sealed class TryUsePassiveFireRaiserAbilitySystem : PassiveAbilitySystem<FireRaiserAbility>
{
    protected override bool IsTriggered(Entity ability, ref PassiveAbilityTag trigger)
    {
        var pawn = World.OwnerOf(ability);
        foreach (var group in World.Buffer<SocketGroupElementData>(pawn))
        {
            var weapon = World.FirstWeaponOf(group.Entity);
            if (World.Has<FlamethrowerTag>(weapon) && World.IsInReachOfFlames(pawn, group.Entity, weapon))
                return true;
        }

        return false;
    }
}

/// <summary>Throws flames at the pawn's target while that is in reach.</summary>
public sealed class FireRaiserAbilitySystem : AbilityWeaponSystem<FireRaiserAbility, FlamethrowerTag>
{
    protected override bool ShouldFire(Entity pawn, Entity group, Entity weapon) => World.IsInReachOfFlames(pawn, group, weapon);
}

/// <summary>Reloads the flamethrower after a use: one that was broken off would leave only a few flames for the next.</summary>
public sealed class StopFireRaiserAbilitySystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<AbilityStopTag, FireRaiserAbility>())
        {
            foreach (var group in World.Buffer<SocketGroupElementData>(World.OwnerOf(ability)))
            {
                if (World.Has<FlamethrowerTag>(World.FirstWeaponOf(group.Entity)))
                    World.RechargeWeaponGroup(group.Entity);
            }
        }
    }
}

file static class Flames
{
    /// <summary>Whether the pawn has a target, and this flamethrower reaches it.</summary>
    public static bool IsInReachOfFlames(this World world, Entity pawn, Entity group, Entity weapon)
    {
        if (world.Get<TargetData>(pawn).Target.IsNull || world.Get<WeaponGroupData>(group).TargetIsOutOfRange)
            return false;

        float distance = Vector3.Distance(world.PositionOf(weapon), world.Get<TargetData>(weapon).TargetPosition);
        return distance < world.Get<WeaponRangeData>(weapon).MaxRange;
    }
}
