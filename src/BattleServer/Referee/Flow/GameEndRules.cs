using Quill.Extensions;
using Quill.Referee.Pawns;
using Quill.Referee.Players;

namespace Quill.Referee.Flow;

/// <summary>One way for a match to end.</summary>
public abstract class GameEndRule(GameEndService.EndGame endGame)
{
    [Dependency] protected readonly SignalBus SignalBus = null!;

    protected GameEndService.EndGame EndGame => endGame;

    /// <summary>Called at every check until some rule has ended the match.</summary>
    public abstract void Update();
}

/// <summary>Ends the match in a draw when the time is up.</summary>
public sealed class TimeEndRule(GameEndService.EndGame endGame) : GameEndRule(endGame)
{
    [Dependency] readonly TimeConfig _TimeConfig = null!;
    [Dependency] readonly GameStateService _GameStateService = null!;

    public override void Update()
    {
        int wholeSeconds = _GameStateService.GameStartTimestamp.TimeStampsDelta(Clock.Current.TickCount) / 1000;
        if (_TimeConfig.GameTime <= wholeSeconds)
            EndGame(EndReason.TimeEnd, GameEndService.NoWinner);
    }
}

/// <summary>The last team with a ship afloat wins. A team that has lost all its ships is out, even if somebody respawns.</summary>
public sealed class TeamDeadRule(GameEndService.EndGame endGame) : GameEndRule(endGame), IDependent
{
    [Dependency] readonly TeamService _TeamService = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly IPawnService _PawnService = null!;

    readonly HashSet<byte> _SunkPlayers = [];
    readonly HashSet<byte> _BeatenTeams = [];

    /// <summary>Subscribes long before the match starts, since a ship can be lost during the countdown too.</summary>
    public void OnInjected()
    {
        SignalBus.Subscribe<GameEntityDeathSignal>(OnDeath, this);
        SignalBus.Subscribe<RespawnMessage>(message => _SunkPlayers.Remove(message.ShortPlayerId), this);
        SignalBus.Subscribe<RespawnAllBotsMessage>(_ => RespawnAllBots(), this);
    }

    public override void Update()
    {
        var afloat = _TeamService.Teams.Select(team => team.Key).Except(_BeatenTeams).ToList();
        if (afloat.Count <= 1)
            EndGame(EndReason.TeamDead, afloat.FirstOrDefault(GameEndService.NoWinner));
    }

    void OnDeath(GameEntityDeathSignal death)
    {
        if (!_PawnService.IsShip(death.GameId))
            return;
        byte owner = _PawnService.GetPawnOwner(death.GameId);
        byte team = _TeamService.GetPlayerTeam(owner);
        _SunkPlayers.Add(owner);
        if (_TeamService.Teams[team].All(_SunkPlayers.Contains))
            _BeatenTeams.Add(team);
    }

    void RespawnAllBots()
    {
        foreach (var bot in _PlayerConfigs.Players.Where(player => player.IsBot))
            _SunkPlayers.Remove(_PlayerIdsService.GetShortPlayerId(bot.Id));
    }
}
