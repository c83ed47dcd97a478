using Quill.Online.Rooms;
using Quill.Protocol.Configs;
using Quill.Protocol.Snapshots;
using Quill.Referee.Pawns;
using Quill.Services;
using VantorDI;

namespace Zeph.Net.Shooting;

/// <summary>
/// What the room says that each weapon, ability and squadron has left; a negative count is no limit. The counts enter the world only
/// when asked for: in between, the weapons count for themselves.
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

    /// <summary>0 for an id of which the room has said nothing.</summary>
    public int GetAmmunitionCount(uint gameId) => _PlayersAmmunition.GetValueOrDefault(gameId);

    /// <summary>The squadrons whose launches a launcher spends: its own, or those that its transports carry.</summary>
    public IReadOnlyList<uint> SourcesOf(uint launcherGameId) =>
        _LandingAmmunitionSourcesMap.GetValueOrDefault(launcherGameId) ?? _SquadronInfoService.GetSquadronsForLauncher(launcherGameId);

    public void UpdateWeapon(Entity weapon)
    {
        if (_World.IsDisposed || !_World.TryGet(weapon, out GameEntityId id))
            return;
        int count = _World.Has<PawnLauncher>(weapon) ? SourcesOf(id.Id).Sum(GetAmmunitionCount) : GetAmmunitionCount(id.Id);
        _World.Get<AmmunitionData>(weapon) = new() { AmmunitionCount = count, Infinity = count < 0 };
    }

    /// <summary>Counts anew all that one pawn carries. What is loaded is part of the room's count, and so goes back into the reserve.</summary>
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

    public void ReceiveSnapshotDataUpdate(List<AmmunitionSnapshot> data, int timestamp)
    {
        foreach (var entry in data)
        {
            if (entry is { GameEntityID: { } id, CurrentCount: { } count } && (count >= 0 || !_PlayersAmmunition.ContainsKey(id)))
                _PlayersAmmunition[id] = count;
        }
    }
}
