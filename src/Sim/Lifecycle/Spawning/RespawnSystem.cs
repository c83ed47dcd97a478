using Quill.Protocol.Configs;
using Quill.Signals;
using VantorDI;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Signals;

namespace Zeph.Lifecycle.Spawning;

/// <summary>Asks for a new ship at its starting place when the room has brought a player back to life.</summary>
public sealed class RespawnSystem : EntitySystem
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly ShipConfigs _ShipConfigs = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly SpawnService _SpawnService = null!;
    [Dependency] readonly TeamService _TeamService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly EquippedSocketService _EquippedSocketService = null!;

    protected override void OnUpdate()
    {
        foreach (var request in World.Each<RespawnIntention>())
        {
            World.Add<RemoveTag>(request);
            byte player = World.Get<RespawnIntention>(request).ShortPlayerId;
            try
            {
                Respawn(player);
            }
            catch (Exception exception)
            {
                Log.Error($"Player {player} could not respawn", exception);
            }
        }
    }

    void Respawn(byte player)
    {
        var ship = _ShipConfigs.Ships.ElementAtOrDefault(player) ?? throw new PlainException("The battle has no ship for this player.");
        string playerId = _PlayerIdsService.GetId(player);
        bool isLocal = _PlayerIdsService.IsLocal(playerId);
        var (position, rotation) = _SpawnService.GetDefaultSpawnPosition(ship.GameId);
        var (sockets, abilities) = _EquippedSocketService.GenerateSocketDatas(ship.ShipSockets);
        World.Create(new SpawnIntention
        {
            ItemId = ship.ShipItemId,
            MergeTier = ship.MergeTier,
            SpawnPosition = position,
            SpawnRotation = rotation,
            IsLocalPlayer = isLocal,
            IsBot = _PlayerConfigs.Players.Find(info => info.Id == playerId)?.IsBot ?? false,
            TeamId = _TeamService.GetPlayerTeam(player),
            PlayerID = playerId,
            ShortPlayerId = player,
            GameId = ship.GameId,
            EquippedSockets = sockets,
            EquippedAbilities = abilities,
        });

        if (isLocal)
            _SignalBus.FireSignal(new ChangeControlIntentionSignal(ship.GameId, Delay: 0, MaxLifetime: 1));
    }
}
