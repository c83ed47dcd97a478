using Quill.Protocol;
using Quill.Referee.Pawns;

namespace Zeph.Hangar;

/// <summary>The ships and escorts in port, for the code that in a battle asks the room's configuration about them.</summary>
public sealed class MenuPawnService : IPawnService
{
    readonly Dictionary<uint, (PawnType Type, string ItemId)> _Pawns = [];

    public IReadOnlyDictionary<uint, byte> AllPawns => _Pawns.Keys.ToDictionary(id => id, GetPawnOwner);

    public void RegisterPawn(uint gameId, PawnType type, string itemId) => _Pawns[gameId] = (type, itemId);

    public void UnregisterPawn(uint gameId) => _Pawns.Remove(gameId);

    public bool IsPawn(uint gameId) => _Pawns.ContainsKey(gameId);

    public bool IsShip(uint gameId) => IsPawn(gameId) && GetPawnType(gameId) == PawnType.Ship;

    public byte GetPawnOwner(uint gameId) => gameId.GetShortPlayerId();

    public PawnType GetPawnType(uint gameId) => _Pawns[gameId].Type;

    public string GetPawnItemId(uint gameId) => _Pawns[gameId].ItemId;

    public IReadOnlyList<uint> GetPlayerPawns(byte shortPlayerId) => [.. _Pawns.Keys.Where(id => GetPawnOwner(id) == shortPlayerId)];
}
