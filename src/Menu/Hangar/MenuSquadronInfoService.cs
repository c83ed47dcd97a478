using Quill.Protocol;
using Quill.Referee.Pawns;

namespace Zeph.Hangar;

/// <summary>In port nothing is launched: the only squadrons are those that each escort forms on its own.</summary>
public sealed class MenuSquadronInfoService : ISquadronInfoService
{
    public uint GetSquadronGameId(uint pawnGameId) => pawnGameId.GetSquadronId();

    public IReadOnlyList<uint> GetSquadronParticipants(uint squadronGameId) => [];

    public uint GetSquadronLauncherGameId(uint pawnGameId) => 0;

    public IReadOnlyList<uint> GetSquadronsForLauncher(uint launcherGameId) => [];

    public byte GetSquadronOwner(uint squadronGameId) => squadronGameId.GetShortPlayerId();

    public bool IsSquadron(uint gameId) => false;

    public bool IsSquadronMember(uint pawnGameId) => false;
}
