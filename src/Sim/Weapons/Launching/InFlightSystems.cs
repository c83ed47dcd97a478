namespace Zeph.Weapons.Launching;

/// <summary>Tells the marker of each torpedo of a spread how far it has come from its ship.</summary>
public sealed class UnguidedTorpedoViewSystem : EntitySystem
{
    static readonly Query _Torpedoes = Query.All<UnguidedTorpedoViewData, SourceData, BlockMinRangeData, WorldMatrix>();

    protected override void OnUpdate()
    {
        foreach (var torpedo in World.Each(_Torpedoes))
        {
            if (!World.TryGet(World.Get<SourceData>(torpedo).Source, out WorldMatrix ship))
                continue;

            World.Get<UnguidedTorpedoViewData>(torpedo) = new UnguidedTorpedoViewData
            {
                Position = World.PositionOf(torpedo),
                SourcePosition = ship.Position,
                MinRange = World.Get<BlockMinRangeData>(torpedo).MinRange,
            };
        }
    }
}

/// <summary>Removes the projectiles that are gone from every list of one kind; the others keep their order.</summary>
public abstract class LaunchedClearSystem<TElement> : EntitySystem where TElement : struct, IBufferElement
{
    protected abstract Entity ProjectileOf(TElement element);

    protected override void OnUpdate()
    {
        foreach (var holder in World.Each<TElement>())
        {
            var launched = World.Buffer<TElement>(holder);
            launched.RemoveAll(this, static (system, flying) => !system.World.Has<TransformData>(system.ProjectileOf(flying)));
        }
    }
}

public sealed class LaunchedHeavyRocketClearSystem : LaunchedClearSystem<LaunchedHeavyRocketElement>
{
    protected override Entity ProjectileOf(LaunchedHeavyRocketElement element) => element.Value;
}

public sealed class LaunchedAirbombClearSystem : LaunchedClearSystem<LaunchedAirbombElement>
{
    protected override Entity ProjectileOf(LaunchedAirbombElement element) => element.Value;
}
