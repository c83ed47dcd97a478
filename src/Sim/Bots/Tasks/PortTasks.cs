using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>
/// Finds a ship's own place in a row of the scene, and a point on the line along which the place moves. It waits while the ship is to lie
/// still or has no such place.
/// </summary>
public abstract class BaseFindOnCurvePosition<T> : UnitAction where T : class, ISpawnPoints
{
    /// <summary>Metres behind the place.</summary>
    const float LineBegins = 2;

    [Dependency] readonly T? _TSpawnPoints;

    public Variable<float> PreferredSpeed { get; init; } = new(1);
    public required Variable<Vector3> StartTargetPosition { get; init; }
    public required Variable<Vector3> TargetPosition { get; init; }

    protected sealed override void OnUpdate()
    {
        if (PreferredSpeed.Value == 0 || !World.TryGet(Unit, out SpawnPointData slot)
            || _TSpawnPoints?.Points.ElementAtOrDefault(slot.Index) is not { } point)
            return;
        TargetPosition.Value = point.Position;
        StartTargetPosition.Value = point.Position - point.Forward * LineBegins;
        End(true);
    }
}

/// <summary>Among the player's ships in the port.</summary>
public sealed class FindOnOwnedSpawnCurvePosition : BaseFindOnCurvePosition<OwnedSpawnPoints>;

/// <summary>Among the ships that a new player chooses from.</summary>
public sealed class FindOnFirstShipCurvePosition : BaseFindOnCurvePosition<StartShipsSpawnPoint>;

/// <summary>Notes whether a ship in the port sails at all: those for sale lie at anchor.</summary>
public sealed class CheckCanMoveMenu : InstantAction
{
    public required Variable<bool> CanMove { get; init; }

    protected override bool Do()
    {
        CanMove.Value = World.TryGet(Unit, out SpawnPointData slot) && slot.PointType is SpawnPointType.Owned or SpawnPointType.FirstShip;
        return true;
    }
}
