using Quill.Referee.Pawns;
using Quill.Services;

namespace Zeph.Net.Pawns;

/// <summary>The client's pawn registry: the same as the room's, from the same configuration.</summary>
public sealed class ClientPawnService : PawnService, ILoadableService
{
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;

    public void Load() => BuildRegistry();

    protected override byte GetShortPlayerId(string playerId) => _PlayerIdsService.GetShortId(playerId);
}
