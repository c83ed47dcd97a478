/*
 * Shows one ship at a time with its model, its stats and a list to pick from, on top of a small
 * set of services started just for this scene. The chosen ship lives in the settings: a click in
 * the list or a press of Q or E only writes its id, and the subscription to that setting calls
 * Show, which updates the list, captions, stats and model. The services must run before anything
 * is built, since the sea and the settings window read saved values.
 */
using Quill.Composition;
using Quill.Configs;
using Quill.Hosting;
using Quill.Settings;
using Quill.Stats;
using Quill.Tasks;
using TamberLib.Toolbox.Components;
using Vantor.Controls;
using Vantor.Drawing;
using Vantor.Drawing.Outdoors;
using Vantor.Interface;
using VantorDI;
using Zeph.Gallery.Drawing;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Items.Stats;

namespace Zeph.Gallery.Framework;

[GalleryScene("ship-stats", "a ship's stats, raw and buffed, with buffs to add and remove, and settings that survive a restart")]
sealed class ShipStatsScene : GalleryScene
{
    const float TurnSpeed = 3;
    /// <summary>
    /// Used for the boom's first angle and for the ship's heading, so changing it turns both and
    /// keeps their opening view.
    /// </summary>
    const float SunAstern = 120;

    [Dependency] readonly StatsService _StatsService = null!;
    [Dependency] readonly ISettingsService _SettingsService = null!;

    readonly ShipItem[] _Ships = [.. ItemCatalogue.Shipped.All<ShipItem>()];
    /// <summary>
    /// Keeps one controller per ship id, so coming back to a ship shows the same controller again
    /// and not a new one.
    /// </summary>
    readonly Dictionary<string, StatsController> _Controllers = [];
    Camera _Camera = null!;
    ToggleGroup _List = null!;
    ScrollView _ListView = null!;
    StatsPanel _Stats = null!;
    SettingsWindow _SettingsWindow = null!;
    Text _Name = null!, _Source = null!;
    SceneObject? _Model;

    protected override void OnCreated()
    {
        StartServices();
        BuildSea();

        var screen = Ui.Screen("Ship stats", parent: Object);
        screen.EdgeShade(Anchor.Top);
        screen.EdgeShade(Anchor.Bottom, 220);
        var head = screen.Column(4, across: Align.Start).At(Anchor.TopLeft, 40, 28);
        head.Label("Ship bench", TextStyle.ScreenTitle);
        head.Label($"{_Ships.Length} ships, read from their files").Rimmed();
        var caption = screen.Column(8, across: Align.Start).At(Anchor.BottomLeft, 412, 40);
        _Name = caption.Label("", TextStyle.Showpiece);
        _Source = caption.Label("").Rimmed();

        var panels = screen.Row(across: Align.Stretch).Stretch(new Insets(40, 116, 40, 40));
        BuildList(panels.Panel().Sized(348, 0));
        panels.Spacer();
        _Stats = new StatsPanel(panels.Panel().Sized(624, 0));
        screen.Button("Settings", () => _SettingsWindow.Open(), icon: "settings", height: 46).WithKey("S").At(Anchor.TopRight, 40, 32);
        _SettingsWindow = new SettingsWindow(screen, _SettingsService);
        // Comes last because Show touches the list, the captions, the stats panel and the camera,
        // which must exist by then.
        _SettingsService.SetupAndSubscribe<string>(BenchSettings.Ship, Show);
    }

    protected override void OnFrame()
    {
        var input = App.Input;
        _SettingsWindow.FollowKeys(input);
        // While the window is open, the keys for stats and for changing ships are left unread.
        if (_SettingsWindow.IsOpen)
            return;
        _Stats.FollowKeys(input);
        var step = (input[Key.E].WasTyped ? 1 : 0) - (input[Key.Q].WasTyped ? 1 : 0);
        // Adding the length keeps the remainder from going negative: with 10 ships, Q on index 0
        // gives (0 - 1 + 10) % 10 = 9. Q and E together cancel out.
        if (step != 0)
            Choose((_List.Chosen + step + _Ships.Length) % _Ships.Length);
    }

    /// <summary>
    /// Two kinds have icons named differently; the others use their own name in lower case.
    /// </summary>
    static string IconOf(ItemSubtype kind) => kind switch
    {
        ItemSubtype.Landing => "landing_craft",
        ItemSubtype.WingShip => "ship",
        _ => kind.ToString().ToLowerInvariant(),
    };

    void StartServices()
    {
        CompositionRoot.Reset();
        TaskQueue tasks =
        [
            new CompositionRootSetupTask(),
            new RegisterAndLoadService<IStorage, VantorLocalStorage>(),
            new RegisterAndLoadService<ISettingsService, BenchSettings>(),
            new RegisterAndLoadService<IConfigStorageStrategy, ItemConfigStorage>(),
            new RegisterAndLoadService<StatsService>(),
        ];
        // A failing task stops the scene from starting: the error is rethrown with the task's name
        // and kept as the inner exception.
        tasks.Run(null, (task, error) => throw new PlainException($"{task} failed.", error), TaskPreparation.PrepareTask);
        // The scene is not made by the container, so its dependency fields stay null until this
        // call, which needs the services registered above.
        CompositionRoot.Container.Inject(this);
        _StatsService.RegisterPathGenerator(new StatConfigPathGenerator(), StatItemType.Pawn);
    }

    void BuildSea()
    {
        // Read once without a subscription, so a new weather shows only when the scene is started
        // again.
        Object.Add(new Seascape { Mood = Mood.Load(_SettingsService.GetValue<string>(BenchSettings.Weather).Value) });
        var boom = new SceneObject("Boom", Object).Add(new SimpleRotateTransform());
        boom.Transform.Euler = Vectors.Up * SunAstern;
        _Camera = new SceneObject("Camera", boom.Object).Add(new Camera { FieldOfView = 36 });
        _SettingsService.SetupAndSubscribe<bool>(BenchSettings.Circling, isOn => boom.Speed = Vectors.Up * (isOn ? TurnSpeed : 0));
        _SettingsService.GetValue<int>(BenchSettings.Picture).Changed += level => App.Graphics.Quality = Quality.Of(level);
        // A quality given in the app's options wins over the saved level at the start; a later
        // change of the setting still replaces it.
        App.Graphics.Quality = Quality.Of(App.Options.Quality ?? _SettingsService.GetValue<int>(BenchSettings.Picture).Value);
    }

    void BuildList(Shape panel)
    {
        panel.AsColumn(12, new Insets(12, 20, 4, 12));
        var head = panel.Row(8, new Insets(14, 0, 20, 0));
        head.Label("Ships", TextStyle.PanelTitle).Grow();
        head.KeyCap("Q");
        head.KeyCap("E");
        _ListView = panel.Scroll().Grow();
        _List = _ListView.Content.AsColumn(2, new Insets(0, 2, 12, 2)).Add(new ToggleGroup());
        foreach (var ship in _Ships)
        {
            var row = _List.ListRow(_List, 64);
            var kind = ship.Definition.ItemPreviewType;
            var rarity = ship.Definition.Rarity;
            row.Icon(IconOf(kind), 44, Color.Lerp(Palette.OfRarity($"{rarity}"), Color.White, 0.25f));
            var words = row.Column(2).Grow();
            words.Label(ship.Name, TextStyle.Row);
            words.Label($"{StatsPanel.InWords($"{kind}")} · {rarity}", TextStyle.Small, Palette.TextMid);
        }

        _List.Changed += Choose;
    }

    void Choose(int index) => _SettingsService.SetValue(BenchSettings.Ship, _Ships[index].Id);

    void Show(string shipId)
    {
        // The saved ship may have been removed from the content since.
        var index = Math.Max(0, Array.FindIndex(_Ships, candidate => candidate.Id == shipId));
        // An id that is not found gives -1, which Max raises to 0, the first ship.
        var ship = _Ships[index];
        // Raising the event would call Choose and write the setting that is just being shown.
        _List.ChooseWithoutEvent(index);
        // The row's place must be up to date before the view can scroll to it.
        _ListView.Content.RebuildLayoutNow();
        _ListView.Reveal(_List.Toggles[index].RectTransform);
        _Name.Literal = ship.Name;
        _Source.Literal = ContentFiles.DisplayPath($"{Item.Folder}/{ship.Id}{ContentFiles.DataEnding}");

        var record = new StatConfigDescriptor(StatItemType.Pawn, new(ship.Id, Level: 0, MergeTier: 0));
        if (!_Controllers.TryGetValue(ship.Id, out var stats))
        {
            stats = _StatsService.CreateStatsController(record);
            _Controllers.Add(ship.Id, stats);
        }

        _Stats.Show(stats);

        // Null on the first call; later the old ship has to leave before the new one takes its
        // place.
        _Model?.Destroy();
        _Model = ItemModels.FittedShip(ship, Object).Object;
        _Model.Add(new Sailing { Length = ship.Model.Length, Beam = ship.Model.Beam, Speed = 0, Heading = SunAstern + 235 });

        // A little to the right of the ship, which puts it in the middle between the two panels.
        _Camera.Transform.LocalPosition = new Vector3(0.12f, 0.33f, -1.95f) * ship.Model.Length;
        _Camera.Transform.LocalEuler = new Vector3(7, 0, 0);
    }
}
