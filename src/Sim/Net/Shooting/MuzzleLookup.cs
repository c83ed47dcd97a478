using Quill.Protocol;

namespace Zeph.Net.Shooting;

/// <summary>Finds where a shot came from.</summary>
static class MuzzleLookup
{
    static readonly Query _Armed = Query.All<GameEntityId, PawnShootPivotSource>();

    /// <summary>The muzzle that the id names. A miss is logged and gives the null entity.</summary>
    public static Entity MuzzleOf(this World world, uint projectileId)
    {
        var pawn = world.FindAmong(_Armed, projectileId.GetPawnId());
        if (pawn.IsNull)
        {
            LogMissingPawn(projectileId.GetPawnId());
            return Entity.Null;
        }

        foreach (var muzzle in world.Buffer<PawnShootPivotSource>(pawn))
            if (muzzle.GameId == projectileId.GetMuzzleId())
                return muzzle.Value;

        LogMissingSource(projectileId.GetMuzzleId());
        return Entity.Null;
    }

    /// <summary>Not an error: a shot may arrive before the snapshot that launches its pawn, or after the pawn has gone.</summary>
    public static void LogMissingPawn(uint gameId) => Log.Warning($"Dont have vehicle with id {gameId}");

    public static void LogMissingSource(uint gameId) => Log.Error($"Dont have shoot projectile source with id {gameId}");
}
