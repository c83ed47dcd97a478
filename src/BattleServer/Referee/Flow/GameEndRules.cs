using Quill.Extensions;
using Quill.Referee.Pawns;
using Quill.Referee.Players;

namespace Quill.Referee.Flow;

/// <summary>One way for a match to end.</summary>
public abstract class GameEndRule(GameEndService.EndGame endGame)
{
    [Dependency] protected readonly SignalBus SignalBus = null!;

    protected GameEndService.EndGame EndGame => endGame;

    /// <summary>Called when the match starts.</summary>
    public abstract void Start();

    /// <summary>Called at every check until some rule has ended the match.</summary>
    public abstract void Update();
}

/// <summary>A draw when the time is up.</summary>
public sealed class TimeEndRule(GameEndService.EndGame endGame) : GameEndRule(endGame)
{
    [Dependency] readonly TimeConfig _TimeConfig = null!;
    [Dependency] readonly GameStateService _GameStateService = null!;

    public override void Start() { }

    public override void Update()
    {
        int wholeSeconds = _GameStateService.GameStartTimestamp.TimeStampsDelta(Clock.Current.TickCount) / 1000;
        if (_TimeConfig.GameTime <= wholeSeconds)
            EndGame(EndReason.TimeEnd, GameEndService.NoWinner);
    }
}

/// <summary>The last team with a ship afloat wins. A team that has lost all its ships stays out, whoever respawns.</summary>
public sealed class TeamDeadRule(GameEndService.EndGame endGame) : GameEndRule(endGame)
{
    [Dependency] readonly TeamService _TeamService = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly IPawnService _PawnService = null!;

    Dictionary<byte, HashSet<byte>> _AliveByTeam = [];

    public override void Start()
    {
        // A player who loads after the end starts the match a second time.
        SignalBus.UnSubscribeFromAll(this);
        _AliveByTeam = _TeamService.Teams.ToDictionary(team => team.Key, team => team.ToHashSet());
        SignalBus.Subscribe<GameEntityDeathSignal>(OnDeath, this);
        SignalBus.Subscribe<RespawnMessage>(message => RespawnPlayer(message.ShortPlayerId), this);
        SignalBus.Subscribe<RespawnAllBotsMessage>(_ => RespawnAllBots(), this);
    }

    public override void Update()
    {
        if (_AliveByTeam.Count <= 1)
            EndGame(EndReason.TeamDead, _AliveByTeam.Keys.FirstOrDefault(GameEndService.NoWinner));
    }

    void OnDeath(GameEntityDeathSignal death)
    {
        if (!_PawnService.IsShip(death.GameId))
            return;

        byte owner = _PawnService.GetPawnOwner(death.GameId);
        byte team = _TeamService.GetPlayerTeam(owner);
        if (_AliveByTeam.TryGetValue(team, out var alive) && alive.Remove(owner) && alive.Count == 0)
            _AliveByTeam.Remove(team);
    }

    void RespawnPlayer(byte shortPlayerId) => _AliveByTeam.GetValueOrDefault(_TeamService.GetPlayerTeam(shortPlayerId))?.Add(shortPlayerId);

    void RespawnAllBots()
    {
        foreach (var bot in _PlayerConfigs.Players.Where(player => player.IsBot))
            RespawnPlayer(_PlayerIdsService.GetShortPlayerId(bot.Id));
    }
}
