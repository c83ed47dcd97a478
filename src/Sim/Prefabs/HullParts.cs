using Vantor.Bodies;
using Zeph.Items.Records;
using Zeph.Models.Shapes;
using Zeph.Physics.Floating;

namespace Zeph.Prefabs;

/// <summary>Makes a hull that floats and sails from the lines that its model is drawn from. Its origin lies on the waterline.</summary>
static class HullParts
{
    const float SensorDensity = 0.4f;

    /// <summary>A wide hull also floats steadily upside down, and needs a stronger push to come round.</summary>
    const float RightingForceByBeam = 0.3f;

    /// <summary>The cross-sections of the collider, as shares of the length from amidships.</summary>
    static readonly float[] _Stations = [-0.5f, -0.3f, 0.05f, 0.3f, 0.42f];

    /// <param name="glideHeight">How far the collider reaches below the keel, so that shores and torpedoes meet a gliding hull.</param>
    public static void AddHull(this SceneObject root, ShipShape shape, ShipHandling handling, Survival survival, float glideHeight = 0)
    {
        var outline = new HullOutline(shape);

        // A sensor is 1 m high and under water by the draft at rest, so this level puts y = 0 on the surface.
        float sensorLevel = 0.5f - handling.ShipDraft;
        root.AddCollider(ColliderShape.Hull([.. Corners(shape, outline, glideHeight)]), PhysicsCategoryConfig.Ship, CollisionResponse.Push);
        root.Add(new BodyAuthoring
        {
            Mass = handling.Mass,
            Inertia = ColliderShape.Box(new Vector3(shape.Beam, shape.Draught + shape.Freeboard, shape.Length)).UnitInertia * handling.Mass,
            CenterOfMass = new Vector3(0, sensorLevel - handling.CenterOfMassDepth, 0),
            LinearDamping = handling.LinearDamping,
            AngularDamping = handling.AngularDamping,
        });
        root.AddBuoyancy(shape, outline, handling, sensorLevel);
        root.AddDrive(shape, handling);
        root.AddAimRail(shape.Length, shape.Freeboard / 2);
        root.Add(new ShipSinkAuthoring { SinkDuration = survival.SinkDuration, SensorSinkSpeed = survival.SensorSinkSpeed });
    }

    static void AddBuoyancy(this SceneObject root, ShipShape shape, HullOutline outline, ShipHandling handling, float sensorLevel)
    {
        new BuoyancySensorsGenerator
        {
            Length = shape.Length,
            HalfWidth = z => outline.HalfWidth(z, sensorLevel),
            Level = sensorLevel,
            Density = SensorDensity,
        }.Bake(root);
        root.Add(new FixRolloverAuthoring { ForceMult = RightingForceByBeam * shape.Beam });
        root.Add(new BuoyantBodyAuthoring
        {
            DragValue = handling.DragValue,
            RollCoeff = handling.RollCoeff,
            Volume = BuoyancySubmersionTool.CalculateVolume(handling.Mass, handling.ShipDraft),
            ShipDraft = handling.ShipDraft,
            SubmersionRate = handling.ShipDraft,
            CenterOfMass = root.Marker("CenterOfMass", new Vector3(0, -handling.CenterOfMassDepth, 0)).Add<CenterOfMassAuthoring>().Object,
        });
    }

    static void AddDrive(this SceneObject root, ShipShape shape, ShipHandling handling)
    {
        var stern = new Vector3(0, 0, -0.45f * shape.Length);
        var engine = root.Marker("Engine", stern).Add(new EngineAuthoring { MaxVelocity = handling.MaxVelocity });
        var rudder = root.Marker("Rudder", stern).Add(new RudderAuthoring
        {
            RudderAngleSpeed = handling.RudderAngleSpeed,
            SteerSurface = handling.SteerSurface,
            MaxRudderAngle = handling.MaxRudderAngle,
            ApplyEngineRotation = handling.ApplyEngineRotation,
        });
        root.Add(new ShipMovementAuthoring { Engine = engine.Object, Rudder = rudder.Object });
    }

    /// <summary>Deck edge and bilge at each station, the stem, and the roof of the bulkiest house, so that shells meet it too.</summary>
    static IEnumerable<Vector3> Corners(ShipShape shape, HullOutline outline, float belowKeel)
    {
        foreach (float z in _Stations.Select(station => station * shape.Length))
        {
            float deck = outline.DeckHeight(z), keel = -outline.KeelDepth(z);
            float widest = MathF.Max(outline.HalfWidthAtDeck(z), outline.HalfWidth(z, (deck + keel) / 2));
            yield return new Vector3(widest, deck, z);
            yield return new Vector3(-widest, deck, z);
            yield return new Vector3(0.7f * widest, keel - belowKeel, z);
            yield return new Vector3(-0.7f * widest, keel - belowKeel, z);
        }

        yield return new Vector3(0, outline.DeckHeight(shape.Length / 2), shape.Length / 2);
        yield return new Vector3(0, -outline.KeelDepth(shape.Length / 2) / 2 - belowKeel, shape.Length / 2);
        if (shape.Blocks.Where(block => block.Length < 0.5f).MaxBy(block => block.Length * block.Width * block.Height) is not { } house)
            yield break;
        yield return new Vector3(house.X * shape.Beam, house.Base + house.Height, (house.Z + house.Length / 2) * shape.Length);
        yield return new Vector3(house.X * shape.Beam, house.Base + house.Height, (house.Z - house.Length / 2) * shape.Length);
    }
}
