/*
 * Builds the three contexts that the framework bench can enter: a port, an open sea, and one whose
 * loading is made to fail. A factory method pairs a name with an ordered list of tasks, and the
 * loading picture wraps that list so that progress shows while it runs. The scene tasks name
 * templates whose methods share one builder, which sets a ship on the sea with a circling camera.
 */
using Quill.Composition;
using Quill.Tasks;
using TamberLib.Toolbox.Components;
using Vantor.Drawing;
using Vantor.Drawing.Outdoors;
using Zeph.Gallery.Drawing;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Tests.Hosting;

namespace Zeph.Gallery.Framework;

/// <summary>A context of the framework bench, for one visit only.</summary>
sealed class BenchContext(string name, LoadingPicture picture, params Task[] loading) : CompositionRootContext
{
    enum BenchScenes { BenchPort, BenchSea }

    public string Name => name;

    protected override TaskQueue LoadTasks => picture.Showing($"Entering {name}", loading);

    /// <summary>
    /// The signal goes out while the context is being left; LogbookService hears it because it
    /// lives in the global container.
    /// </summary>
    protected override TaskQueue UnloadTasks => picture.Showing($"Leaving {name}", new SendSignalTask<CastOffSignal>());

    public static BenchContext Port(LoadingPicture picture) => new("the port", picture,
        new LoadTestSceneTask(BenchScenes.BenchPort),
        new RegisterAndLoadService<WatchService>(),
        new RegisterAndLoadService<HarbourService>(),
        new RegisterAndLoadService<DockyardService>());

    public static BenchContext OpenSea(LoadingPicture picture) => new("the open sea", picture,
        new LoadTestSceneTask(BenchScenes.BenchSea),
        new RegisterAndLoadService<WatchService>(),
        new RegisterAndLoadService<LookoutService>(),
        new RegisterAndLoadService<GunneryService>(),
        new RegisterAndLoadService<RepairService>());

    /// <summary>
    /// ChartService throws when it starts, so loading fails at the third task, after two services
    /// have loaded. The scene task stands behind it.
    /// </summary>
    public static BenchContext Broken(LoadingPicture picture) => new("the minefield", picture,
        new RegisterAndLoadService<WatchService>(),
        new RegisterAndLoadService<LookoutService>(),
        new RegisterAndLoadService<ChartService>(),
        new LoadTestSceneTask(BenchScenes.BenchSea));

    protected override void PrepareTaskBeforeRun(Task task) => TaskPreparation.PrepareTask(task);

    [Template("Scenes/BenchPort")]
    static SceneObject PortScene() => Scene("dusk", "pawn_ship_frigate_merrowane", speed: 0);

    [Template("Scenes/BenchSea")]
    static SceneObject SeaScene() => Scene("clear", "pawn_ship_destroyer_kessivar", speed: 4);

    /// <summary>A ship, and a camera that follows it and slowly circles it.</summary>
    static SceneObject Scene(string mood, string shipId, float speed)
    {
        var root = new SceneObject(mood).Add(new Seascape { Mood = Mood.Load(mood) }).Object;
        var item = ItemCatalogue.Shipped.Get<ShipItem>(shipId);
        var ship = ItemModels.FittedShip(item, root);
        // Speed serves as the turn rate too, so the port's 0 keeps the ship still on its heading.
        ship.Object.Add(new Sailing { Length = item.Model.Length, Beam = item.Model.Beam, Speed = speed, Turn = speed, Heading = 250 });

        var boom = new SceneObject("Boom", root);
        boom.Add(new LinkTransform { Target = ship.Transform });
        boom.Add(new SimpleRotateTransform { Speed = Vectors.Up * 2 });
        var camera = new SceneObject("Camera", boom).Add(new Camera { FieldOfView = 36 });
        // The offset scales with the ship, so ships of different sizes fill the picture alike: a
        // length of 100 puts the camera 30 up and 175 back.
        camera.Transform.SetPose(new Vector3(0, 0.3f, -1.75f) * item.Model.Length, Rotations.Euler(6, 0, 0));
        boom.Transform.Euler = new Vector3(0, 100, 0);
        return root;
    }
}
