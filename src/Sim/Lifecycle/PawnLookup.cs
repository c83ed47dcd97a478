using Quill.Protocol;
using Vantor.Bodies;
using Zeph.Core.Lookup;

namespace Zeph.Lifecycle;

/// <summary>The questions about pawns that several stages of their life ask. What is not found is the null entity.</summary>
public static class PawnLookup
{
    public static bool IsLiving(this World world, Entity pawn) =>
        world.Exists(pawn) && !world.IsRemains(pawn) && !world.Has<DeadTag>(pawn);

    /// <summary>Whether a pawn that has just died leaves a wreck. Aircraft that came home and ships long sunk vanish at once.</summary>
    public static bool LeavesWreck(this World world, Entity pawn) => world.TryGet(pawn, out LifeTimeData wreck) && wreck.LifeTime > 0;

    public static byte TeamOf(this World world, Entity entity) => world.TryGet(entity, out TeamData team) ? team.TeamID : TeamData.NoTeam;

    public static bool AreEnemies(this World world, Entity one, Entity other) =>
        world.TryGet(one, out TeamData first) && world.TryGet(other, out TeamData second) && first.TeamID != second.TeamID;

    /// <summary>Where the entity was at the last update of the world matrices.</summary>
    public static Vector3 PositionOf(this World world, Entity entity) => world.Get<WorldMatrix>(entity).Position;

    public static Vector3 VelocityOf(this World world, Entity entity) =>
        world.TryGet(entity, out BodyVelocity velocity) ? velocity.Linear : Vector3.Zero;

    public static ref Engine EngineOf(this World world, Entity ship) => ref world.Get<Engine>(world.Get<ShipControlsData>(ship).Engine);

    public static bool IsAircraft(this World world, Entity pawn) => world.Has<HelicopterTag>(pawn) || world.Has<AirplaneTag>(pawn);

    /// <summary>One level up: from a weapon to its group to the pawn, from a vehicle to its squadron to the ship.</summary>
    public static Entity OwnerOf(this World world, Entity entity) => world.TryGet(entity, out OwnerData owner) ? owner.Entity : Entity.Null;

    /// <summary>Two levels up: the pawn that carries a weapon or launcher, or the ship that a vehicle came from.</summary>
    public static Entity CarrierOf(this World world, Entity entity) => world.OwnerOf(world.OwnerOf(entity));

    /// <summary>What bots see and decide changes only in fixed steps; the player's own unit is updated in every frame.</summary>
    public static bool IsDue(this World world, Entity pawn) => world.SteppedTime > 0 || world.Has<LocalPlayerControlTag>(pawn);

    public static Entity MainPawnOf(this World world, byte shortPlayerId)
    {
        foreach (var ship in world.Each<GameEntityId, MainPawnTag>())
            if (world.Get<GameEntityId>(ship).Id.GetShortPlayerId() == shortPlayerId)
                return ship;
        return Entity.Null;
    }

    /// <summary>The launcher with this id. A wreck's launchers and its new ship's share ids: the living carrier's is preferred.</summary>
    public static Entity LauncherOf(this World world, uint gameId)
    {
        var found = Entity.Null;
        foreach (var launcher in world.Each<GameEntityId, PawnLauncher>())
            if (world.Get<GameEntityId>(launcher).Id == gameId && !world.IsLiving(world.CarrierOf(found)))
                found = launcher;
        return found;
    }

    /// <summary>The id of the squadron's first member that has not been killed yet; null when there is none.</summary>
    public static uint? FirstLivingMemberOf(this World world, uint squadronId)
    {
        foreach (var squadron in world.Each<SquadronTag, GameEntityId, SquadronParticipantElement>())
        {
            if (world.Get<GameEntityId>(squadron).Id != squadronId)
                continue;
            foreach (var member in world.Buffer<SquadronParticipantElement>(squadron))
            {
                if (!world.Has<DeadTag>(member.Entity) && world.TryGet(member.Entity, out HealthData health) && health.RawHealth > 0)
                    return world.Get<GameEntityId>(member.Entity).Id;
            }
        }

        return null;
    }

    /// <summary>The first entity of a kind with this id: a launcher and its first squadron share theirs.</summary>
    /// <param name="kind">Must ask for <see cref="GameEntityId"/>.</param>
    public static Entity FindAmong(this World world, Query kind, uint gameId)
    {
        foreach (var entity in world.Each(kind))
            if (world.Get<GameEntityId>(entity).Id == gameId)
                return entity;
        return Entity.Null;
    }

    /// <summary>Changes a pawn's entry in its player's list and moves it to the end, where the latest changes are.</summary>
    internal static void UpdatePlayerPawn(
        this World world, byte shortPlayerId, uint gameId, Func<PlayerPawnElement, PlayerPawnElement> change)
    {
        foreach (var player in world.Each<IdData, PlayerInfo, PlayerPawnElement>())
        {
            if (world.Get<IdData>(player).ShortPlayerId != shortPlayerId)
                continue;

            var pawns = world.Buffer<PlayerPawnElement>(player);
            if (pawns.ZephFirstOrDefault(pawn => pawn.GameId == gameId) is (var entry, >= 0 and var index))
            {
                pawns.RemoveAt(index);
                pawns.Add(change(entry));
            }
            return;
        }
    }
}
