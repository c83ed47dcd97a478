using Vantor.Behaviour;
using VantorDI;

namespace Zeph.Bots.Tasks;

/// <summary>Finds a ship's own place in a row of the scene. It waits while the ship is to lie still or has no such place.</summary>
public abstract class BaseFindOnCurvePosition<T> : UnitAction where T : class, ISpawnPoints
{
    [Dependency] readonly T? _TSpawnPoints;

    public Variable<float> PreferredSpeed { get; init; } = new(1);
    public required Variable<Vector3> TargetPosition { get; init; }

    protected virtual void Found(Transform point) => TargetPosition.Value = point.Position;

    protected sealed override void OnUpdate()
    {
        if (PreferredSpeed.Value == 0 || !World.TryGet(Unit, out SpawnPointData slot))
            return;
        if (_TSpawnPoints?.Points.ElementAtOrDefault(slot.Index) is not { } point)
            return;
        Found(point);
        End(true);
    }
}

/// <summary>Among the player's ships in the port.</summary>
public sealed class FindOnOwnedSpawnCurvePosition : BaseFindOnCurvePosition<OwnedSpawnPoints>;

/// <summary>Among the ships that a new player chooses from. The first time it also notes where the ship's line begins.</summary>
public sealed class FindOnFirstShipCurvePosition : BaseFindOnCurvePosition<StartShipsSpawnPoint>
{
    /// <summary>Metres behind the place.</summary>
    const float LineBegins = 2;

    public required Variable<Vector3> StartTargetPosition { get; init; }

    protected override void Found(Transform point)
    {
        base.Found(point);
        if (Vectors.Approximately(StartTargetPosition.Value, Vector3.Zero))
            StartTargetPosition.Value = point.Position - point.Forward * LineBegins;
    }
}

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
