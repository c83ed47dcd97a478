/*
 * Runs tasks, container services and scene loading on an App that the tests step by hand. The
 * constructor resets the shared CompositionRoot and queues the setup tasks that the tests rely on.
 * Start runs a queue and leaves its end in _Outcome: null while it runs, then "done" or the name
 * of the exception type. FramesFor builds on it, stepping the app until there is an outcome and
 * returning the number of frames. The small nested classes are the tasks, services and components
 * that the tests observe.
 */
using System.Collections;
using Quill.Composition;
using Quill.Contexts.Transitions;
using Quill.Hosting;
using Quill.Services;
using Quill.Signals;
using Quill.Tasks;
using Quill.Toolbox;
using TamberLib.Toolbox.Components;
using VantorDI;
using Zeph.Hosting;

namespace Zeph.Tests.Hosting;

/// <summary>Tasks, providers and scene settings on a running frame.</summary>
public sealed class BridgeTests : IDisposable
{
    readonly StrictLog _Log = new();
    readonly App _App = new();
    string? _Outcome;

    public BridgeTests()
    {
        // The root is static and would carry registrations over from the test before.
        CompositionRoot.Reset();
        Start(
            new CompositionRootSetupTask(),
            new RegisterScriptlet<VantorEventProvider>(persistent: true),
            new RegisterAndLoadService<IResourceLoaderService, ResourceLoaderService>(),
            new RegisterAndLoadService<ISceneManager, SceneManagementService>());
    }

    enum TestScenes { BridgeHarbour, Nowhere }

    static Container Container => CompositionRoot.Container;

    public void Dispose()
    {
        // The app closes first, so the log still hears what goes wrong meanwhile.
        _App.Dispose();
        _Log.Dispose();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    public void Skipping_frames_takes_exactly_that_many(int frames) => Assert.Equal(frames, FramesFor(new SkipFramesTask(frames)));

    [Fact]
    public void Delays_count_real_time_and_time_outs_game_time()
    {
        TimeSwitcher.SetTimescale(TimeSwitcher.TimeType.Game, 0.5f);
        TimeSwitcher.SetTimescale(TimeSwitcher.TimeType.Pause, 0);
        // A frame is 1/60 s, so one real second is 60 frames, even with game time at half speed
        // and the pause scale at 0.
        Assert.Equal(60, FramesFor(new DelayTask(1)));

        TimeSwitcher.SetTimescale(TimeSwitcher.TimeType.Pause, 1);
        var silent = new Call();
        // At half speed, a timeout of 1 s of game time needs 2 s, or 120 frames.
        Assert.Equal(120, FramesFor(silent));
        Assert.Equal((nameof(TimeoutTask.TimeoutException), true), (_Outcome, silent.GaveUp));
    }

    [Fact]
    public void Work_that_reports_in_time_never_times_out()
    {
        var call = new Call();
        Start(call);
        call.OnComplete(call);
        // Twice the timeout passes, so a timer still running would show.
        _App.RunFor(2);

        Assert.Equal(("done", false), (_Outcome, call.GaveUp));
    }

    [Fact]
    public void What_goes_wrong_frames_later_still_fails_the_queue()
    {
        (Task Task, string Outcome)[] cases =
        [
            (new Capsizing(), nameof(IOException)),
            (new LoadConfigAsset<DataAsset>(), nameof(FileNotFoundException)),
            (new LoadConfigFromConfigAsset<DataAsset, DataAsset>("Config/Nothing", asset => asset), nameof(FileNotFoundException)),
            (new LoadScriptlet<Beacon>("Prefabs/Nothing"), nameof(FileNotFoundException)),
            (new LoadTestSceneTask(TestScenes.Nowhere), nameof(ArgumentException)),
        ];

        foreach (var (task, outcome) in cases)
        {
            // Start clears _Outcome, so each case is judged by its own end.
            FramesFor(task);
            Assert.Equal(outcome, _Outcome);
            Assert.NotEmpty(_Log.Errors);
        }
    }

    [Fact]
    public void Closing_the_program_does_not_continue_the_task_list()
    {
        Start(new DelayTask(1));
        _App.Dispose();

        Assert.Null(_Outcome);
    }

    [Fact]
    public void A_scenes_settings_are_registered_before_its_components_inject_themselves()
    {
        FramesFor(new LoadTestSceneTask(TestScenes.BridgeHarbour));

        // Both beacons are settings, and the one registered last answers, even though its object
        // is inactive. The pilot sits on the root, which is built before them, so it finds a
        // beacon only if the settings are registered before components are created.
        Assert.Equal("later", _App.Stage.Find<Pilot>()!.BeaconWhenCreated?.Object.Name);
        Assert.Equal(TestScenes.BridgeHarbour, Container.Require<ISceneManager>().GetActiveSceneId<TestScenes>());
    }

    [Fact]
    public void A_settings_container_does_the_same_for_a_template()
    {
        var template = new Template("Harbour", () => Harbour().Add<RuntimeSceneSettingsContainer>().Object);

        Assert.Equal("later", template.Instantiate<Pilot>().BeaconWhenCreated?.Object.Name);
    }

    [Fact]
    public void Only_what_is_persistent_outlives_a_scene()
    {
        var events = Container.Require<VantorEventProvider>();
        var pilot = Container.RegisterVantorSingleton<Pilot>().Require<Pilot>();
        var hierarchy = new SceneObjectHierarchyService();
        var window = hierarchy.Create(() => new LeafContainer("window"), "UI/WindowsSystem", persistent: true);
        var splash = hierarchy.Create(() => new LeafContainer("splash"), "Effects");

        FramesFor(new LoadTestSceneTask(TestScenes.BridgeHarbour));

        Assert.Same(events, Container.Require<VantorEventProvider>());
        Assert.NotSame(pilot, Container.Require<Pilot>());
        Assert.Equal((false, true), (window.Destroyed, splash.Destroyed));
        // A toast created after the load gets the window's parent, so the branch UI/WindowsSystem
        // itself has survived.
        Assert.Same(window.Transform.Parent, hierarchy.Create(() => new LeafContainer("toast"), "UI/WindowsSystem", true).Transform.Parent);
        Assert.Equal("SceneHierarchyRoot/Effects/spray",
            hierarchy.Create(() => new LeafContainer("spray"), "Effects").Transform.Object.Path);
    }

    [Fact]
    public void A_service_that_is_unloaded_before_its_container_ends_hears_nothing_more()
    {
        var signals = new SignalBus();
        var listener = Container.RegisterInstance(signals).RegisterAndLoadNewService<Listener>();
        signals.FireSignal("before");
        // Listener never unsubscribes itself, so the unloading has to end the subscription it made
        // in Load.
        Container.UnregisterAndUnloadService<Listener>();
        signals.FireSignal("after");

        Assert.Equal(["before"], listener.Heard);
    }

    /// <summary>
    /// A leading slash starts at a root object, a bare name is found further down too, and * takes
    /// the first child. So /earlier fails, because earlier lies under harbour.
    /// </summary>
    [Theory]
    [InlineData("/harbour/*", "harbour/earlier")]
    [InlineData("harbour/later", "harbour/later")]
    [InlineData("earlier", "harbour/earlier")]
    [InlineData("/earlier", "Can't find game object \"/earlier\"")]
    [InlineData("harbour/earlier/*", "Can't find game object \"/harbour/earlier/*\"")]
    [InlineData("*/earlier", "Path can't start with symbol \"*\"!")]
    [InlineData("harbour/", "Invalid path: harbour/")]
    public void Paths_lead_to_objects_or_say_where_they_end(string path, string result)
    {
        Harbour();
        string? found = null;
        // found stays null if Find throws, so one comparison covers both the path and the message.
        var error = Record.Exception(() => found = new VantorMaskFinder().Find(path).Path);

        Assert.Equal(result, found ?? error?.Message);
    }

    [Fact]
    public void A_frame_subscriber_that_throws_starves_nobody()
    {
        var events = Container.Require<VantorEventProvider>();
        var (frames, steps) = (0, 0);
        events.OnUpdate += () => throw new IOException();
        events.OnUpdate += () => frames++;
        events.OnFixedUpdate += () => steps++;

        _App.Step(61);
        // Every second frame has a fixed step, so 61 frames give 61 / 2 = 30. The thrower is
        // subscribed first, yet the others miss no call.
        Assert.Equal((61, 30), (frames, steps));
        Assert.Single(_Log.Errors);
    }

    [Fact]
    public void Gizmos_are_drawn_only_for_the_overlay_and_a_lasting_line_outlives_its_frame()
    {
        var lines = _App.Graphics.DebugLines;
        Vector3[] path = [Vector3.Zero, Vector3.UnitX, Vector3.One];
        Container.Require<VantorEventProvider>().OnGizmos += () => path.DrawDebug(Color.White, duration: 1);
        _App.Step();
        Assert.Equal(0, lines.Count);

        _App.Interface.Overlay.IsOpen = true;
        _App.Step();
        _App.Interface.Overlay.IsOpen = false;
        _App.RunFor(0.9);
        // Three points make two lines. Drawn in one frame with a duration of 1 s, they are there
        // after 0.9 s and gone after 1.1 s.
        Assert.Equal(2, lines.Count);
        _App.RunFor(0.2);
        Assert.Equal(0, lines.Count);
    }

    [Template("Scenes/BridgeHarbour")]
    static SceneObject Harbour()
    {
        var root = new SceneObject("harbour").Add<Pilot>().Object;
        new SceneObject("earlier", root).Add<Beacon>();
        new SceneObject("later", root) { Active = false }.Add<Beacon>();
        return root;
    }

    void Start(params List<Task> tasks)
    {
        _Outcome = null;
        new TaskQueue(tasks).Run(_ => _Outcome = "done", (_, error) => _Outcome = error.GetType().Name, TaskPreparation.PrepareTask);
    }

    long FramesFor(Task task)
    {
        var first = _App.Clock.Frame;
        Start(task);
        // A queue that ends inside Start gives 0 frames. The limit turns a task that never ends
        // into a failure.
        Assert.True(_App.RunUntil(() => _Outcome is not null, limitSeconds: 5));
        return _App.Clock.Frame - first;
    }

    /// <summary>
    /// Does nothing by itself, so it ends through OnComplete from outside or through the timeout.
    /// </summary>
    sealed class Call() : TimeoutTask(secondsTimeout: 1)
    {
        public bool GaveUp { get; private set; }

        protected override void RunTimeoutTask() { }
        protected override void TaskFailedByTimeout() => GaveUp = true;
    }

    sealed class Capsizing : FiberTask
    {
        protected override IEnumerator RoutineTask()
        {
            // The wait puts the exception into a later frame, outside the call that started the
            // queue.
            yield return Wait.NextFrame;
            throw new IOException();
        }
    }

    sealed class Listener : ILoadableService
    {
        [Dependency] readonly SignalBus _SignalBus = null!;

        public List<string> Heard { get; } = [];

        public void Load() => _SignalBus.Subscribe<string>(Heard.Add, this);
    }

    sealed class Beacon : Component, ISceneSetting;

    sealed class Pilot : Component
    {
        public Beacon? BeaconWhenCreated { get; private set; }

        /// <summary>
        /// Taken at creation and kept, so a beacon registered later cannot hide a wrong order.
        /// </summary>
        protected override void OnCreated() => BeaconWhenCreated = ContainerHolder.Container.Resolve<Beacon>();
    }
}
