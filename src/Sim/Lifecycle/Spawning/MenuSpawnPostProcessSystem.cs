namespace Zeph.Lifecycle.Spawning;

/// <summary>Tells a new ship in port which berth it was requested for, and whether it lies at anchor there.</summary>
public sealed class MenuSpawnPostProcessSystem : EntitySystem
{
    /// <summary>Excludes the ship that is being replaced, which may still be there under the same id.</summary>
    static readonly Query _NewPawns = Query.All<GameEntityId, NeedFinalizeSpawn>();

    protected override void OnUpdate()
    {
        foreach (var request in World.Each<SpawnIntention, SpawnPointData>())
        {
            if (World.FindAmong(_NewPawns, World.Get<SpawnIntention>(request).GameId) is not { IsNull: false } ship)
                continue;
            World.Add(ship, World.Get<SpawnPointData>(request));
            if (World.TryGet(request, out ShipAnchorData anchor))
                World.Add(ship, anchor);
        }
    }
}
