/*
 * Checks how the dependency container, the resource loader and the scriptlet lifecycle find,
 * create, inject and place objects. The constructor starts an app on a temporary content folder,
 * resets the static composition root and registers one list of strings. That list has two uses:
 * scriptlets and a loader callback write to it so that a test can compare the order of events, and
 * other helper classes reveal by its presence whether they were injected. Tests register a
 * provider, change the scene or the content folder, and then resolve, in that order, because
 * several results depend on what existed at registration.
 */
using Quill.Composition;
using Quill.Hosting;
using VantorDI;

namespace Zeph.Tests.Hosting;

/// <summary>What the container, the loader and the entry take from scenes, templates and content.</summary>
public sealed class ProviderTests : IDisposable
{
    const string LampPath = "Prefabs/Tests/Lamp";

    readonly StrictLog _Log = new();
    readonly DataFolder _Content = DataFolder.Temporary();
    readonly App _App;
    readonly ResourceLoaderService _Loader = new();
    readonly List<string> _Said = [];

    public ProviderTests()
    {
        _App = new App(new AppOptions { Content = new ContentFiles(_Content.Path) });
        // The container is reached through a static property and outlives a single test, so the
        // reset must come before the list is registered for this one.
        CompositionRoot.Reset();
        Container.RegisterInstance(_Said);
    }

    static Container Container => CompositionRoot.Container;

    public void Dispose()
    {
        // The app ends before its content folder is deleted, and the log goes last so that it is
        // still there while the other two shut down.
        _App.Dispose();
        _Content.Dispose();
        _Log.Dispose();
    }

    [Fact]
    public void Searches_find_only_what_is_active_and_say_what_is_missing()
    {
        // The first resolve meets no object tagged "mast" and logs the first error. The second
        // meets "bare", which has the tag but no Lamp, and "dark", which is inactive, and logs the
        // other. The search by type comes back empty without logging.
        Container.RegisterVantorTag<Lamp>("mast").RegisterVantorType<Lamp>("any").RegisterSceneObject<Transform>("/lamp");
        Assert.Null(Container.Resolve<Lamp>());
        new SceneObject("bare") { Tag = "mast" }.Add<Scriptlet>();
        new SceneObject("dark") { Tag = "mast", Active = false }.Add<Lamp>();
        Assert.Equal((null, null), (Container.Resolve<Lamp>(), Container.Resolve<Lamp>("any")));

        // The same registrations now succeed, so an earlier failure is not remembered. "bare"
        // still carries the tag, yet it does not hide the lamp.
        var lamp = new SceneObject("lamp") { Tag = "mast" }.Add<Lamp>();
        Assert.Equal((lamp, lamp), (Container.Resolve<Lamp>(), Container.Resolve<Lamp>("any")));
        Assert.Same(lamp.Transform, Container.Resolve<Transform>());
        Assert.Collection(_Log.Errors,
            error => Assert.Contains("Can't find game object with tag \"mast\"", error),
            error => Assert.Contains($"Can't find component \"{typeof(Lamp).FullName}\" of game object with tag \"mast\"", error));
    }

    [Fact]
    public void A_resource_is_new_at_every_request_and_a_singleton_only_after_its_end()
    {
        Container.RegisterVantorResource<Lamp>(LampPath, "copy").RegisterVantorResource<Lamp>("Prefabs/Nothing", "missing");
        Container.RegisterVantorSingletonLazyOrNot<Lamp>(persistent: true, fullPath: LampPath);
        // Nothing has been required yet, so this one lamp was made by registering the singleton.
        // The "copy" registration has made none.
        var first = Assert.Single(_App.Stage.FindAll<Lamp>());
        Assert.Equal((first, _App.Stage.Persistent), (Container.Require<Lamp>(), first.Object.Scene));

        // Destroying the instance makes the next request build a running replacement, whereas
        // "copy" gives a different lamp on two successive requests. The one error in the log
        // belongs to the missing template, which also throws.
        first.Object.DestroyNow();
        Assert.True(Container.Require<Lamp>().IsRunning);
        Assert.NotSame(Container.Require<Lamp>("copy"), Container.Require<Lamp>("copy"));
        Assert.Contains("Prefabs/Nothing", Assert.Throws<ContainerException>(() => Container.Require<Lamp>("missing")).Message);
        Assert.Single(_Log.Errors);
    }

    [Fact]
    public void The_successor_of_a_singleton_is_injected_too_and_a_lazy_one_never()
    {
        Container.RegisterVantorSingleton<Beacon>("own").RegisterVantorSingletonLazyOrNot<Beacon>("lazy", lazyInit: true);
        Assert.Empty(_App.Stage.FindAll<Beacon>());

        // The first round looks at the original beacons and the second at those that replace them,
        // since both are destroyed at the end of a round.
        for (var i = 0; i < 2; i++)
        {
            var (own, lazy) = (Container.Require<Beacon>("own"), Container.Require<Beacon>("lazy"));
            Assert.Equal((true, false), (own.IsInjected, lazy.IsInjected));
            own.Object.DestroyNow();
            lazy.Object.DestroyNow();
        }
    }

    [Fact]
    public void A_data_asset_comes_from_its_file_or_empty()
    {
        Container.RegisterVantorConfigAsset<Tide>("early").RegisterVantorConfigAssetLazyOrNot<Tide>("lost", fullPath: "Nothing");
        // The file does not exist yet, so "early" gets an empty asset named after its type. The
        // registrations that follow the write find 3 metres.
        Assert.Equal(typeof(Tide).FullName, Container.Require<Tide>("early").AssetName);
        SafeFile.WriteText(Path.Combine(_Content.Path, "Singleton", "Tide.json"), """{ "kind": "Tide", "metres": 3 }""");
        Container.RegisterVantorConfigAsset<Tide>().RegisterVantorConfigAssetLazyOrNot<Tide>("shared", true, "Singleton/Tide");

        var (own, shared) = (Container.Require<Tide>(), Container.Require<Tide>("shared"));

        // The default registration yields an injected asset. "shared" yields the very instance
        // that the loader returns for that path, and that one stays without injection.
        Assert.Equal((3, true, 3, false), (own.Metres, own.IsInjected, shared.Metres, shared.IsInjected));
        Assert.Same(shared, _Loader.LoadResource("Singleton/Tide", typeof(Tide)));
        Assert.Equal(0, Container.Require<Tide>("lost").Metres);
        Assert.StartsWith("Cant load config from this path.", Assert.Single(_Log.Warnings));
    }

    [Fact]
    public void The_loader_places_instances_now_or_later()
    {
        var deck = new SceneObject("deck") { Transform = { Position = new Vector3(10, 0, 0) } }.Transform;
        Lamp? late = null;
        _Loader.LoadResourceOnSceneAsync<Lamp>(LampPath, lamp => late = lamp, new Vector3(0, 0, 5), Quaternion.Identity, deck);

        // The template stands at (0, 1, 0). Under a deck at (10, 0, 0) it keeps this as its local
        // position and lands at (10, 1, 0); with worldPositionStays it remains at (0, 1, 0) in the
        // world.
        Assert.Equal(new Vector3(10, 1, 0), _Loader.LoadResourceOnScene<Lamp>(LampPath, deck)!.Transform.Position);
        Assert.Equal(Vector3.UnitY, _Loader.LoadResourceOnScene<Lamp>(LampPath, deck, worldPositionStays: true)!.Transform.Position);
        Assert.True(_Loader.LoadResourceOnScene<SceneObject>(LampPath)!.ActiveInHierarchy);
        Assert.Null(_Loader.LoadResourceOnScene<Lamp>("Prefabs/Nothing"));
        Assert.Null(late);
        _App.Step();
        // The position given to the asynchronous call is a world position: the lamp is a child of
        // the deck and still stands at (0, 0, 5), not at (10, 0, 5).
        Assert.Equal((deck, new Vector3(0, 0, 5)), (late!.Transform.Parent, late.Transform.Position));
        Assert.Equal(["prefab to spawn is null Prefabs/Nothing"], _Log.Errors);
    }

    [Fact]
    public void Nothing_is_placed_under_a_parent_that_went_while_the_template_loaded()
    {
        var deck = new SceneObject("deck");
        _Loader.LoadResourceOnSceneAsync<Lamp>(LampPath, lamp => _Said.Add(lamp is null ? "nothing" : "lamp"), deck.Transform);
        // The parent goes between the request and the step that completes it. The callback still
        // runs, once and with null, so a caller waiting for it is not left hanging.
        deck.DestroyNow();
        _App.Step();

        Assert.Equal(["nothing"], _Said);
    }

    [Fact]
    public void Scriptlets_start_once_by_priority_or_by_themselves_when_the_root_exists()
    {
        var root = new SceneObject("late").Add(new Scriptlet { Priority = 2 }).Object;
        new SceneObject("early", root).Add(new Scriptlet { Priority = 1 });
        _App.Step();
        Assert.Empty(_Said);

        // Priority 1 starts before priority 2 although it sits on the child. The second call adds
        // nothing, and as the root is destroyed before the next step, neither of the two reports
        // an update.
        InitableScriptlet.Initialize(root, recursive: true);
        InitableScriptlet.Initialize(root, recursive: true);
        root.DestroyNow();
        _ = new CompositionRoot();
        new SceneObject("alone").Add<Scriptlet>();
        _App.Step();

        Assert.Equal(["start early", "start late", "start alone", "update alone"], _Said);
    }

    [Template(LampPath)]
    static SceneObject BuildLamp() => new SceneObject("lamp") { Transform = { LocalPosition = Vector3.UnitY } }.Add<Lamp>().Object;

    [ContentKind]
    public sealed class Tide : DataAsset
    {
        /// <summary>
        /// Stays null unless the container injects the asset, which is what IsInjected reports.
        /// </summary>
        [Dependency] readonly List<string>? _Said = null;

        public int Metres { get; init; }
        public bool IsInjected => _Said is not null;
    }

    sealed class Lamp : Component;

    sealed class Beacon : Component
    {
        [Dependency] readonly List<string>? _Said = null;

        public bool IsInjected => _Said is not null;
    }

    sealed class Scriptlet : InitableScriptlet
    {
        [Dependency] readonly List<string> _Said = null!;

        public override void SafeUpdate() => _Said.Add("update " + Object.Name);
        protected override void SafeStart() => _Said.Add("start " + Object.Name);
    }
}
