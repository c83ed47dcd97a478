/*
 * Turns a map into a tree of scene objects under one root named after its asset. Build walks the
 * islands, landmarks, arches, floats, villages, harbours and landing zones and gives each a host,
 * placed by Place. What is seen is mostly handed over as a Source function that asks LandLibrary,
 * while collision shapes are made at once during Build. IsReady then reports when the island and
 * model views have their meshes. Without bodies the same objects are built, but colliders and
 * arches are left out.
 */
using Quill.Models.Lights;
using Vantor.Bodies;

namespace Zeph.Models.Land;

/// <summary>Creates the land of a map as scene objects.</summary>
public static class LandObjects
{
    /// <summary>The collision categories of hulls and of the ground.</summary>
    public const uint ShipCategory = 1 << 1, GroundCategory = 1 << 3;

    /// <summary>
    /// The category of buoys and floes, and those with which they collide: hulls, the ground and each other, but no shots or aircraft.
    /// </summary>
    public const uint FloatingCategory = 1 << 10, FloatingMeets = ShipCategory | GroundCategory | FloatingCategory;

    /// <summary>
    /// Metres above the sea at which the collision boxes of harbour walls end.
    /// </summary>
    const float WallTop = 1.2f;

    /// <summary>
    /// Shared by the lighthouse beams and the harbour searchlights, so a change here shows in both.
    /// </summary>
    static readonly VolumetricLightRoundSettings _Beam =
        new() { Length = 130, RadiusTop = 0.35f, RadiusBottom = 7, AttenuationDistance = 60 };
    static readonly VolumetricLightSquareSettings _Floodlight = new() { Length = 8, StartWidth = 0.4f, AspectRatio = 2, Angle = 50 };

    /// <param name="withBodies">Whether ships and shots collide with it; its bodies join the current world.</param>
    public static SceneObject Build(MapLayout map, SceneObject? parent = null, bool withBodies = true)
    {
        var land = new SceneObject(map.AssetName, parent);
        foreach (var island in map.Islands)
            AddIsland(land, map, island, withBodies);
        foreach (var landmark in map.Landmarks)
            AddLandmark(land, map, landmark, withBodies);
        // An arch needs an object only for its collider: its visible rock is already part of the
        // island's ground mesh.
        foreach (var arch in withBodies ? map.Arches : [])
            AddArch(land, arch);

        var floor = land.Add(new SeaFloor { Depth = map.Depth });
        map.Ground.Apply(floor.Values);
        foreach (var thing in map.Floats)
            thing.Build(land, withBodies);

        // One man-made prop is enough for a host; LandLibrary.Of skips the other props of the
        // scattering. The host gets no heading, because the points bring their own rotation and
        // only their position is made relative to it.
        foreach (var village in map.Scatters.Where(scatter => scatter.Prefabs.Any(prop => prop.IsManMade())))
        {
            var host = Place("Village", land, new MapPlace(village.Path.Place));
            host.Add(new ModelView { Source = () => LandLibrary.Of(map, village), IsScenery = true });
        }

        foreach (var harbour in map.Harbours)
            AddHarbour(land, map, harbour, withBodies);
        foreach (var zone in map.LandingZones)
            Place(zone.Name, land, zone.Site).Add(new ModelView { Source = () => LandLibrary.Of(zone), IsScenery = true });
        return land;
    }

    /// <summary>Whether all islands and harbours below an object have their meshes; a loading screen waits for this.</summary>
    public static bool IsReady(SceneObject land) =>
        land.FindAll<IslandView>(Scope.Descendants).All(view => view.IsReady)
        && land.FindAll<ModelView>(Scope.Descendants).All(view => view.IsReady);

    static void AddIsland(SceneObject land, MapLayout map, Island island, bool withBodies)
    {
        var host = Place($"Island {island.Seed}", land, new MapPlace(island.Place));
        host.Add(new IslandView { Terrain = map.Terrain, Island = island });
        // The shape comes straight from the terrain and not from the view's meshes, so it does not
        // wait for the worker. An island whose collision is null gets no body.
        if (withBodies && IslandGround.Collision(map.Terrain, island) is var (positions, indices))
            AddBody(host, ColliderShape.Mesh(positions, indices));
    }

    static void AddLandmark(SceneObject land, MapLayout map, Landmark landmark, bool withBodies)
    {
        // Negative under water. On ground at 3 the host is lifted by 3 and the model gets depth 0;
        // on a bed at -4 the host stays at sea level and the model gets depth 4.
        float ground = map.Terrain.HeightAt(landmark.Place);
        var host = Place(landmark.Form.ToString(), land, landmark.Site);
        host.Transform.LocalPosition += Vectors.Up * Maths.AtLeast(ground, 0);
        host.Add(new ModelView { Source = () => LandLibrary.Of(map, landmark, Maths.AtLeast(-ground, 0)), IsScenery = true });
        // The host itself is not scaled, only the mesh inside it, so the lamp's place has to be
        // multiplied by the size.
        if (landmark.Form == LandmarkForm.Lantern)
            AddBeams(host, LandmarkWorks.LanternLamp * landmark.Size);
        if (withBodies && landmark.Body is var (middle, size))
            AddBody(host, ColliderShape.Box(size, middle));
    }

    /// <summary>
    /// Shots and aircraft hit the rock above the water. Ships pass through it, since one below would otherwise get stuck by its masts.
    /// </summary>
    static void AddArch(SceneObject land, Arch arch)
    {
        // Built around its own place, where the host stands, whereas the island's mesh takes the
        // same rock around the island's middle.
        var rock = arch.Build(arch.Place);
        Place("Arch", land, new MapPlace(arch.Place)).Add(new ColliderAuthoring
        {
            Shape = ColliderShape.Mesh([.. rock.Corners.Select(corner => corner.Position)], rock.Main),
            Filter = new CollisionFilter(GroundCategory, ~(ShipCategory | FloatingCategory)),
        });
    }

    static void AddHarbour(SceneObject land, MapLayout map, Harbour harbour, bool withBodies)
    {
        var host = Place("Harbour", land, harbour.Quay);
        host.Add(new ModelView { Source = () => LandLibrary.Of(map.Terrain, harbour), IsScenery = true });
        AddBeams(host, HarbourWorks.LighthouseLamp);
        foreach (var lamp in HarbourWorks.Floodlights)
        {
            var light = new SceneObject("Floodlight", host);
            light.Transform.LocalPosition = lamp;
            light.Transform.LocalRotation = Rotations.Euler(78, 0, 0);
            light.Add(new LightShaft { Light = new VolumetricLightSquare(_Floodlight), Ground = map.Terrain.Cast });
        }

        foreach (var lamp in HarbourWorks.Searchlights)
        {
            var light = new SceneObject("Searchlight", host);
            light.Transform.LocalPosition = lamp;
            // The lamp's sideways place doubles as its heading in degrees, so lamps left and right
            // of the middle turn to opposite sides.
            light.Transform.LocalRotation = Rotations.Euler(-38, lamp.X, 0);
            light.Add(new LightShaft { Light = new VolumetricLightRound(_Beam), Color = new Vector3(0.6f, 0.72f, 0.9f) });
            light.Add(new RotationSectorTransform { Speed = new Vector3(0, 6, 0), Sector = new Vector3(0, 70, 0) });
        }

        foreach (var (middle, size) in withBodies ? HarbourWorks.Walls() : [])
        {
            // The box reaches from the sea floor to WallTop: at a depth of 20 it is 21.2 high with
            // its middle at -9.4, which spans -20 to 1.2.
            AddBody(Place("Wall", host, middle),
                ColliderShape.Box(size.AtHeight(map.Depth + WallTop), Vector3.UnitY * (WallTop - map.Depth) / 2));
            // The mound becomes one convex hull between its outline at the foot and at the roof. A
            // wall in the middle, at X = 0, has only its box.
            var mound = HarbourWorks.Mound(size.Y, map.Depth);
            if (middle.Place.X != 0)
                AddBody(Place("Mound", host, middle), ColliderShape.Hull([.. mound.Plan(mound.Foot.Y), .. mound.Plan(mound.Roof)]));
        }
    }

    /// <summary>The two beams of a lighthouse, which sweep above everything.</summary>
    static void AddBeams(SceneObject host, Vector3 lamp)
    {
        const float SecondsARound = 14;

        // They cross the whole view, so the hills behind must show through them.
        var color = new Vector3(0.34f, 0.28f, 0.19f);
        // Two beams in opposite directions, each turning 360 / 14, about 25.7 degrees a second, so
        // one of them passes a given bearing every 7 seconds.
        for (int heading = 0; heading < 360; heading += 180)
        {
            var beam = new SceneObject("Beam", host);
            beam.Transform.LocalPosition = lamp;
            beam.Transform.LocalRotation = Rotations.Euler(0, heading, 0);
            beam.Add(new LightShaft { Light = new VolumetricLightRound(_Beam), Color = color, TurningSpeed = 360 / SecondsARound });
        }
    }

    /// <summary>
    /// Position and rotation are set relative to the parent. Map places therefore fit only below a
    /// root that stays at the origin, while the walls of a harbour are given relative to its quay.
    /// </summary>
    static SceneObject Place(string name, SceneObject parent, MapPlace place)
    {
        var host = new SceneObject(name, parent);
        host.Transform.LocalPosition = place.Position;
        host.Transform.LocalRotation = place.Rotation;
        return host;
    }

    static void AddBody(SceneObject host, ColliderShape shape) =>
        host.Add(new ColliderAuthoring { Shape = shape, Filter = new CollisionFilter(GroundCategory) });
}
