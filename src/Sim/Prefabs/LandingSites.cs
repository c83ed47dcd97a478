/*
 * Turns each landing zone of a map into a tree of markers under the given parent: a host for the
 * zone, under it the points and one beach, and under each point a dust zone and the tracks that
 * lead to it. Markers are placed relative to their parent marker, while the functions handed to
 * the tracks go through zone.Site and so count from the zone itself.
 */
using Quill.EcsView;
using Zeph.Models.Land;

namespace Zeph.Prefabs;

/// <summary>The scene objects from which the entities of a map's landing zones are made: points, tracks, beaches and dust.</summary>
public static class LandingSites
{
    /// <summary>The names of their views.</summary>
    public const string ZoneView = "LandingZone", PointView = "LandingPoint", DustView = "DustZone";

    /// <summary>The steps of every track, towards the sea. Craft come from wherever their ship is, and head for the second step.</summary>
    static readonly float[] _Steps =
        [LandingZone.Roadstead, 24, 16, LandingZone.Waterline, LandingZone.BeachTop, LandingZone.Stand];

    public static void Build(MapLayout map, SceneObject parent)
    {
        foreach (var (id, zone) in map.LandingZones.Index())
        {
            var host = parent.Marker(zone.Name, zone.Place.AtHeight(LandingZone.Level), zone.Heading);
            host.Add(new LandingZoneAuthoring { Index = id });
            host.Add(new ViewAuthoring { Id = ViewIds.Of(ZoneView) });
            // The first point of zone 0 is called A1, the third of zone 1 is B3.
            for (int point = 0; point < LandingZone.Points; point++)
                AddPoint(host, zone, point, name: $"{LetterOf(id)}{point + 1}");

            var beach = host.Marker("Beach", Vector3.Zero);
            // The host stands at LandingZone.Level, so taking that off again puts the spawn point
            // at height 0 of the map's parent object.
            var waterline = beach.Marker("SpawnPoint", new Vector3(0, -LandingZone.Level, LandingZone.Waterline));
            beach.Add(new StraightLandingZoneAuthoring { LandingZone = host, SpawnPoint = waterline });
        }
    }

    /// <summary>What markers call a zone.</summary>
    public static char LetterOf(int zoneId) => (char)('A' + zoneId);

    static void AddPoint(SceneObject zoneHost, LandingZone zone, int index, string name)
    {
        var point = zoneHost.Marker(name, new Vector3(LandingZone.PointOffset(index), 0, LandingZone.Stand));
        point.Add(new LandingPointAuthoring { Index = index, Name = name });
        point.Add(new ViewAuthoring { Id = ViewIds.Of(PointView) });

        // The point itself lies at Stand, so only the difference is needed to bring the dust to
        // SetDown.
        var dust = point.Marker("Dust", Vectors.Forward * (LandingZone.SetDown - LandingZone.Stand));
        dust.Add<DustZoneAuthoring>();
        dust.Add(new ViewAuthoring { Id = ViewIds.Of(DustView) });

        for (int track = 0; track < LandingZone.TracksAPoint; track++)
        {
            // Counted from the zone, as zone.Site needs it; the marker below takes off the point's
            // own offset. With 30 for the point and 36 for the track, it stands 6 to the right of
            // the point. Declared inside the loop, so that each Track function keeps its own
            // value.
            float right = LandingZone.TrackOffset(index, track);
            var stand = point.Marker("Track", Vectors.Right * (right - LandingZone.PointOffset(index)));
            // Track rounds a share from 0 to 1 to one of the six steps: 0.4 * 5 = 2 picks the
            // third, 16. SampleOffset is the share between neighbours, 0.2. SetDown reuses the
            // dust's local position under the stand, so it lies as far ahead but in line with this
            // track.
            stand.Add(new LandingPointTrackAuthoring
            {
                Track = share => zone.Site.Moved(new Vector2(right, _Steps[Maths.RoundToInt(share * (_Steps.Length - 1))])).Position,
                SampleOffset = 1f / (_Steps.Length - 1),
                Ground = place => GroundAt(zone, place),
                FinalRotation = stand,
                HelicopterLandingPoint = stand.Marker("SetDown", dust.Transform.LocalPosition),
            });
        }
    }

    static (Vector3 Point, Vector3 Normal)? GroundAt(LandingZone zone, Vector3 place)
    {
        float height = LandingZone.HeightAt(zone.Site.ToLocal(place.XZ()).Y);
        // Null where the beach does not rise above the water; elsewhere the normal is straight up,
        // whatever the slope.
        return height > 0 ? (place.WithY(height), Vectors.Up) : null;
    }
}
