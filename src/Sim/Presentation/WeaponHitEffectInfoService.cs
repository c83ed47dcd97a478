using Quill.Services;
using Quill.Toolbox;

namespace Zeph.Presentation;

/// <summary>Knows how the hits of each weapon look and sound, and which projectiles have lately shown theirs.</summary>
public sealed class WeaponHitEffectInfoService : ILoadableService, IUnloadableService
{
    const float ClearPeriod = 10;

    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    readonly Dictionary<uint, WeaponHitEffectState> _WeaponHitStates = [];
    readonly HashSet<uint> _HandledHits = [];
    float _SecondsToClear = ClearPeriod;

    public void Load() => _VantorEventProvider.OnUpdate += Update;

    public void Unload() => _VantorEventProvider.OnUpdate -= Update;

    /// <summary>The first registration of a weapon stays.</summary>
    public void RegisterWeapon(uint gameId, WeaponHitEffectState weaponState) => _WeaponHitStates.TryAdd(gameId, weaponState);

    public bool TryGetHitEffectData(uint gameId, out WeaponHitEffectState state) => _WeaponHitStates.TryGetValue(gameId, out state);

    public bool IsHandled(uint projectileId) => _HandledHits.Contains(projectileId);

    public void SetHandled(uint projectileId) => _HandledHits.Add(projectileId);

    void Update()
    {
        _SecondsToClear -= Clock.Current.DeltaTime;
        if (_SecondsToClear > 0)
            return;

        _HandledHits.Clear();
        _SecondsToClear = ClearPeriod;
    }
}
