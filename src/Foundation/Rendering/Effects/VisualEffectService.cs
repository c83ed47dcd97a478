using Quill.Bundles;
using Quill.Hosting;
using Quill.Services;
using Quill.Toolbox;

namespace Quill.Rendering.Effects;

/// <summary>Hands out effects by the name of their template. Each returns to its pool automatically when it has played.</summary>
public sealed class VisualEffectService : ILoadableService
{
    public const string Folder = "Prefabs/VisualEffects";

    const string PoolsPath = "VFX/VisualEffectsSystem";

    [Dependency] readonly SceneObjectHierarchyService _SceneObjectPoolService = null!;

    readonly NameResourceCache _EffectsCache = new(new ResourceLoaderService(), Folder);
    ResourceCachePoolCluster<string, VisualEffect> _Pools = null!;

    public void Load()
    {
        _EffectsCache.Load();
        _Pools = _SceneObjectPoolService.Create(
            () => new ResourceCachePoolCluster<string, VisualEffect>(_EffectsCache, Prepare), PoolsPath, persistent: true);
    }

    /// <summary>
    /// An idle effect, without rotation and at its own size: place or attach it, then call <see cref="VisualEffect.Play"/>.
    /// </summary>
    public VisualEffect GetEffect(string name)
    {
        var pool = _Pools.GetPool(name);
        var effect = pool.Pop(enableOnPop: false);
        effect.Transform.ResetLocal();
        effect.Pool = pool;
        return effect;
    }

    public T GetEffect<T>(string name) where T : VisualEffect => (T)GetEffect(name);

    public bool HasEffect(string name) => _EffectsCache.TryGet(name, out _);

    public Template TemplateOf(string name) => _EffectsCache.Get(name);

    void Prepare(VisualEffect effect)
    {
        effect.Initialize(this);
        effect.Object.Active = false;
    }
}
