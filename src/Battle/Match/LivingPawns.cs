using Quill.Protocol;
using Quill.Referee.Pawns;
using Zeph.Air;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Net.Pawns;

namespace Zeph.Match;

/// <summary>The units that a player has left to play with, according to the room.</summary>
sealed class LivingPawns
{
    static readonly Query _FlyingAlone = Query.All<GameEntityId, OnLandingTask>();

    [Dependency] readonly IPawnService? _PawnService;
    [Dependency] readonly HealthService _HealthService = null!;
    [Dependency] readonly PawnSpawnService _PawnSpawnService = null!;
    [Dependency] readonly World _World = null!;

    /// <summary>Where no list of units is kept, nobody is known to be out.</summary>
    public bool IsOut(byte shortPlayerId) => _PawnService is not null && !Of(shortPlayerId).Any();

    /// <summary>
    /// The ship comes first, then an escort, then all else. Transports that are landing their troops or have landed them come last: they
    /// fly alone and have nothing to fire.
    /// </summary>
    public uint? GetSuitablePawn(byte shortPlayerId) => Of(shortPlayerId).OrderBy(GetPriority).Cast<uint?>().FirstOrDefault();

    IEnumerable<uint> Of(byte shortPlayerId) =>
        _PawnService?.GetPlayerPawns(shortPlayerId).Where(id => _HealthService.IsAlive(id) && _PawnSpawnService.IsSpawned(id)) ?? [];

    int GetPriority(uint gameId) => _PawnService!.GetPawnType(gameId) switch
    {
        PawnType.Ship => 0,
        PawnType.Satellite => 1,
        _ => _World.FindAmong(_FlyingAlone, gameId).IsNull ? 2 : 3,
    };
}
