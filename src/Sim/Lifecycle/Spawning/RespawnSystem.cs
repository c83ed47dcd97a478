/*
 * Turns each RespawnIntention into a SpawnShip call for the player's first configured ship. A
 * failure is logged per player, so the other requests in the same update still go through.
 */
using Quill.Protocol.Configs;
using Zeph.Net.Pawns;

namespace Zeph.Lifecycle.Spawning;

/// <summary>Asks for a new ship at its starting place when the room has brought a player back to life.</summary>
public sealed class RespawnSystem : EntitySystem
{
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly SpawnService _SpawnService = null!;

    protected override void OnUpdate()
    {
        foreach (var request in World.Each<RespawnIntention>())
        {
            // Tagged before the attempt, so a request that fails is removed too.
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
        // The player number is the index into Players; an index out of range and an empty ship
        // list both end in the exception.
        if (_PlayerConfigs.Players.ElementAtOrDefault(player) is not { Ships: [var ship, ..] })
            throw new PlainException("The battle has no ship for this player.");
        _SpawnService.SpawnShip(ship, _SpawnService.GetDefaultSpawnPosition(ship));
    }
}
