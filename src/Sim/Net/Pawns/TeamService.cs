using Quill.Protocol.Configs;
using VantorDI;

namespace Zeph.Net.Pawns;

/// <summary>The team of each player in the battle's configuration. Asking about anybody else throws.</summary>
public sealed class TeamService
{
    [Dependency] readonly PlayerConfigs _PlayerConfig = null!;

    public byte GetPlayerTeam(byte shortPlayerId) => _PlayerConfig.Players[shortPlayerId].Team;

    public bool IsAlly(byte dealerShortId, byte victimShortId) => GetPlayerTeam(dealerShortId) == GetPlayerTeam(victimShortId);
}
