using Quill.Protocol.Messages;
using Quill.Stats;
using Vantor.Bodies;
using Zeph.Abilities.Initialization;
using Zeph.Prefabs;

namespace Zeph.Abilities.Kinds;

/// <summary>Lays a smoke screen.</summary>
public struct SmokeAbility : IComponent
{
    public Entity SmokePrefab;
    public Entity CurrentActiveSmoke;
}

[AbilityKind(AbilityType.Smoke)]
public sealed class SmokeAbilityAuthoring : BaseAbilityAuthoring
{
    /// <summary>The path of the screen's template.</summary>
    public string SmokePrefab = SmokePrefabs.Screen;

    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add(new SmokeAbility { SmokePrefab = baker.Prototype(SmokePrefab) });
    }
}

public sealed class SmokeAbilityInitializationSystem : KindInitializationSystem<SmokeAbility>
{
    protected override IAbilityData Read(StatsController stats, ref SmokeAbility ability) => new SmokeAbilityData();
}

/// <summary>A smoke screen, which leaves puffs behind its ship.</summary>
public struct BaseSmoke : IComponent
{
    public Entity SubSmokePrefab;
    public Vector3 LastSpawnedSmokePosition;
    public int LastSpawnedIndex;
    public float ShiftToSpawnInPercent;
    public float SubSmokeLifetime;
    public float SubSmokeSize;
}

/// <summary>One puff of a screen.</summary>
public struct SubSmokeElement : IBufferElement
{
    public Entity Value;
    public int Index;
    public bool ForceSubSmokeEnable;
    public bool ForceFullRadius;
}

/// <summary>A puff of smoke, which blocks sight.</summary>
public struct Smoke : IComponent;

/// <summary>The screen is being switched off.</summary>
public struct SmokeAbilityDisabledTag : IComponent;

public sealed class BaseSmokeAuthoring : Authoring
{
    /// <summary>The path of the template of one puff.</summary>
    public required string SubSmokePrefab;

    /// <summary>The share of a puff's size that the ship moves before it drops the next.</summary>
    public float ShiftToSpawnInPercent = 0.5f;

    public float SubSmokeLifetime = 5;
    public float SubSmokeSize = 10;

    public override void Bake(Baker baker)
    {
        baker.Add(new BaseSmoke
        {
            SubSmokePrefab = baker.Prototype(SubSmokePrefab),
            ShiftToSpawnInPercent = ShiftToSpawnInPercent,
            SubSmokeLifetime = SubSmokeLifetime,
            SubSmokeSize = SubSmokeSize,
        });
        baker.AddBuffer<SubSmokeElement>();
        baker.Add<TransformViewData>();
    }
}

/// <summary>Begins a screen for each use of smoke. Every client lays every player's smoke itself; the room knows nothing of it.</summary>
public sealed class PreSmokeAbilitySystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<PreparationAbility, SmokeAbility, OwnerData>())
        {
            // Another player's next use can be reported before their last one has ended here.
            World.FinishScreen(ability);

            var ship = World.OwnerOf(ability);
            ref var smoke = ref World.Get<SmokeAbility>(ability);
            var screen = World.Instantiate(smoke.SmokePrefab, World.PositionOf(ship), Quaternion.Identity);
            World.Get<BaseSmoke>(screen).LastSpawnedIndex = -1;
            World.Add(screen, new OwnerData { Entity = ship });
            smoke.CurrentActiveSmoke = screen;
        }
    }
}

/// <summary>Drops a puff whenever the ship has moved on from the last, or none is left.</summary>
public sealed class SmokeAbilitySystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<ApplyAbility, SmokeAbility, OwnerData>())
        {
            var screen = World.Get<SmokeAbility>(ability).CurrentActiveSmoke;
            if (!World.TryGet(screen, out BaseSmoke smoke))
                continue;

            var position = World.PositionOf(World.OwnerOf(ability));
            bool hasMovedOn = Vector3.Distance(smoke.LastSpawnedSmokePosition, position) > smoke.ShiftToSpawnInPercent * smoke.SubSmokeSize;
            if (hasMovedOn || World.Buffer<SubSmokeElement>(screen).IsEmpty)
                World.DropPuff(screen, position, isLast: false);
        }
    }
}

/// <summary>Removes puffs that have blown away from their screen's list, and removes a finished screen after its last puff.</summary>
public sealed class SmokeSystem : EntitySystem
{
    /// <summary>The time in which the view of a finished screen thins out.</summary>
    const float LingerSeconds = 4;

    static readonly Query _Screens = Query.All<BaseSmoke, SubSmokeElement>().None<LifeTimeData>();

    protected override void OnUpdate()
    {
        foreach (var screen in World.Each(_Screens))
        {
            var puffs = World.Buffer<SubSmokeElement>(screen);
            puffs.RemoveAll(World, static (world, puff) => !world.Has<Smoke>(puff.Value));

            // The ability of a ship that is taken out of the battle goes with it, and then never stops.
            bool isFinished = World.Has<SmokeAbilityDisabledTag>(screen) || !World.IsLiving(World.OwnerOf(screen));
            if (isFinished && puffs.IsEmpty)
                World.Add(screen, new LifeTimeData { LifeTime = LingerSeconds });
        }
    }
}

/// <summary>Closes a screen when its use ends.</summary>
public sealed class StopSmokeAbilitySystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<AbilityStopTag, SmokeAbility, OwnerData>())
            World.FinishScreen(ability);
    }
}

/// <summary>The templates of a screen and of its puffs.</summary>
static class SmokePrefabs
{
    public const string Screen = PrefabPaths.Others + "SmokeScreen";
    const string Puff = PrefabPaths.Others + "SmokePuff";

    [TemplateFamily(PrefabPaths.Others)]
    static IEnumerable<Template> All() =>
    [
        PrefabParts.Prefab(Screen, root =>
        {
            var smoke = LastingEffects.Shipped.Smoke;
            root.Add(new BaseSmokeAuthoring
            {
                SubSmokePrefab = Puff,
                SubSmokeSize = smoke.PuffSize,
                SubSmokeLifetime = smoke.PuffSeconds,
                ShiftToSpawnInPercent = smoke.PuffSpacing,
            });
            root.AddView();
        }),

        // A puff is scaled to its size when it is dropped.
        PrefabParts.Prefab(Puff, root =>
            root.AddCollider(ColliderShape.Sphere(1), PhysicsCategoryConfig.Smoke, CollisionResponse.QueriesOnly)),
    ];
}

file static class SmokeLaying
{
    /// <summary>Drops a last puff on the ship, if the ability is laying a screen.</summary>
    public static void FinishScreen(this World world, Entity ability)
    {
        var screen = world.Get<SmokeAbility>(ability).CurrentActiveSmoke;
        world.Get<SmokeAbility>(ability).CurrentActiveSmoke = Entity.Null;
        if (!world.Has<BaseSmoke>(screen))
            return;

        if (world.TryGet(world.OwnerOf(ability), out WorldMatrix ship))
            world.DropPuff(screen, ship.Position, isLast: true);
        world.Add<SmokeAbilityDisabledTag>(screen);
    }

    public static void DropPuff(this World world, Entity screen, Vector3 position, bool isLast)
    {
        ref var smoke = ref world.Get<BaseSmoke>(screen);
        var puff = world.Instantiate(smoke.SubSmokePrefab);
        world.Place(puff, new TransformData(position, Quaternion.Identity, smoke.SubSmokeSize));
        world.Add<Smoke>(puff);
        world.Add(puff, new LifeTimeData { LifeTime = smoke.SubSmokeLifetime });

        smoke.LastSpawnedSmokePosition = position;
        smoke.LastSpawnedIndex++;
        world.Buffer<SubSmokeElement>(screen).Add(new SubSmokeElement
        {
            Value = puff,
            Index = smoke.LastSpawnedIndex,
            ForceSubSmokeEnable = isLast,
            ForceFullRadius = isLast,
        });
    }
}
