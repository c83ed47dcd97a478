using Quill.Online.Rooms;
using Quill.Protocol.Configs;
using Quill.Protocol.Snapshots;
using Quill.Referee.Pawns;
using Quill.Services;

namespace Zeph.Net.Shooting;

/// <summary>
/// What each weapon, ability and squadron has left, according to the room; a negative count means no limit. The counts enter the world only
/// on request: in between, the weapons keep their own count.
/// </summary>
public sealed class AmmunitionService : IAmmunitionService, ILoadableService, ISnapshotDataUpdateReceiver<List<AmmunitionSnapshot>>
{
    [Dependency] readonly ISquadronInfoService _SquadronInfoService = null!;
    [Dependency] readonly LandingAmmunitionSourcesConfig _LandingAmmunitionSourcesConfig = null!;
    [Dependency] readonly World _World = null!;

    readonly Dictionary<uint, int> _PlayersAmmunition = [];
    readonly Dictionary<uint, List<uint>> _LandingAmmunitionSourcesMap = [];

    public void Load()
    {
        foreach (var launcher in _LandingAmmunitionSourcesConfig.Sources)
            _LandingAmmunitionSourcesMap[launcher.LandingLauncherGameId] = launcher.AmmunitionSources;
    }

    /// <summary>0 for an id that the room has not reported.</summary>
    public int GetAmmunitionCount(uint gameId) => _PlayersAmmunition.GetValueOrDefault(gameId);

    /// <summary>The squadrons whose launches a launcher spends: its own, or those that its transports carry.</summary>
    public IReadOnlyList<uint> SourcesOf(uint launcherGameId) =>
        _LandingAmmunitionSourcesMap.GetValueOrDefault(launcherGameId) ?? _SquadronInfoService.GetSquadronsForLauncher(launcherGameId);

    public void UpdateWeapon(Entity weapon)
    {
        if (_World.IsDisposed || !_World.TryGet(weapon, out GameEntityId id))
            return;
        int count = _World.Has<PawnLauncher>(weapon) ? LaunchesOf(id.Id) : GetAmmunitionCount(id.Id);
        _World.Get<AmmunitionData>(weapon) = new() { AmmunitionCount = count, Infinity = count < 0 };
    }

    /// <summary>Recounts all that one pawn carries. The room's count includes loaded rounds, so these go back into the reserve.</summary>
    public void UpdatePawnWeapon(uint pawnGameId)
    {
        if (_World.IsDisposed || !_World.TryGetBuffer<LinkedElement>(_World.Find<GameEntityId>(pawnGameId), out var parts))
            return;
        foreach (var part in parts)
        {
            if (!_World.Has<AmmunitionData>(part.Entity))
                continue;
            UpdateWeapon(part.Entity);
            if (_World.Has<WeaponMagasinData>(part.Entity) && !_World.Get<AmmunitionData>(part.Entity).Infinity)
                _World.Get<WeaponMagasinData>(part.Entity).CurrentMagasin = 0;
        }
    }

    /// <summary>Transports need launches of their own, and somebody to carry.</summary>
    int LaunchesOf(uint launcherGameId) => Math.Min(
        _SquadronInfoService.GetSquadronsForLauncher(launcherGameId).Sum(GetAmmunitionCount), SourcesOf(launcherGameId).Sum(GetAmmunitionCount));

    public void ReceiveSnapshotDataUpdate(List<AmmunitionSnapshot> data, int timestamp)
    {
        foreach (var entry in data)
        {
            if (entry is { GameEntityID: { } id, CurrentCount: { } count } && (count >= 0 || !_PlayersAmmunition.ContainsKey(id)))
                _PlayersAmmunition[id] = count;
        }
    }
}
