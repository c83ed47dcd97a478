using Quill.Protocol;

namespace Zeph.Net.Pawns;

/// <summary>Says what stands behind a game id. So far it only knows the subtypes of pawns.</summary>
[NotBuilt]
public sealed class GameIdCheckerService
{
    readonly Dictionary<uint, PawnSubtype> _PawnSubtypes = [];

    public void RegisterPawn(uint gameId, PawnSubtype subtype) => _PawnSubtypes[gameId] = subtype;

    public PawnSubtype GetPawnSubtype(uint gameId) => _PawnSubtypes.GetValueOrDefault(gameId);
}
