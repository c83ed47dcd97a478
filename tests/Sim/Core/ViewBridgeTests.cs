/*
 * Checks how entities that carry a View get a scene object, keep it up to date and give it back.
 * The constructor registers the services, adds one config for destroyed views, one for pooled
 * views and one for pooled projectiles, loads just the three systems involved and then starts the
 * world. A test changes components, steps the app and looks at the object that the view service
 * holds for the entity. Witness parts inside the templates write each callback into the shared
 * _Calls list, which shows their order.
 */
using Quill.EcsView;
using Quill.Toolbox;
using Vantor.Entities;
using VantorDI;
using Zeph.Core.Systems;
using Zeph.EcsView;

namespace Zeph.Tests.Core;

public sealed class ViewBridgeTests : IDisposable
{
    readonly App _App = new();
    readonly World _World = new();
    readonly ECSViewService _Views = new();
    readonly List<string> _Calls = [];

    public ViewBridgeTests()
    {
        // The container is global state. Dispose puts an empty one in its place, so that the next
        // test does not resolve this world or its services.
        var container = ContainerHolder.Container = new Container();
        container.RegisterInstance(container).RegisterInstance(_World).RegisterInstance(_Views)
            .RegisterSingleton<TransformViewService>().RegisterSingleton<SceneObjectHierarchyService>().Inject(_Views);
        _Views.Use(new PrefabEntityViewConfig(Template("plain", () => new TransformView())));
        _Views.Use(new PrefabPoolEntityViewConfig(Template("pooled", () => new TransformView())));
        _Views.Use(new ProjectilePoolEntityViewConfig(Template("shell", () => new ProjectileTransformView { _PositionDamping = 10 })));
        _World.Systems.Load(FrameTable.Game, 'B', [typeof(ViewStateSystem), typeof(RealViewCreateSystem), typeof(TransformViewSystem)]);
        // Has to follow Load, which creates the system, and precede Run, so that the system has
        // its services before its first update.
        container.Inject(_World.Systems.Get<ViewStateSystem>());
        _World.Run();
    }

    public void Dispose()
    {
        _App.Dispose();
        ContainerHolder.Container = new Container();
    }

    [Fact]
    public void A_view_is_made_moved_and_destroyed_with_its_entity()
    {
        var ship = Show("plain");
        _App.Step();
        var view = _Views.GetEntityView(ship)!;
        Assert.Equal("SceneHierarchyRoot/ECS/Views/plain/plain", view.Object.Path);
        // The search by type finds the mover on the root, but not the interface, although the
        // Witness on the inactive child implements it.
        Assert.Equal((true, false), (view.TryGetEntityView<TransformView>(out _), view.TryGetEntityView<IEntityView>(out _)));

        _World.Get<TransformData>(ship).Position.X = 5;
        _App.Step();
        Assert.Equal(5, view.Transform.Position.X);

        _World.Destroy(ship);
        _App.Step();
        // The first step both initializes and updates, the second updates, and the step after
        // Destroy only cleans up, without a last update.
        Assert.Equal(["initialize", "update", "update", "clean up"], _Calls);
        Assert.False(view.IsAlive() || _World.Exists(ship) || _Views.GetEntityView(ship) is not null);
    }

    [Fact]
    public void A_pooled_object_passes_to_another_entity_in_the_same_run_without_its_mirror()
    {
        var first = Show("pooled");
        _World.Add(first, new ScaleViewData { InvertAxis = new Bool3(true, false, false) });
        _App.Step();
        var view = _Views.GetEntityView(first)!;
        Assert.Equal(-1, view.Transform.LocalScale.X);

        var second = Show("pooled");
        _World.Add<ScaleViewData>(second);
        // The first entity stays alive and loses only its View. That frees its object early enough
        // for the second entity to take it in the same step.
        _World.Remove<View>(first);
        _App.Step();
        Assert.Same(view, _Views.GetEntityView(second));
        // The first entity left the object mirrored with X at -1, so a scale of one proves that
        // nothing of the previous user remains.
        Assert.Equal((true, Vector3.One), (view.Object.Active, view.Transform.LocalScale));

        // Disposing the world also has to return views still in use: the pooled object is cleaned
        // up and switched off.
        _World.Dispose();
        Assert.Equal((false, "clean up"), (view.Object.Active, _Calls[^1]));
    }

    [Fact]
    public void A_shell_is_shown_once_it_is_real_and_flies_on_to_its_end_before_it_is_used_again()
    {
        var shell = Show("shell");
        _World.Add(shell, new ManualView { ViewId = ViewIds.Of("shell") });
        _World.Add<View>(shell);
        _World.Add<ProjectileSpawnTransformData>(shell);
        _App.Step(2);
        // The shell has a View and a ManualView but no RealTag yet, and until that is added no
        // object may appear.
        Assert.Null(_Views.GetEntityView(shell));

        _World.Add<RealTag>(shell);
        _App.Step(2);
        var view = _Views.GetEntityView(shell)!;
        // The end position must be added while the entity still exists. After Destroy the object
        // flies on alone, so it is still active when the entity is gone.
        _World.Add(shell, new ProjectileDestroyTransformData { Position = new Vector3(0, 0, 50) });
        _World.Destroy(shell);
        _App.Step(3);
        Assert.Equal((true, false), (view.Object.Active, _World.Exists(shell)));
        // Going inactive is the sign that the shell has arrived and is back in the pool, which
        // must happen within 2 seconds and near Z = 50.
        Assert.True(_App.RunUntil(() => !view.Object.Active, 2));
        Assert.Equal(50, view.Transform.Position.Z, 0.25f);
    }

    [Fact]
    public void An_unknown_id_a_failing_part_and_a_lost_scene_cost_no_other_view()
    {
        using var log = new StrictLog();
        var unknown = Show("unheard of");
        var broken = Show("plain");
        var sound = Show("pooled");
        _World.Add<DebugTag>(broken);
        _App.Step(3);
        // Three steps give two errors, one for the unknown id and one for the part that throws, so
        // neither is repeated with each step.
        Assert.Equal(2, log.Errors.Count);
        Assert.NotNull(_Views.GetEntityView(sound));

        // Takes the scene objects away from under the service. A view asked for afterwards must be
        // a living one, and the loss itself must add no error.
        _App.Stage.Unload(_App.Stage.Active);
        _World.Destroy(unknown);
        _World.Destroy(sound);
        var later = Show("pooled");
        _App.Step(2);
        Assert.Equal((2, true), (log.Errors.Count, _Views.GetEntityView(later).IsAlive()));
    }

    /// <summary>
    /// Creates only the data. The scene object appears in a later step, when the systems find the
    /// View.
    /// </summary>
    Entity Show(string name)
    {
        var entity = _World.Create(new View { ViewId = ViewIds.Of(name) });
        _World.Add<TransformData>(entity);
        _World.Add<TransformViewData>(entity);
        return entity;
    }

    /// <summary>
    /// The mover is passed as a function because each object made from the template needs a
    /// component of its own. The Witness sits on an inactive child, so its entries prove that
    /// callbacks reach inactive parts too.
    /// </summary>
    Template Template(string name, Func<Component> mover) => new(name, () =>
    {
        var root = new SceneObject(name);
        root.Add<EntityView>();
        root.Add(mover());
        new SceneObject("hidden part", root) { Active = false }.Add(new Witness(_Calls));
        return root;
    });

    sealed class Witness(List<string> calls) : Component, IEntityView
    {
        public void InitializeView(World world, Entity entity) => calls.Add("initialize");

        /// <summary>
        /// The argument is evaluated before Add is called, so an update that throws leaves no entry
        /// in the list.
        /// </summary>
        public void UpdateView(World world, Entity entity) =>
            calls.Add(world.Has<DebugTag>(entity) ? throw new InvalidOperationException("broken") : "update");

        public void CleanUpView(World world, Entity entity) => calls.Add("clean up");
    }
}
