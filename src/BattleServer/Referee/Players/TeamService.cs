namespace Quill.Referee.Players;

/// <summary>Knows each participant's team.</summary>
public sealed class TeamService : IService
{
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfig = null!;

    readonly Dictionary<byte, byte> _PlayerTeamDistribution = [];

    /// <summary>The short ids of each team's members, in the configuration's order.</summary>
    public ILookup<byte, byte> Teams { get; private set; } = null!;

    public void Initialize()
    {
        foreach (var player in _PlayerConfig.Players)
            _PlayerTeamDistribution.Add(_PlayerIdsService.GetShortPlayerId(player.Id), player.Team);
        Teams = _PlayerTeamDistribution.ToLookup(entry => entry.Value, entry => entry.Key);
    }

    public bool HasTeam(byte shortPlayerId) => _PlayerTeamDistribution.ContainsKey(shortPlayerId);

    public byte GetPlayerTeam(byte shortPlayerId) => _PlayerTeamDistribution[shortPlayerId];

    [UnusedByGame]
    public byte GetPlayerTeam(string playerId) => GetPlayerTeam(_PlayerIdsService.GetShortPlayerId(playerId));

    public bool IsAlly(byte dealer, byte victim) => GetPlayerTeam(dealer) == GetPlayerTeam(victim);

    /// <summary>False if either is not a participant.</summary>
    public bool AreEnemies(byte dealer, byte victim) => HasTeam(dealer) && HasTeam(victim) && !IsAlly(dealer, victim);
}
