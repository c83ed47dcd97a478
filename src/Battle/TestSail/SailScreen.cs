/*
 * Puts the whole interface of a test sail together and drives it. Build creates the canvas and the
 * panels, which share one TestSailService, and turns the service's events into notices. In each
 * frame OnFrame fades the groups and reads the keys; OnLateFrame then takes the ship's readings
 * and hands the same ones to all panels, so that they agree. The ship's panel is the exception to
 * building once: it is made on the first readings and again whenever the ship's item changes.
 */
using Quill.Localization;
using Vantor.Controls;
using Vantor.Drawing;
using Vantor.Interface;
using Zeph.Hud.Widgets;
using static Zeph.TestSail.SailTexts;

namespace Zeph.TestSail;

/// <summary>The screen of a test sail. It runs after the camera, so that labels stay on their ships.</summary>
[ExecutionOrder(1000)]
public sealed class SailScreen : Widget
{
    /// <summary>Above the battle's panels and the surface that turns the camera.</summary>
    const int Order = 30;

    /// <summary>
    /// Filled by Build rather than by a constructor; the frame methods rely on all of them except
    /// the ship's panel, which may still be null.
    /// </summary>
    TestSailService _Sail = null!;
    Canvas _Window = null!;
    CanvasGroup _Whole = null!, _Controls = null!, _Sunk = null!;
    HelmPanel _Helm = null!;
    ShipPanel? _Ship;
    HitPanel _Hits = null!;
    NavigationPanel _Navigation = null!;
    TargetLabels _Labels = null!;
    SailNotices _Notices = null!;
    SailMenu _Menu = null!;

    /// <summary>The last ones stay when the player's wreck is gone, so that chart and labels go on.</summary>
    ShipReadings? _Readings;

    public static SailScreen Build(TestSailService sail)
    {
        var window = Ui.Screen("Test sail", Order);
        // The screen starts transparent, and OnFrame fades it in once the service is open.
        var screen = window.Add(new SailScreen { _Sail = sail, _Window = window, _Whole = window.Add(new CanvasGroup { Alpha = 0 }) });
        window.EdgeShade(Anchor.Top, 160, 0.3f);
        window.EdgeShade(Anchor.Bottom, 220, 0.3f);
        screen._Labels = new TargetLabels(window.Box("labels").Stretch(), sail);
        screen._Navigation = new NavigationPanel(window, sail);
        screen._Notices = new SailNotices(window, sail);
        // Helm, hit buttons and ship panel share this group, so that they disappear together when
        // the ship is lost, while chart, labels and notices stay.
        screen._Controls = window.Box("controls").Stretch().Add(new CanvasGroup());
        screen._Helm = new HelmPanel(screen._Controls, sail);
        screen._Hits = new HitPanel(screen._Controls, sail);
        screen.BuildHeader(window);
        screen.BuildSunkNotice(window);
        screen._Menu = new SailMenu(window, sail);

        sail.Rammed += target => screen._Notices.Tell("damage", Text("Rammed"), target.Item.Name);
        sail.Sank += target => screen._Notices.Tell("destroyed", Text("ShipSunk"), target.Item.Name, great: true);
        return screen;
    }

    protected override void OnFrame()
    {
        // The step is the frame's share of Motion.Screen, so a full fade takes that many seconds
        // at any frame rate.
        _Whole.Alpha = Maths.MoveTowards(_Whole.Alpha, _Sail.IsOpen ? 1 : 0, FrameSeconds / Motion.Screen);
        _Whole.BlocksPointer = _Sail.IsOpen;
        Fade(_Controls, shown: !_Sail.IsLost);
        Fade(_Sunk, shown: _Sail.IsLost);
        // Focus moves between buttons only while the menu is open. OnDestroyed turns this on
        // again, as the setting belongs to the layer and not to this widget.
        Layer.Focus.Navigates = _Menu.IsOpen;
        if (_Sail.IsOpen)
            ReadKeys();
    }

    protected override void OnLateFrame()
    {
        _Readings = _Sail.Readings ?? _Readings;
        // There is nothing to show before the first readings, and remembered readings do not help
        // once the world is disposed, because panels still look up entities in it.
        if (_Readings is not { } ship || _Sail.World.IsDisposed || Camera.Main is not { } camera)
            return;
        // Also true the first time, when there is no panel yet. A new ship of the same item keeps
        // its panel, which looks up OwnShip on each call.
        if (_Ship?.Item != _Sail.Item)
        {
            _Ship?.RectTransform.Object.DestroyNow();
            _Ship = new ShipPanel(_Controls, _Sail);
        }

        _Helm.Show(ship);
        _Ship.Show(ship, HudKit.IsNarrow(_Window));
        _Hits.Show();
        _Navigation.Show(ship, camera);
        _Labels.Show(ship, camera);
        _Notices.Show(ship);
    }

    protected override void OnDestroyed() => Layer.Focus.Navigates = true;

    void ReadKeys()
    {
        // An Escape that something else on the layer has already used must not open or close the
        // menu as well.
        bool escape = App.Input[Key.Escape].WasPressed && !Layer.UsedCancel;
        // An open menu holds back all the keys below. Otherwise the first match wins, so one frame
        // carries out one action at most.
        if (_Menu.IsOpen)
        {
            if (escape)
                _Menu.Close();
        }
        else if (escape)
            _Menu.Open();
        else if (App.Input[SailKeys.Dive].WasPressed)
            _Sail.ToggleDive();
        else if (App.Input[SailKeys.HitTarget].WasPressed)
            _Sail.HitSighted();
        else if (App.Input[SailKeys.HitOwnShip].WasPressed)
            _Sail.HitOwnShip();
        else if (App.Input[SailKeys.NewShip].WasPressed && _Sail.IsLost)
            _Sail.TakeShip(_Sail.Item);
    }

    void Fade(CanvasGroup group, bool shown)
    {
        // A group that has faded out is deactivated as a whole. It can return because this runs
        // from the screen's own frame, not from the group's.
        group.Alpha = Maths.MoveTowards(group.Alpha, shown ? 1 : 0, FrameSeconds / Motion.Screen);
        group.Object.Active = group.Alpha > 0;
    }

    void BuildHeader(IElement window)
    {
        var header = window.Row(16).At(Anchor.TopLeft, 40, 24);
        // The lambda reads _Menu at the click. The field is still null here, because Build makes
        // the menu after the header, so passing _Menu.Open itself would fail.
        header.IconButton("menu", () => _Menu.Open()).WithKey("Esc").WithTooltip(Text("MenuHint")).Navigable = false;
        var title = header.Column(0, across: Align.Start);
        title.SeaLabel(Text("Title"), TextStyle.ScreenTitle);
        title.SeaLabel(_Sail.Map.Name);

        var hint = window.Row(8).At(Anchor.TopLeft, 40, 116);
        hint.Icon("mouse", 22, Color.White).Rimmed();
        hint.SeaLabel(Text("MouseHint"), TextStyle.SmallLabel);
    }

    /// <summary>It keeps to the lower edge, so that the player can watch the ship go down.</summary>
    void BuildSunkNotice(IElement window)
    {
        var panel = window.Panel().At(Anchor.Bottom, 0, 40).AsRow(24, padding: 24).Named("sunk").Shown(false);
        // Starts hidden and transparent, the state in which Fade leaves a group that is not shown.
        _Sunk = panel.Add(new CanvasGroup { Alpha = 0 });
        panel.Icon("sinking", 56, Palette.Bad);
        var words = panel.Column(4, new Insets(0, 0, 24, 0), across: Align.Start);
        words.Label(Text("OwnShipSunk"), TextStyle.ScreenTitle);
        words.Label(Text("OwnShipSunk/Text"), TextStyle.Body, Palette.TextMid);
        var buttons = panel.Row(12);
        buttons.Button(LocalizedString.GetValue("Map/ToPort"), _Sail.ReturnToPort, ButtonKind.Quiet);
        buttons.Button(Text("ChooseShip"), () => _Menu.Open());
        // The item is read at the click, so the player gets the ship sailed last, not the one in
        // use when the notice was built.
        buttons.Button(Text("NewShip"), () => _Sail.TakeShip(_Sail.Item), ButtonKind.Primary).WithKey($"{SailKeys.NewShip}");
    }
}
