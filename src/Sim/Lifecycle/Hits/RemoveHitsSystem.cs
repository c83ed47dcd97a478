namespace Zeph.Lifecycle.Hits;

/// <summary>Ends the hits of this frame.</summary>
public sealed class RemoveHitsSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var hit in World.Each(ReadyHits.All))
            Later.Add<RemoveTag>(hit);
    }
}
