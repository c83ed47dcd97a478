/*
 * Runs the framework's whole life cycle under a bench of buttons and side lists. OnCreated builds
 * the interface first, then resets the composition root and starts the application with the
 * StartUp processor. That loads the global services and ends by entering the port. From then on
 * buttons or their keys switch contexts through Enter, whose callbacks either hide the loading
 * picture or show the failure with a way back. The loading picture and both side lists are shared
 * by start-up and the contexts.
 */
using Quill.Composition;
using Quill.Contexts.Transitions;
using Quill.Hosting;
using Quill.Initialization;
using Quill.Signals;
using Quill.Tasks;
using Quill.Toolbox;
using Quill.UI.DebugTools;
using TamberLib.Toolbox.Components;
using Vantor.Controls;
using Vantor.Interface;

namespace Zeph.Gallery.Framework;

[GalleryScene("framework", "a start-up list, two contexts, their services and signals, and a task that throws")]
sealed class FrameworkScene : GalleryScene
{
    const int FrameRate = 60;

    /// <summary>
    /// Holds the buttons by key, so that a key press takes the same path as a click and is locked
    /// together with it.
    /// </summary>
    readonly List<(Key Key, Button Button)> _Controls = [];
    LoadingPicture _Loading = null!;
    ServiceList _Services = null!;
    SignalLog _Signals = null!;
    Text _Place = null!;

    protected override void OnCreated()
    {
        // Contexts load scenes of their own, and the bench with its panels has to outlive those
        // switches.
        Object.KeepAcrossScenes();
        App.TargetFrameRate = FrameRate;
        var screen = Ui.Screen("Framework", parent: Object);
        screen.EdgeShade(Anchor.Top);
        screen.EdgeShade(Anchor.Bottom, 200);
        _Loading = new LoadingPicture(screen);
        _Services = new ServiceList(screen.Panel().Along(Anchor.Left, 380, 40, margin: 124));
        _Signals = new SignalLog(screen.Panel().Along(Anchor.Right, 380, 40, margin: 124));
        BuildHead(screen);
        BuildControls(screen);

        // Clears what an earlier visit may have left in the static composition root, before
        // initialization sets it up again.
        CompositionRoot.Reset();
        AppInitialization.InitializeApplication(
            new AppInitializationParameters { InitializationProcessorType = typeof(StartUp), InitializationProcessorData = this });
    }

    protected override void OnFrame()
    {
        foreach (var (key, button) in _Controls)
        {
            // Refreshed before the key is read, so a press in the frame a switch begins or ends
            // meets the current state.
            button.Interactable = !_Loading.IsBusy;
            if (App.Input[key].WasPressed)
                button.Click();
        }
    }

    void BuildHead(Canvas screen)
    {
        var head = screen.Column(4, across: Align.Start).At(Anchor.TopLeft, 40, 28);
        head.Label("Framework bench", TextStyle.ScreenTitle);
        _Place = head.Label("No context yet").Rimmed();
        screen.Plate(Palette.Ink900.WithAlpha(0.86f), Contour.Round).At(Anchor.TopRight, 40, 32).Sized(0, 40)
            .AsRow(padding: new Insets(20, 0))
            .Label("", TextStyle.Figure(16)).Add(new FPSCounter { FormatText = "{1} × {2} · {0} frames a second" });
    }

    void BuildControls(Canvas screen)
    {
        var row = screen.Row(12).Along(Anchor.Bottom, 56, 36, margin: 40);
        Add(Key.Digit1, "1", "Port", "anchor", ButtonKind.Secondary, () => Enter(BenchContext.Port(_Loading)));
        Add(Key.Digit2, "2", "Open sea", "compass", ButtonKind.Secondary, () => Enter(BenchContext.OpenSea(_Loading)));
        Add(Key.Digit3, "3", "Break a task", "warning", ButtonKind.Danger, () => Enter(BenchContext.Broken(_Loading)));
        row.Spacer();
        row.Label("Game time", color: Palette.TextMid);
        row.Slider(1, scale => TimeSwitcher.SetTimescale(TimeSwitcher.TimeType.Game, scale), max: 2, format: scale => $"{scale:0.0} ×")
            .Sized(300, 48);
        row.Box().Sized(12);
        // Looks the bus up at the click and not while building, since the buttons are made before
        // start-up has registered it.
        Add(Key.B, "B", "Ring the bell", "bell", ButtonKind.Primary,
            () => CompositionRoot.Container.Require<SignalBus>().FireSignal(new BellSignal("by hand")));

        void Add(Key key, string cap, string label, string icon, ButtonKind kind, Action clicked) =>
            _Controls.Add((key, row.Button(label, clicked, kind, icon).WithKey(cap)));
    }

    void Enter(BenchContext context)
    {
        // Takes the switcher from the global container, which outlasts the context being left. One
        // handler serves both failure callbacks.
        CompositionRoot.GlobalContainer.Require<CompositionRoot>().SwitchContext(context, Entered, Failed, Failed);

        void Entered()
        {
            _Place.Value = $"Context: {context.Name} · scene {App.Stage.Active.Name}";
            _Loading.Hide();
        }

        void Failed(Task task, Exception exception)
        {
            _Place.Value = $"Context: {context.Name}, failed and released";
            // Makes a new port context for the retry, since a context and its tasks serve a single
            // visit. Enter is called again from the button, so a second failure ends up here as
            // well.
            _Loading.ShowFailure(task, exception, "Back to the port", () => Enter(BenchContext.Port(_Loading)));
        }
    }

    sealed class StartUp(FrameworkScene bench) : AppInitializationProcessor
    {
        /// <summary>
        /// The order matters: the container comes first, then ServiceList, which LogbookService
        /// needs injected, then the bus it subscribes to. The trace is hooked up once the bus
        /// exists, and the port is entered last, when the global services are ready.
        /// </summary>
        protected override TaskQueue InitializationTasks =>
        [
            new CompositionRootSetupTask(),
            new RegisterScriptlet<VantorEventProvider>(persistent: true),
            bench._Loading.Showing("Starting up",
                new RegisterConfigInstance<ServiceList>(bench._Services),
                new RegisterAndLoadService<SignalBus>(),
                new RegisterAndLoadService<SceneManagementService>(),
                new MapRegisteredServiceTo<SceneManagementService, ISceneManager>(),
                new RegisterAndLoadService<LogbookService>()),
            new CustomTask(() => CompositionRoot.Container.Require<SignalBus>().Trace += bench._Signals.Add),
            new CustomTask(() => bench.Enter(BenchContext.Port(bench._Loading))),
        ];

        protected override void PrepareTaskBeforeRun(Task task) => TaskPreparation.PrepareTask(task);

        /// <summary>
        /// No context has been entered at this point, so the way on closes the application instead
        /// of leading to the port.
        /// </summary>
        protected override void OnInitializationFailed(Task task, Exception exception) =>
            bench._Loading.ShowFailure(task, exception, "Close", bench.App.Quit);
    }
}
