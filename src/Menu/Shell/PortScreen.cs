/*
 * Lays out the port around a ship on show and turns clicks and keys into actions. Build creates
 * the widgets and hands the play button on; OnCreated then connects the services and listens for
 * ship choices, unit changes and the unloading of the menu. OnFrame fades the screen and reads the
 * keys, which click the same buttons as the pointer. Stepping to another ship goes through
 * PortShip, whose Changed event brings DescribeShip to rewrite the title and the details.
 */
using Quill.Composition;
using Quill.UI.Windows;
using TamberLib.Localization;
using Vantor.Interface;
using VantorDI;
using Zeph.Devices;
using Zeph.Hangar;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Localization;
using Zeph.Profile.Inventory;
using Zeph.Settings;
using Zeph.Signals;
using Zeph.UI;
using Zeph.UI.Windows;

namespace Zeph.Shell;

/// <summary>The port's screen: the ship on show with its figures, and the ways out to sea.</summary>
public sealed class PortScreen : ScreenWidget
{
    [Dependency] readonly IWindowsService _Windows = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly DistanceService _Distances = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly InputService _Input = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;

    PortShip _Ship = null!;
    CanvasGroup _Group = null!;
    Text _Mode = null!;
    RectTransform _Title = null!, _Details = null!;
    Button _Play = null!, _Previous = null!, _Next = null!;
    /// <summary>
    /// Set when the menu unloads and not taken back, so the fade out runs to its end.
    /// </summary>
    bool _IsLeaving;

    public Button TestDriveButton { get; private set; } = null!;

    /// <summary>
    /// Found through the selected control: the message counts as up when that control's root holds
    /// a MessageScreen. With nothing selected the answer is no.
    /// </summary>
    bool MessageIsUp => Layer.Focus.Selected?.Object.Root.Get<MessageScreen>() is not null;

    public static PortScreen Build(SceneObject parent, PortShip ship)
    {
        var screen = Ui.Screen("Port", parent: parent);
        // The ship and the group are set before the component is added, but the texts and columns
        // only by the calls below. OnCreated uses those too, so it has to run after Build.
        var port = screen.Add(new PortScreen { _Ship = ship, _Group = screen.Add(new CanvasGroup()) });
        ship.Camera.TurnBy(screen);
        screen.EdgeShade(Anchor.Top, 240, 0.55f);
        screen.EdgeShade(Anchor.Bottom, 260);
        port.BuildHeader(screen);
        port.BuildShipControls(screen);
        port._Play = port.BuildPlayButton(screen);
        // The play button gets no click handler on this screen. It is handed over here, and what a
        // click starts is decided by the code that takes it from these settings.
        screen.Add(new MainScreenSettings { PlayButton = port._Play });
        return port;
    }

    protected override void OnCreated()
    {
        // The dependencies are null until the container has filled them, so this comes before
        // their first use.
        Connect(ContainerHolder.Container);
        Listen<ChooseShopShipSignal>(signal => _Ship.Show(ItemCatalogue.Shipped.Get<ShipItem>(signal.ItemTypeId)));
        Listen<MenuUnloadSignal>(_ => _IsLeaving = true);
        _Ship.Changed += DescribeShip;

        // Any ship can be looked at, but into battle goes the player's own.
        _Mode.Says("Port/TeamBattle", PortShip.OrFirst(_ShipService.CurrentShipTemplateId).Name);
        // The figures are written with units, so a change of the unit setting has to write them
        // anew.
        Follow<bool>(SettingNames.UnitMeasurementMilli, _ => DescribeShip());
    }

    protected override void OnFrame()
    {
        // The step is the frame's share of Motion.Screen, so the fade lasts equally long at any
        // frame rate. A frame that takes a tenth of that time moves the alpha by 0.1.
        _Group.Alpha = Maths.MoveTowards(_Group.Alpha, _IsLeaving ? 0 : 1, FrameSeconds / Motion.Screen);
        _Group.BlocksPointer = !_CompositionRoot.SwitchInProgress;
        // Keys are polled and reach this screen even when something lies in front of it. Without
        // this return, one press could act on a window and start a battle behind it.
        if (_CompositionRoot.SwitchInProgress || _Windows.AnyWindow || Layer.Focus.IsShown || MessageIsUp)
            return;
        // One action a frame at most, and Play wins when several keys go down together.
        if (_Input.Interface.Play.WasPressed)
            _Play.Click();
        else if (_Input.Interface.Previous.WasPressed)
            _Previous.Click();
        else if (_Input.Interface.Next.WasPressed)
            _Next.Click();
    }

    Button BuildPlayButton(IElement screen)
    {
        var mode = screen.Plate(Palette.Ink900.WithAlpha(0.86f), Contour.Raked(6)).Bordered(Palette.Line.WithAlpha(0.2f));
        // The plate stands just above the Battle button, which starts at 40 and is 108 high: 40 +
        // 108 and a gap of 8 make 156. Change these numbers together.
        mode.Sized(368, 48).At(Anchor.BottomRight, 28, 156).AsRow(12, new Insets(24, 0)).Icon("team");
        _Mode = mode.Label("", TextStyle.Row);

        var play = screen.Button("", kind: ButtonKind.Primary, icon: "battle", height: 108).Says("Port/Battle");
        play.Caption!.Style = TextStyle.Headline;
        play.Symbol!.Sized(56);
        play.KeyCap("Space", 24).At(Anchor.BottomRight, 32, 10);
        return play.Sized(380, 108).At(Anchor.BottomRight, 40, 40);
    }

    void BuildHeader(IElement screen)
    {
        screen.Logo(48).At(Anchor.TopLeft, 40, 28);
        var buttons = screen.Row(12).At(Anchor.TopRight, 40, 24);
        AccountStrip.Build(buttons);
        buttons.IconButton("bots", Open<MenuDebugSettings>).WithHint("BattleOptions/Title");
        buttons.IconButton("settings", Open<SettingsWindow>).WithHint(Constants.MenuStringKeys.SettingsKey);
        buttons.IconButton("exit", AskToQuit).WithHint("Port/Quit");
    }

    void BuildShipControls(IElement screen)
    {
        _Title = screen.Column(4, across: Align.Center).At(Anchor.Top, 0, 56);
        _Details = screen.Panel().At(Anchor.BottomLeft, 40, 40).Sized(348, 0).AsColumn(16, padding: 24).RectTransform;
        var row = screen.Row(12).At(Anchor.Bottom, 0, 40);
        _Previous = row.IconButton("chevron_left", () => _Ship.Step(-1)).WithKey("Q").WithHint("Port/PreviousShip");
        TestDriveButton = row.Button("", StartTestDrive, icon: "play").Says("Port/TestDrive").Sized(240, 56);
        _Next = row.IconButton("chevron_right", () => _Ship.Step(1)).WithKey("E").WithHint("Port/NextShip");
    }

    void DescribeShip()
    {
        // The children are copied to an array first, because destroying them changes the lists
        // being walked. They go at once, so that old and new lines do not share a column.
        foreach (var old in _Title.Object.Children.Concat(_Details.Object.Children).ToArray())
            old.DestroyNow();
        ShipFacts.WriteTitle(_Title, _Ship.Item);
        ShipFacts.WriteDetails(_Details, _Ship.Item, _Distances);
    }

    /// <summary>
    /// The constraint lets the compiler refuse a type that is not a window, which the call below,
    /// taking a plain Type, could not do.
    /// </summary>
    void Open<TWindow>() where TWindow : WindowBase =>
        _Windows.ScheduleWindowOpening(typeof(TWindow), WindowsParameters.Default with { Only = true }, setupData: null);

    void AskToQuit()
    {
        var question = new DialogWindow.SetupData(
            _Localization.Get("Port/Quit"), _Localization.Get("Port/QuitQuestion"), _Localization.Get("Port/QuitNote"),
            CancelText: _Localization.Get("Port/Stay"), OkText: _Localization.Get("Port/Quit"));
        _Windows.ScheduleWindowOpening<DialogWindow, DialogWindow.WindowResult, DialogWindow.SetupData>(
            WindowsParameters.Default, question, answer =>
            {
                // Any other answer leaves the player in port.
                if (answer == DialogWindow.WindowResult.Ok)
                    App.Quit();
            });
    }

    /// <summary>
    /// Takes the ship on show, unlike the battle line, which names the player's own. The service is
    /// looked up only at the click.
    /// </summary>
    void StartTestDrive() => ContainerHolder.Container.Require<MenuTestDriveService>().StartTestDrive(_Ship.Item.Id);
}
