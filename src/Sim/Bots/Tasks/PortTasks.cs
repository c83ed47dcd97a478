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

/// <summary>
/// Keeps a ship or an escort where it first finds itself, as seen from its moving place in the port's line. It plans no way: the
/// line runs over open water. It never ends by itself.
/// </summary>
public sealed class KeepStation : UnitAction
{
    /// <summary>Metres ahead of its station for which it steers.</summary>
    const float LookAhead = 24;

    /// <summary>Degrees off course at which it gives full rudder, and the seconds of its swing that it allows for.</summary>
    const float FullRudderAt = 18, SwingSeconds = 2.5f;

    /// <summary>Metres a second more for each metre that it lags, and the throttle more for each metre a second that it lacks.</summary>
    const float CatchUpRate = 0.12f, ThrottleGain = 0.8f;

    [Dependency] readonly OwnedSpawnPoints? _PortPlaces;
    [Dependency] readonly StartShipsSpawnPoint? _FirstShipPlaces;

    Vector3? _Station;
    Vector3 _LastPlace;
    float _LastHeading;
    double _LastTime;

    protected override void OnUpdate()
    {
        if (!World.TryGet(Unit, out SpawnPointData slot)
            || PlacesOf(slot.PointType)?.Points.ElementAtOrDefault(slot.Index) is not { } place)
            return;

        var ship = World.Get<TransformData>(Unit);
        float seconds = (float)(Now - _LastTime), heading = ship.Forward.Heading();
        if (_Station is { } station && seconds > 0)
        {
            float pace = Vector3.Distance(place.Position, _LastPlace) / seconds;
            float swing = Maths.DeltaAngle(_LastHeading, heading) / seconds;
            var toStation = (place.Position + place.Rotation.Rotate(station) - ship.Position).WithY(0);
            float offCourse = Maths.DeltaAngle(heading + swing * SwingSeconds, (toStation + place.Forward * LookAhead).Heading());
            float wanted = pace + Vector3.Dot(toStation, place.Forward) * CatchUpRate;
            World.Drive(Unit, new Vector2(Maths.Clamp(offCourse / FullRudderAt, -1, 1), ThrottleFor(wanted, ship.Forward)));
        }

        _Station ??= place.Rotation.Inverse().Rotate((ship.Position - place.Position).WithY(0));
        _LastPlace = place.Position;
        _LastHeading = heading;
        _LastTime = Now;
    }

    ISpawnPoints? PlacesOf(SpawnPointType type) => type == SpawnPointType.FirstShip ? _FirstShipPlaces : _PortPlaces;

    float ThrottleFor(float speed, Vector3 forward)
    {
        float topSpeed = World.Get<Engine>(World.Get<ShipControlsData>(Unit).Engine).MaxVelocity;
        float headway = Vector3.Dot(World.VelocityOf(Unit), forward);
        return Maths.Clamp01(speed / topSpeed + (speed - headway) * ThrottleGain);
    }
}
