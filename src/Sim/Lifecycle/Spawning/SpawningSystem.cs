using Quill.Protocol.Configs;
using Quill.Stats;
using Zeph.Items.Stats;
using Zeph.Net;
using Zeph.Profile.Inventory;

namespace Zeph.Lifecycle.Spawning;

/// <summary>
/// Shared by the systems that make pawns, weapons and abilities out of templates and stats. A template has all components that its kind
/// always carries, and spawning fills them in; it adds only what depends on the request.
/// </summary>
public abstract class SpawningSystem : EntitySystem
{
    [Dependency] protected readonly EntityResourceLoader _EntityResourceLoader = null!;
    [Dependency] protected readonly StatsService _StatsService = null!;
    [Dependency] protected readonly IPawnNetwork? _Network;
    [Dependency] readonly StatControllerService _StatControllerService = null!;
    [Dependency] readonly IBotControl? _AIControlService;

    protected bool IsControlledByLocal(bool isLocalPlayer, byte shortPlayerId) =>
        isLocalPlayer || _AIControlService?.IsControlledByLocalPlayer(shortPlayerId) == true;

    protected void SetOwnershipTag(Entity entity, bool isLocal)
    {
        if (isLocal)
            World.Add<LocalTag>(entity);
        else
            World.Add<RemoteTag>(entity);
    }

    /// <summary>The null entity when there is none, which the loader has then logged.</summary>
    protected Entity TemplateOf(string folder, string itemId) =>
        _EntityResourceLoader.LoadEntityPrefab(folder + _StatsService.GetMainItemId(itemId));

    protected StatsController GetStats(string itemId, int mergeTier, List<BuffInfo>? buffs) =>
        _StatControllerService.GetStatsController(itemId, mergeTier, buffs?.Select(buff => (buff.StatId, buff.BuffPoints)))
        ?? throw new PlainException($"The item '{itemId}' has no stats.");

    /// <summary>Builds one thing. If that fails, everything made so far is removed again, and the other requests are not held up.</summary>
    /// <param name="build">Adds every entity that it makes to the list.</param>
    protected void Attempt(string itemId, Action<List<Entity>> build)
    {
        List<Entity> made = [];
        try
        {
            build(made);
        }
        catch (Exception exception)
        {
            Log.Error($"'{itemId}' could not be spawned", exception);
            made.ForEach(World.Destroy);
        }
    }

    /// <summary>Removes a part with its pawn even if the pawn goes before its linked group has been rebuilt.</summary>
    protected void Link(Entity pawn, Entity part) => World.Buffer<LinkedElement>(pawn).Add(new LinkedElement(part));

    protected Entity Instantiate(Entity template, List<Entity> made)
    {
        var entity = World.Instantiate(template);
        made.Add(entity);
        return entity;
    }
}
