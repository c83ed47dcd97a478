/*
 * Checks the tasks that create, await and end worlds, and the look-ups that find entities in them.
 * Run injects a task from the test's own container, collects its completion in _Completed and
 * starts it. A waiting task then needs steps of the app to go on. Tasks hand worlds over through
 * the container and World.Current, and _DisposeSignals counts how often the end of a world was
 * announced.
 */
using Quill.Signals;
using Quill.Tasks;
using Vantor.Entities;
using VantorDI;
using Zeph.Core.Lookup;
using Zeph.Core.Systems;
using Zeph.Core.Worlds;
using Zeph.Match;
using Zeph.Net;
using Zeph.Signals;

namespace Zeph.Tests.Core;

public sealed class WorldTasksTests : IDisposable
{
    readonly App _App = new();
    readonly Container _Container = new();
    readonly List<Task> _Completed = [];
    int _DisposeSignals;

    public WorldTasksTests()
    {
        var bus = new SignalBus();
        bus.Subscribe<WorldDisposeSignal>(_ => _DisposeSignals++, this);
        // The container is registered in itself because tasks add worlds to it and remove them
        // from it.
        _Container.RegisterInstance(_Container).RegisterInstance(bus);
    }

    public void Dispose() => _App.Dispose();

    [Fact]
    public void A_new_world_replaces_the_old_one_and_runs_only_after_its_injection()
    {
        Run(new GameWorldInitializationTask());
        var battle = World.Current!;
        _App.Step(2);
        // The world has been created, but its WorldLifetimeSystem is not injected yet, so its
        // clock must stand still.
        Assert.Equal(0, battle.ElapsedTime);

        // Drops the first world's registration, so that Require below can only find the one
        // registered by the second task.
        _Container.Unregister<World>();
        Run(new StartShipWorldInitializationTask());
        var world = _Container.Require<World>();
        Assert.Equal((true, "StartShipWorld"), (battle.IsDisposed, World.Current!.Name));
        Assert.DoesNotContain(world.Systems.All, system => system is ServerTimeSystem or GameStateSystem);

        // The other systems of the game would ask for services that only a whole context has.
        foreach (var system in world.Systems.All)
            system.Enabled = system is MenuServerTimeSystem;
        _Container.Inject(world.Systems.Get<WorldLifetimeSystem>());
        _App.Step(2);
        Assert.Equal(33, world.Singleton<ServerTime>().RoomTimestamp);

        Run(new DefaultWorldDisposeTask());
        // The second run finds no world. It must pass quietly and send no further signal, which
        // keeps the count at 1.
        Run(new DefaultWorldDisposeTask());
        Assert.Equal((true, null, null, 1), (world.IsDisposed, World.Current, _Container.Resolve<World>(), _DisposeSignals));
    }

    [Fact]
    public void A_wait_complains_once_and_completes_once_when_the_entity_appears()
    {
        using var log = new StrictLog();
        using var world = new World();
        _Container.RegisterInstance(world);
        Run(new WaitForCameraTargetTask());
        // Long enough for a warning that repeats to show up more than once.
        _App.RunFor(25);
        Assert.Empty(_Completed);
        Assert.Contains("CameraTargetTag", Assert.Single(log.Warnings));

        world.Create(new CameraTargetTag());
        _App.Step(3);
        Assert.Single(_Completed);
    }

    [Fact]
    public void Quitting_ends_a_world_that_nobody_disposed()
    {
        var world = new World();
        _Container.RegisterInstance(world);
        Run(new ControlWorldDestroyTask());
        // Disposes the app here and once more in Dispose, so the app has to bear both calls. The
        // world ends without a WorldDisposeSignal.
        _App.Dispose();
        Assert.Equal((true, 0), (world.IsDisposed, _DisposeSignals));
    }

    [Fact]
    public void Look_ups_differ_in_which_of_several_matches_they_give()
    {
        using var world = new World();
        Entity[] ships = [.. new uint[] { 1, 2, 3, 4 }.Select(id => world.Create(new GameEntityId { Id = id }))];
        world.Add<DeadTag>(ships[1]);

        Assert.True(world.TryGetEntity<GameEntityId>(out var last, id => id.Id > 1));
        Assert.True(world.TryGetEntityData<GameEntityId>(out var first, id => id.Id > 1));
        var living =
            world.GetEntitiesDataRequest<GameEntityId>().WithNone(typeof(DeadTag)).WithCheck(_ => false).WithCheck(id => id.Id > 1);
        // Ids 2, 3 and 4 match. TryGetEntity gives the last, 4, and TryGetEntityData the first, 2,
        // although it is dead. The request leaves out the dead and gives 3, which also shows that
        // a second WithCheck replaces the first, since that one rejects everything.
        Assert.Equal((ships[3], 2u, ships[2]), (last, first.Id, living.GetEntity()));
        // No entity has the MainPawnTag, so the check must not even be called.
        Assert.False(world.TryGetEntity<GameEntityId, MainPawnTag>(out _, _ => throw new InvalidOperationException()));
    }

    void Run(Task task)
    {
        _Container.Inject(task);
        // Set before Run, so that a task which completes at once is counted too.
        task.OnComplete = _Completed.Add;
        task.Run();
    }
}
