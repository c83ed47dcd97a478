using Quill.Protocol;
using Quill.UI.Markers;
using Zeph.Hud.Widgets;
using Zeph.Items.Records;
using Zeph.Markers.Landing;
using Zeph.Markers.Projectiles;
using Zeph.Markers.Radar;
using Zeph.Markers.Status;
using Zeph.Models.Shapes;
using Zeph.UI;

namespace Zeph.Markers;

/// <summary>The template of every widget, and which markers the view of each kind of entity carries.</summary>
static class MarkerTemplates
{
    public const string LandingIcon = "landing_craft", ZoneIcon = "anchor";

    /// <summary>Sizes on the radar.</summary>
    const float ShipSize = 20, UnitSize = 14, HelicopterSize = 18, ProjectileSize = 10, NukeSize = 14;

    [TemplateFamily(MarkerService.Folder + "/")]
    static IEnumerable<Template> Widgets() =>
    [
        Widget<ShipStatusMarkerWidget>(), Widget<PawnStatusMarkerWidget>(), Widget<FocusMarkerWidget>(), Widget<DamageMarkerWidget>(),
        Widget<ProjectileStatusMarkerWidget>(), Widget<TorpedoStatusMarkerWidget>(), Widget<NavalMineStatusMarkerWidget>(),
        Widget<MiniMapMarkerWidget>(), Widget<LandingPointMarkerWidget>(), Widget<LandingZoneMarkerWidget>(),
    ];

    /// <param name="height">Metres from the waterline to the highest roof.</param>
    public static void AddMarkers(this SceneObject view, ShipItem ship, float height)
    {
        string name = HudKit.NameOfItem(ship.Id);
        var body = BodyOf(new Vector3(ship.Model.Beam, height, ship.Model.Length));
        view.Add(new ShipStatusMarkerProvider { Icon = ship.ClassIcon(), ShipName = name, Body = body });
        view.Add(new MinimapPawnMarkerProvider(MarkerLayers.MinimapShipStatus) { Size = ShipSize });
        AddTargetMarkers(view, body, ShipSize, isShip: true);
    }

    public static void AddMarkers(this SceneObject view, UnitItem unit)
    {
        string icon = IconOf(unit.Stats.PawnSubtype);
        float length = unit.Body!.Model.Length;
        var body = BodyOf(new Vector3(length / 2, length / 4, length));
        AddTargetMarkers(view, body, UnitSize, isShip: false);

        // Landing vehicles have their plate and their place on the radar as a group.
        if (unit.Stats.PawnType == PawnType.Landing)
            return;
        view.Add(new PawnStatusMarkerProvider { Icon = icon, Body = body });
        view.Add(new MinimapPawnMarkerProvider(MarkerLayers.MinimapPawnStatus)
        {
            Size = unit.Stats.PawnType == PawnType.Helicopter ? HelicopterSize : UnitSize,
            Icon = unit.Stats.PawnType switch { PawnType.Helicopter => icon, PawnType.Airplane => "plane", _ => null },
            StaysUpright = unit.Stats.PawnType == PawnType.Helicopter,
        });
    }

    /// <summary>Shells, bombs and flames have none.</summary>
    public static void AddMarkers(this SceneObject view, ProjectileRecord shot)
    {
        bool isNuke = shot.Model == ProjectileForm.HeavyMissile;
        MarkerProvider? marker = shot.Type switch
        {
            ProjectileKind.Rocket when isNuke => new NukeStatusMarkerProvider(),
            ProjectileKind.Rocket => new ProjectileStatusMarkerProvider(),
            ProjectileKind.Torpedo => new TorpedoStatusMarkerProvider(),
            ProjectileKind.UnguidedTorpedo => new UnguidedTorpedoStatusMarkerProvider(),
            ProjectileKind.NavalMine => new NavalMineStatusMarkerProvider(),
            _ => null,
        };
        if (marker is null)
            return;

        view.Add(marker);
        float size = isNuke ? NukeSize : ProjectileSize;
        if (shot.Type != ProjectileKind.NavalMine)
            view.Add(new MinimapProjectileMarkerProvider { Size = size, IsNuke = isNuke });
    }

    /// <summary>The bounds of a body that stands on its own origin.</summary>
    static Bounds BodyOf(Vector3 size) => Bounds.Around(Vectors.Up * size.Y / 2, size);

    static void AddTargetMarkers(SceneObject view, Bounds body, float sizeOnRadar, bool isShip)
    {
        view.Add(new FocusMarkerProvider { Body = body });
        view.Add(new DamageMarkerProvider { Body = body, IsShip = isShip });
        view.Add(new MinimapGhostMarkerProvider { Size = sizeOnRadar });
    }

    static string IconOf(PawnSubtype kind) => kind switch
    {
        PawnSubtype.Helicopter => "helicopter",
        PawnSubtype.TransportHelicopter => "air_lift",
        PawnSubtype.Fighter => "plane",
        PawnSubtype.Bomber => "bomber",
        PawnSubtype.StealthFighter or PawnSubtype.StealthBomber => "stealth_plane",
        PawnSubtype.PlaneDrone => "drone",
        PawnSubtype.SupportSatellite => "repair",
        PawnSubtype.ScoutSatellite => "radar",
        PawnSubtype.FlamethrowerSatellite => "flamethrower",
        PawnSubtype.SatelliteMinelayer => "mine_layer",
        PawnSubtype.Satellite => "ship",
        _ => LandingIcon,
    };

    static Template Widget<T>() where T : MarkerWidget, new() => new($"{MarkerService.Folder}/{typeof(T).Name}", () =>
    {
        var root = Ui.Root(typeof(T).Name).Object;
        root.Active = false;
        root.Add<T>();
        return root;
    });
}
