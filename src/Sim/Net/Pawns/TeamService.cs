using Quill.Protocol.Configs;

namespace Zeph.Net.Pawns;

/// <summary>The team of each player in the battle's configuration. Asking about anybody else throws.</summary>
public sealed class TeamService
{
    [Dependency] readonly PlayerConfigs _PlayerConfig = null!;

    public byte GetPlayerTeam(byte shortPlayerId) => _PlayerConfig.Players[shortPlayerId].Team;

    [UnusedByGame]
    public byte GetPlayerTeam(string playerId) => _PlayerConfig.Players.First(player => player.Id == playerId).Team;

    public bool IsAlly(byte dealerShortId, byte victimShortId) => GetPlayerTeam(dealerShortId) == GetPlayerTeam(victimShortId);

    public bool InFirstTeam(byte shortPlayerId) => GetPlayerTeam(shortPlayerId) == 0;

    [UnusedByGame]
    public bool InFirstTeam(string playerId) => GetPlayerTeam(playerId) == 0;
}
