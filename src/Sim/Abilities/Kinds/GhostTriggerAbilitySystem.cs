using Zeph.Abilities.Use;

namespace Zeph.Abilities.Kinds;

/// <summary>Leaves a ghost on every enemy ship that has none, however far away or well hidden.</summary>
public sealed class GhostTriggerAbilitySystem : EntitySystem
{
    static readonly Query _Unmarked = Query.All<ShipTag, TransformData, TeamData>().None<LocalGhostData>();

    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<ApplyAbility, GhostTriggerAbility, LocalTag>())
        {
            if (World.TicksSinceUse(ability) == 0)
                Log.Info("trigger ghost");

            // Ghosts are what the local player knows: the sweep of an enemy bot that this client runs must leave none.
            byte team = World.TeamOf(World.OwnerOf(ability));
            if (!World.TryGetSingleton(out LocalPlayerData player) || player.Team != team)
                continue;

            foreach (var ship in World.Each(_Unmarked))
            {
                if (World.TeamOf(ship) != team)
                    World.LeaveGhost(ship, World.Get<GhostTriggerAbility>(ability).Duration);
            }
        }
    }
}
