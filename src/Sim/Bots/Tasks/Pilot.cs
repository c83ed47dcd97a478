using Vantor.Navigation;

namespace Zeph.Bots.Tasks;

/// <summary>
/// Keeps a ship off the land, whatever its path says: a path knows nothing of turning circles, and a carrier's is wider than most
/// straits. It sounds the water round the ship by rays, at the depth at which the hull lies.
/// </summary>
readonly struct Pilot(World world, NavigationMesh mesh, Vector3 position, float heading, float length)
{
    /// <summary>How far ahead land matters, in lengths of the ship; long hulls turn wide.</summary>
    const float LookoutLengths = 3.2f;

    /// <summary>Degrees between two soundings, and how many soundings the ship takes to either side.</summary>
    const float SoundingStep = 12, Soundings = 12;

    /// <summary>Degrees by which it turns beyond the first open bearing, so that the whole beam passes.</summary>
    const float Berth = 15;

    /// <summary>
    /// Degrees from which a turn needs a whole circle of water abeam. Where the shore leaves none the ship turns the other way. Otherwise
    /// it would run along the shore, away from where it wants to go.
    /// </summary>
    const float MinTurnAbout = 100;

    /// <summary>Water that lies more metres than this off the navigation mesh is a creek in which the ship could not turn.</summary>
    const float CreekDepth = 12;

    /// <summary>Metres that must be left when the ship has stopped, and the seconds that it needs to stop.</summary>
    const float MinRoom = 1, StoppingSeconds = 2.5f;

    /// <summary>Degrees to turn instead of the wanted ones, to stay clear of land.</summary>
    public float SafeTurn(float wanted)
    {
        float side = wanted < 0 ? -1 : 1;
        if (!IsOpen(0))
            return TurnToOpenWater(side);
        if (MathF.Abs(wanted) > MinTurnAbout && !IsOpen(side * 90) && IsOpen(-side * 90))
        {
            wanted = -wanted;
            side = -side;
        }

        if (IsOpen(side * SoundingStep) && IsOpen(side * 2 * SoundingStep))
            return wanted;

        // The ship runs along the shore until there is room for the turn.
        return IsOpen(side * SoundingStep / 2) ? 0 : -side * SoundingStep / 2;
    }

    /// <summary>
    /// When a ship goes astern its stern leads, so it leaves a shore that lies alongside by turning its bow to it. Any other turn would
    /// press the stern against the land and hold the ship there.
    /// </summary>
    public float SafeTurnAstern(float wanted)
    {
        if (DistanceToLand(90) < 0)
            return 90;
        return DistanceToLand(-90) < 0 ? -90 : wanted;
    }

    public bool HasRoomAhead(float headway) => DistanceToLand(0) > MinRoom + MathF.Max(headway, 0) * StoppingSeconds;

    /// <summary>Beyond the border a ship is turned away by force, and would then have to start its turn again.</summary>
    public bool HasRoomAstern()
    {
        var stern = position - Rotations.Euler(0, heading, 0).Forward() * (length / 2);
        float beyond = MetresOffMesh(stern);
        return DistanceToLand(180) > MinRoom && (beyond < CreekDepth || beyond < MetresOffMesh(position));
    }

    float TurnToOpenWater(float preferredSide)
    {
        for (float turn = SoundingStep; turn <= Soundings * SoundingStep; turn += SoundingStep)
        {
            if (IsOpen(preferredSide * turn))
                return preferredSide * (turn + Berth);
            if (IsOpen(-preferredSide * turn))
                return -preferredSide * (turn + Berth);
        }

        return preferredSide * 180;
    }

    /// <summary>Whether the water on a bearing, in degrees from the bow, is deep and wide enough to head for.</summary>
    public bool IsOpen(float bearing) => mesh.Sample(LookoutPoint(bearing), CreekDepth, out _) && float.IsInfinity(DistanceToLand(bearing));

    /// <summary>Metres between the hull and the land on a bearing, in degrees from the bow; infinite if no land is near.</summary>
    float DistanceToLand(float bearing) => world.Bodies.CastRay(position, LookoutPoint(bearing), UnitReadings.Land, out var shore)
        ? Vector3.Distance(position, shore.Point) - length / 2
        : float.PositiveInfinity;

    float MetresOffMesh(Vector3 place)
    {
        mesh.Sample(place, float.PositiveInfinity, out var nearest);
        return Vector2.Distance(place.XZ(), nearest.XZ());
    }

    Vector3 LookoutPoint(float bearing) => position + Rotations.Euler(0, heading + bearing, 0).Forward() * (LookoutLengths * length);
}
