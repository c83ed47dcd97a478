namespace Zeph.Abilities.Kinds;

/// <summary>Begins a screen for each use of smoke. Every client lays every player's smoke itself; the room knows nothing of it.</summary>
public sealed class PreSmokeAbilitySystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<PreparationAbility, SmokeAbility, OwnerData>())
        {
            // Another player's next use can be told before their last has ended here.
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

/// <summary>Strikes the puffs that have blown away from their screen's list, and lets a finished screen go after the last.</summary>
public sealed class SmokeSystem : EntitySystem
{
    /// <summary>For its view to thin out.</summary>
    const float LingerSeconds = 4;

    static readonly Query _Screens = Query.All<BaseSmoke, SubSmokeElement>().None<LifeTimeData>();

    protected override void OnUpdate()
    {
        foreach (var screen in World.Each(_Screens))
        {
            var puffs = World.Buffer<SubSmokeElement>(screen);
            puffs.RemoveAll(World, static (world, puff) => !world.Has<Smoke>(puff.Value));

            // A ship that is taken out of the battle takes its ability along, which then never stops.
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
