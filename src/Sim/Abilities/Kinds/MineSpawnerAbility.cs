using Quill.Protocol.Messages;
using Quill.Stats;
using Zeph.Abilities.Initialization;
using Zeph.Abilities.Use;

namespace Zeph.Abilities.Kinds;

/// <summary>Fires the pawn's hidden mine layer.</summary>
public struct MineSpawnerAbility : IComponent;

/// <summary>The trigger of a hidden mine layer.</summary>
[AbilityKind(AbilityType.MineSpawner)]
public sealed class MineSpawnerAbilityAuthoring : PassiveAbilityAuthoring<MineSpawnerAbility>;

public sealed class MineSpawnerAbilityInitializationSystem : KindInitializationSystem<MineSpawnerAbility>
{
    protected override IAbilityData Read(StatsController stats, ref MineSpawnerAbility ability) => new MineSpawnerAbilityData();
}

/// <summary>Triggers the mine layer whenever it is ready, unless a mine of its team covers the place: a ship at rest lays one.</summary>
public sealed class TryUsePassiveMineSpawnerAbilitySystem : PassiveAbilitySystem<MineSpawnerAbility>
{
    static readonly Query _Layers = Query.All<NavalMineTag, AbilityWeaponData>();
    static readonly Query _Mines = Query.All<NavalMineProjectileTag, TransformData, TeamData>().None<RemoveTag>();

    protected override bool IsTriggered(Entity ability, ref PassiveAbilityTag trigger)
    {
        var pawn = World.OwnerOf(ability);
        byte team = World.Get<TeamData>(pawn).TeamID;
        foreach (var group in World.Buffer<SocketGroupElementData>(pawn))
        {
            foreach (var weapon in World.Buffer<SocketItemElementData>(group.Entity))
            {
                if (World.Matches(weapon.Entity, _Layers) && !IsMined(World.PositionOf(weapon.Entity), team))
                    return true;
            }
        }

        return false;
    }

    /// <summary>Mines of one team never watch the same water, so that one ship does not wake two of them.</summary>
    bool IsMined(Vector3 place, byte team)
    {
        foreach (var mine in World.Each(_Mines))
        {
            float reach = World.Get<ProjectileSplashDetectionData>(mine).SplashDetectionRadius;
            if (World.Get<TeamData>(mine).TeamID == team && Covers(World.Get<TransformData>(mine).Position, reach))
                return true;
        }

        // For a player who is back, the earlier mines appear one frame after the ship.
        foreach (var intention in World.Each<ShootIntentionData>())
        {
            ref readonly var shot = ref World.Get<ShootIntentionData>(intention);
            if (World.Has<NavalMineProjectileTag>(shot.ProjectilePrefab) && World.TeamOf(shot.SourceEntity) == team
                && Covers(shot.SourcePosition, shot.SplashDetectionRadius))
                return true;
        }

        return false;

        bool Covers(Vector3 mine, float reach) => Vector2.Distance(mine.XZ(), place.XZ()) < 2 * reach;
    }
}

/// <summary>Lays mines, whether or not an enemy is near.</summary>
public sealed class MineSpawnerAbilitySystem : AbilityWeaponSystem<MineSpawnerAbility, NavalMineTag>
{
    protected override bool ShouldFire(Entity pawn, Entity group, Entity weapon) => true;
}
