using Quill.Services;
using Quill.Toolbox;
using VantorDI;

namespace Quill.Rendering.Effects;

/// <summary>Hands out effects by the name of their template. Each returns to its pool by itself when it has played.</summary>
public sealed class VisualEffectService : ILoadableService
{
    public const string Folder = "Prefabs/VisualEffects";

    const string PoolsPath = "VFX/VisualEffectsSystem";

    [Dependency] readonly SceneObjectHierarchyService _SceneObjectPoolService = null!;

    readonly Dictionary<string, Template> _EffectsCache = [];
    readonly Dictionary<string, PrefabPool<VisualEffect>> _Pools = [];

    public void Load()
    {
        foreach (var template in Templates.In(Folder))
            _EffectsCache[template.Name] = template;
    }

    /// <summary>An idle effect, unturned and of its own size: place or attach it, then call <see cref="VisualEffect.Play"/>.</summary>
    public VisualEffect GetEffect(string name)
    {
        var pool = _Pools.GetValueOrDefault(name) ?? CreatePool(name);
        var effect = pool.Pop(enableOnPop: false);
        effect.Transform.ResetLocal();
        effect.OnComplete += played => pool.Push(played, disableOnPush: false);
        return effect;
    }

    public T GetEffect<T>(string name) where T : VisualEffect => (T)GetEffect(name);

    public bool HasEffect(string name) => _EffectsCache.ContainsKey(name);

    public Template TemplateOf(string name) =>
        _EffectsCache.GetValueOrDefault(name) ?? throw new PlainException($"There is no effect '{name}' in '{Folder}'.");

    PrefabPool<VisualEffect> CreatePool(string name)
    {
        var template = TemplateOf(name);
        var pool = _SceneObjectPoolService.Create(() => new PrefabPool<VisualEffect>(template, name, Prepare), PoolsPath, persistent: true);
        return _Pools[name] = pool;
    }

    void Prepare(VisualEffect effect)
    {
        effect.Initialize(this);
        effect.Object.Active = false;
    }
}
