/*
 * Lets test tools bring pawns back during a battle. Each handler checks that the room is a debug
 * room and then fires the received message itself on the bus, where RespawnService has subscribed
 * to that message type. Both requests end in RespawnPlayer, which restores the pawns of one player
 * and then announces it; the request for all bots calls it for each bot whose ship is not alive.
 */
using Quill.Referee.Damage;
using Quill.Referee.Pawns;
using Quill.Referee.Players;
using Quill.Referee.Shooting;

namespace Quill.Referee.Spawning;

/// <summary>Restores a player's pawns at the request of a test tool, at once and any number of times.</summary>
public sealed class RespawnService : IService
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly HealthService _HealthService = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly ILogger _Logger = null!;
    [Dependency] readonly IPawnService _PawnService = null!;
    [Dependency] readonly PawnSpawnService _PawnSpawnService = null!;
    [Dependency] readonly SquadronService _SquadronService = null!;
    [Dependency] readonly AmmunitionService _AmmunitionService = null!;

    public void Initialize()
    {
        _SignalBus.Subscribe<RespawnMessage>(message => RespawnPlayer(message.ShortPlayerId), this);
        _SignalBus.Subscribe<RespawnAllBotsMessage>(_ => OnRespawnAllBots(), this);
    }

    public void RespawnPlayer(byte shortPlayerId)
    {
        _Logger.Log($"respawn {shortPlayerId}");
        foreach (uint pawn in _PawnService.GetPlayerPawns(shortPlayerId))
        {
            // Ships get back only health and ammunition; other pawns first have their spawn and
            // squadron state restored.
            if (!_PawnService.IsShip(pawn))
            {
                _PawnSpawnService.RestoreSpawnState(pawn);
                _SquadronService.RestoreSquadronState(pawn);
            }

            _HealthService.RestoreHealth(pawn);
            _AmmunitionService.RestorePawnAmmunition(pawn);
        }

        // Fired once, after the loop, so subscribers find every pawn restored; it is also fired
        // for a player without pawns.
        _SignalBus.FireSignal(new RespawnPlayerSignal(shortPlayerId));
    }

    void OnRespawnAllBots()
    {
        foreach (var player in _PlayerConfigs.Players.Where(player => player.IsBot))
        {
            byte bot = _PlayerIdsService.GetShortPlayerId(player.Id);
            // Only the bot's first ship counts: while it lives, the bot's other pawns are not
            // restored. For a bot without a ship, FirstOrDefault passes id 0 to IsAlive.
            if (!_HealthService.IsAlive(_PawnService.GetPlayerPawns(bot).FirstOrDefault(_PawnService.IsShip)))
                RespawnPlayer(bot);
        }
    }
}

sealed class RespawnHandler : BattleMessageHandler<RespawnMessage>
{
    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override bool IsAllowed(RespawnMessage message) => InDebugRoom && SenderActsFor(message.ShortPlayerId);

    protected override void Handle(RespawnMessage message) => _SignalBus.FireSignal(message);
}

sealed class RespawnAllBotsHandler : BattleMessageHandler<RespawnAllBotsMessage>
{
    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override bool IsAllowed(RespawnAllBotsMessage message) => InDebugRoom;

    protected override void Handle(RespawnAllBotsMessage message) => _SignalBus.FireSignal(message);
}
