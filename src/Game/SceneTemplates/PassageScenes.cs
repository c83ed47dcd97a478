/*
 * Builds the loading scene and the matchmaking scene. The first is left wholly to
 * LoadingScreenView. The second sets a ship moving on an open sea, hangs two cameras on an object
 * that follows her, and lays the matchmaking screen over the view. Whether a ship is being
 * test-driven decides which ship appears, whether she carries equipment and whether the screen
 * seeks players.
 */
using Vantor.Drawing.Outdoors;
using Vantor.Drawing.Rigs;
using Zeph.Items.Records;
using Zeph.Models;

namespace Zeph.SceneTemplates;

/// <summary>The scenes shown between two places.</summary>
static class PassageScenes
{
    [Template("Scenes/Loading")]
    static SceneObject Loading() => LoadingScreenView.Build();

    /// <summary>
    /// The player's ship steams into the dusk. The scene begins at the near camera, so that the view is already moving when the white
    /// fades.
    /// </summary>
    [Template("Scenes/Matchmaking")]
    static SceneObject Matchmaking()
    {
        var root = Outdoors.OpenSea("Matchmaking", Mood.Load("dusk"));
        root.Find<MainCamera>(Scope.Descendants)!.Brain.BlendSeconds = 2.4f;

        var services = ContainerHolder.Container;
        string tested = services.Require<TestDriveService>().TestingShipModel;
        // If the tested model is not found or is no ship, the cast gives null and the player's
        // current ship is shown.
        var item = ItemCatalogue.Shipped.Find(tested) as ShipItem
            ?? ShipRoster.OrFirst(services.Require<ShipService>().CurrentShipTemplateId);
        var escort = new SceneObject("Cameras", root);
        // Fitted equipment is looked up only without a test drive; a tested ship gets an empty
        // set, and so no camouflage from it either.
        var fitted = tested.Length == 0 ? services.Require<ShipSlotsEquipmentService>().FittedTo(item.Id) : [];
        var ship = ItemModels.FittedShip(item, root, fitted);
        ItemModels.Paint(ship, ItemModels.CamouflageAmong(fitted.Values));
        // The cameras hang on the escort and not on the ship; the hull receives it as its
        // follower.
        ship.Object.Add(new RidingHull
        {
            Length = item.Model.Length,
            Beam = item.Model.Beam,
            Place = new MapPlace(Vector2.Zero, Heading: 52),
            Speed = item.Handling.MaxVelocity,
            Follower = escort.Transform,
        });

        // The higher priority belongs to the near camera, from which the view opens.
        var near = Camera("NearCamera", new Vector3(-0.55f, 0.2f, -1.05f), priority: 2);
        var far = Camera("DefaultCamera", new Vector3(-0.75f, 0.24f, -1.75f), priority: 1);
        root.Add(new MMCameraManager { NearCamera = near, DefaultCamera = far });
        new MatchmakingScreen(root, seeksPlayers: tested.Length == 0);
        return root;

        RigCamera Camera(string name, Vector3 shipLengths, int priority)
        {
            var camera = Outdoors.VirtualCamera(name, escort, fieldOfView: 42);
            // Offsets are in ship lengths, so the framing suits hulls of different size: at 100 m
            // the near camera stands at (-55, 20, -105).
            var position = shipLengths * item.Model.Length;
            // The negated position points from the camera back to the origin; 4 degrees less turns
            // the view slightly aside from it.
            camera.Transform.SetPose(position, Rotations.Euler(2, (-position).Heading() - 4, 0));
            camera.Priority = priority;
            return camera;
        }
    }
}
