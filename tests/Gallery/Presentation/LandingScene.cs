using Quill.Composition;
using Quill.Signals;
using Vantor.Drawing;
using Vantor.Entities;
using Zeph.Contexts;
using Zeph.Hud.Hiding;
using Zeph.Lifecycle;
using Zeph.Models.Land;
using Zeph.Rendering.Weather;
using Zeph.Signals;
using Zeph.Startup;

namespace Zeph.Gallery.Presentation;

/// <summary>
/// A real battle whose landing ship starts off a beach. <c>--map ID --zone N</c> choose the beach, <c>--ship NAME</c> the ship; with
/// <c>--by-hand</c> the ship and the camera are yours.
/// </summary>
[GalleryScene("landing", "a landing ship sends craft and helicopters to a beach; they arrive 20 to 30 seconds after the start")]
sealed class LandingScene : GalleryScene
{
    const float Offshore = 52;

    protected override void OnFirstFrame()
    {
        var line = App.Options.CommandLine;
        var map = Enum.GetValues<Scenes>().First(scene => scene.ToString().Contains(line.Value("--map") ?? "archipelago"));
        var zone = MapLayout.Load(map.ToString()).LandingZones[int.Parse(line.Value("--zone") ?? "0")];
        var weather = EnvironmentSettingsData.Find(line.Value("--weather"));
        var start = new StartOptions(FirstContext.TeamBattle, line.Value("--ship") ?? "farrowmar", weather)
        {
            Map = map,
            Autopilot = !line.Has("--by-hand"),
        };
        var app = App;
        ProjectAppInitializationPoint.InitializeApplication(start, task =>
        {
            if (task is CheckLoadGameSceneTask)
                app.Frame += PlaceShip;
        });

        // Runs between the snapshot that requests the ships and the system that creates them.
        void PlaceShip()
        {
            var world = CompositionRoot.Container.Require<World>();
            foreach (var entity in world.Each<SpawnIntention>())
            {
                if (world.Get<SpawnIntention>(entity) is not { IsLocalPlayer: true } request)
                    continue;
                request.SpawnPosition = zone.Site.Moved(new Vector2(0, Offshore)).Position;
                request.SpawnRotation = zone.Site.Rotation;
                app.Frame -= PlaceShip;
                if (start.Autopilot)
                    new SceneObject("Onlooker").Add(new Onlooker { Zone = zone });
            }
        }
    }

    /// <summary>Overrides the battle's camera.</summary>
    [ExecutionOrder(98)]
    sealed class Onlooker : Component
    {
        public required LandingZone Zone { get; init; }

        protected override void OnLateFrame()
        {
            // The markers belong to the battle's camera.
            if (CompositionRoot.Container.Resolve<GameHideUIService>() is { IsHidded: false })
                CompositionRoot.Container.Require<SignalBus>().FireSignal(new HideInterfaceSignal(IsHidden: true));

            var eye = Zone.Site.Moved(new Vector2(-13, 21)).Place.AtHeight(6.5f);
            Camera.Main?.Transform.SetPose(eye, Rotations.Look(Zone.Site.Moved(new Vector2(0, 2)).Place.AtHeight(2) - eye));
        }
    }
}
