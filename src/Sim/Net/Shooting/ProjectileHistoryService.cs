using Quill.Services;
using Quill.Toolbox;

namespace Zeph.Net.Shooting;

/// <summary>Knows each projectile that was fired in this world for ten to twenty seconds.</summary>
public sealed class ProjectileHistoryService : ILoadableService, IUnloadableService
{
    const float StorageLifetime = 10;

    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    HashSet<uint> _Current = [], _Earlier = [];
    float _Timer = StorageLifetime;

    public void Load() => _VantorEventProvider.OnUpdate += Age;

    public void Unload() => _VantorEventProvider.OnUpdate -= Age;

    public void AddProjectileHistory(uint projectileId) => _Current.Add(projectileId);

    public bool IsProjectileRecentlySpawned(uint projectileId) => _Current.Contains(projectileId) || _Earlier.Contains(projectileId);

    void Age()
    {
        _Timer -= Clock.Current.DeltaTime;
        if (_Timer > 0)
            return;

        _Timer = StorageLifetime;
        (_Current, _Earlier) = (_Earlier, _Current);
        _Current.Clear();
    }
}
