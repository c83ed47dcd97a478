using TamberLib.Fleet.Equipment;
using Zeph.Items.Records;
using Zeph.Models.Shapes;

namespace Zeph.Prefabs;

/// <summary>The template of every ship, from its item file.</summary>
static class ShipPrefabs
{
    const float GlideHeight = 1;
    const float CameraElevation = 12;
    const float SectorCrosshairDegreesASecond = 90;
    const float LandingHalfAngle = 70, LandingMaxDistance = 80, LandingAssistForce = 0.3f;

    [TemplateFamily(PrefabPaths.Ships)]
    static IEnumerable<Template> All() =>
        ItemCatalogue.Shipped.All<ShipItem>().Select(ship => PrefabParts.Prefab(PrefabPaths.Ships + ship.Id, root => Fill(root, ship)));

    static void Fill(SceneObject root, ShipItem ship)
    {
        root.AddPawn(ship.Survival);
        root.AddHull(ship.Model, ship.Handling, ship.Survival, ship.GlideSpeedRange is null ? 0 : GlideHeight);
        root.Add(new ShipAuthoring { DefaultBuoyancy = ship.GlideSpeedRange is null, Positions = EscortPlaces(root, ship.Model) });
        var sockets = root.Add(new SpawnSocketItemDataAuthoring());
        AddSockets(sockets, ship, AddRunways(sockets, ship));
        if (ship.Diving is { } diving)
        {
            root.Add(new ShipDiveDataAuthoring { DiveMassCoeff = diving.DiveMassCoeff, DiveTimeout = diving.DiveTimeout });
            root.Add(new OxygenDataAuthoring { OxygenMax = diving.OxygenMax, Rate = diving.Rate, Recovery = diving.Recovery });
        }

        if (ship.GlideSpeedRange is { } speeds)
        {
            root.Add(new WignShipAuthoring { MaxAngularSpeed = Vector3.One });
            root.Add(new GlideBuoyancyAuthoring { SpeedRange = speeds, SamplerHeight = GlideHeight });
        }

        if (ship.Sectors.Count > 0)
        {
            root.Add(new SectorDataAuthoring
            {
                Sectors = [.. ship.Sectors.Select(sector => new SectorData { StartAngle = sector.X, FinishAngle = sector.Y })],
                CrosshairRotationSpeed = SectorCrosshairDegreesASecond,
            });
        }
    }

    /// <summary>Adds a place for an escort on each quarter, clear of the wake.</summary>
    static List<SceneObject> EscortPlaces(SceneObject root, ShipShape shape)
    {
        var place = new Vector3(shape.Beam / 2 + 7, 0, -shape.Length / 4);
        return [root.Marker("EscortPlace", place), root.Marker("EscortPlace", place.WithX(-place.X))];
    }

    static void AddSockets(SpawnSocketItemDataAuthoring sockets, ShipItem ship, List<RunwayDataAuthoring> runways)
    {
        var seats = new ShipLayout(ship.Model).Seats;
        var all = ship.AllSockets().ToList();
        int squadrons = 0;
        foreach (var (id, (slot, socket)) in all.Index())
        {
            var point = sockets.Object.Marker("Socket", seats[id], socket.Yaw);
            sockets.Sockets.Add(point);
            float cameraAngle = Maths.DeltaAngle(socket.Yaw, CameraHeading(socket.X, socket.Z));
            point.Add(new SocketCameraDataAuthoring { CameraAngleX = cameraAngle, CameraAngleY = CameraElevation });
            point.Add(new SocketViewCountAuthoring { MaxViewCount = socket.Parked });
            if (socket.RotationRange > 0)
                point.Add(new SocketRotationRangeAuthoring { RotationRange = socket.RotationRange });
            if (socket.Sector is { } sector)
            {
                point.Add(new SectorRestrictionDataAuthoring
                {
                    ActiveSectorId = sector,
                    IndexInSector = all.Take(id).Count(other => other.Socket.Sector == sector),
                    WeaponInSector = all.Count(other => other.Socket.Sector == sector),
                });
            }

            if (slot.SlotType is EquipmentSlotType.Fighter or EquipmentSlotType.Bomber && runways.Count > 0)
            {
                point.Add(new PreferredRunwayAuthoring { Runway = runways[squadrons % runways.Count] });
                squadrons++;
            }

            if (slot.LandingType == LandingType.Straight)
                AddRamp(point, socket.Yaw, ship.Model);
        }
    }

    /// <summary>The port's camera looks at a mount from the mount's own side and end of the ship, so that no deckhouse hides it.</summary>
    static float CameraHeading(float across, float along)
    {
        const float FromBow = 120, FromQuarter = 66;
        return (across > 0 ? -1 : 1) * (along > 0 ? FromBow : FromQuarter);
    }

    /// <summary>Adds the runways side by side along the flight deck, from amidships to the bow.</summary>
    static List<RunwayDataAuthoring> AddRunways(SpawnSocketItemDataAuthoring sockets, ShipItem ship)
    {
        var root = sockets.Object;
        var shape = ship.Model;
        if (ship.Runways > 0)
            root.Add(new ShipRunwayAuthoring { SocketsAuthoring = sockets });
        return [.. Enumerable.Range(0, ship.Runways).Select(index =>
        {
            float x = (index - (ship.Runways - 1) / 2f) * 0.35f * shape.Beam;
            var runway = root.Marker("Runway", new Vector3(x, shape.Freeboard + 0.45f, 0));
            return runway.Add(new RunwayDataAuthoring
            {
                Start = runway.Marker("Start", Vector3.Zero),
                Finish = runway.Marker("Finish", new Vector3(0, 0.3f, shape.Length / 2)),
            });
        })];
    }

    /// <summary>The path from a landing socket down to the water, in the direction that the socket faces.</summary>
    static void AddRamp(SceneObject socket, float yaw, ShipShape shape)
    {
        float height = socket.Transform.LocalPosition.Y;
        socket.Root.Add(new StraightLandingAuthoring
        {
            LandingProcessSteps =
            [
                new(socket.Marker("RampTop", Vector3.Zero), 0),
                new(socket.Marker("RampFoot", new Vector3(0, -height, 2)), 0.5f),
                new(socket.Marker("Afloat", new Vector3(0, -height, 4)), 1),
            ],
            StartAngle = Maths.DeltaAngle(0, yaw - LandingHalfAngle),
            FinishAngle = Maths.DeltaAngle(0, yaw + LandingHalfAngle),
            MinDistance = shape.Length / 2,
            MaxDistance = LandingMaxDistance,
            AssistForce = LandingAssistForce,
        });
    }
}
