using Zeph.Match;

namespace Zeph.Lifecycle.Spawning;

/// <summary>
/// Shows, once and for a short while, where the enemy's ships stood when the match began. Players who join later must find them.
/// </summary>
public sealed class AddGhostAtStartSystem : EntitySystem
{
    const float GhostSeconds = 10;

    [Dependency] readonly GameStateService? _GameStateService;

    protected override void OnUpdate()
    {
        if (!World.TryGetSingleton(out LocalPlayerData player))
            return;

        Enabled = false;
        if (_GameStateService?.GetTimeWithStartGameInProgress() >= GhostSeconds)
            return;

        foreach (var ship in World.Each<ShipTag, TransformData, TeamData>())
        {
            if (World.TeamOf(ship) != player.Team)
                World.LeaveGhost(ship, GhostSeconds);
        }
    }
}
