namespace Zeph.Lifecycle.Spawning;

/// <summary>Clears away the spawn requests of the frame, served or not.</summary>
public sealed class DestroySpawnIntentionSystem : EntitySystem
{
    /// <summary>Includes the requests for abilities, which nothing handles outside a battle.</summary>
    static readonly Query _Requests = Query.Everything.Any<SpawnIntention, SpawnAbilityIntention>();

    protected override void OnUpdate()
    {
        foreach (var request in World.Each(_Requests))
            World.Destroy(request);
    }
}
