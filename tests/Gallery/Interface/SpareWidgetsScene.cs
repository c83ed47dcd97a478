/*
 * Shows two-state parts of the interface kit that switch together. OnCreated builds the cards, and
 * the Show methods subscribe their parts to Swung. It then starts the Swing coroutine, which
 * raises that event with true and false in turn. Parts that change gradually get a driver from
 * Driver, timed to finish before the next switch.
 */
using System.Collections;
using Quill.UI.Helpers;
using Quill.UI.Interpolators;
using Quill.UI.Tabs;
using Vantor.Interface;
using Zeph.Settings.Views;
using Zeph.Social.Profiles;
using Zeph.UI;
using Zeph.UI.Animations;
using Zeph.UI.Helpers;
using Zeph.UI.Parts;
using Zeph.UI.Texts;

namespace Zeph.Gallery.Interface;

[GalleryScene("spare-widgets", "parts of the interface kit that no screen uses yet, each in its plainest form")]
sealed class SpareWidgetsScene : GalleryScene
{
    /// <summary>
    /// Time between two switches; Driver takes half of it for a transition.
    /// </summary>
    const float SwingSeconds = 1.2f;

    RectTransform _Grid = null!;

    /// <summary>Everything here has two states, and switches between them at the same time.</summary>
    event Action<bool>? Swung;

    protected override void OnCreated()
    {
        _Grid = Ui.Screen("Spare widgets", parent: Object).SampleGrid();
        ShowScrollTabs();
        ShowInterpolators();
        ShowTheme();
        ShowButtonLooks();
        ShowAligners();
        ShowGradientAndSlider();
        ShowPlates();
        Start(Swing());
    }

    /// <summary>
    /// Gives the element an interpolator group and a driver. Callers here add their interpolators
    /// first, some on the element and some on its children. A transition takes 0.6 s, which leaves
    /// 0.6 s at rest before the next switch.
    /// </summary>
    static UIInterpolatorDriver Driver(IElement element)
    {
        element.Add(new UIInterpolatorGroup());
        return element.Add(new UICurveInterpolatorDriver { TransitionTime = SwingSeconds / 2 });
    }

    static Shape Tile(IElement parent) => parent.Plate(Palette.Info, Metrics.ButtonCorner).Sized(72);

    /// <summary>
    /// Waits before it raises the event, so parts keep their starting look for 1.2 s, and the first
    /// value they get is true.
    /// </summary>
    IEnumerator Swing()
    {
        for (bool on = true;; on = !on)
        {
            yield return Wait.Seconds(SwingSeconds);
            Swung?.Invoke(on);
        }
    }

    void ShowScrollTabs()
    {
        string[] ids = ["Game", "Sound", "Display"];
        var card = _Grid.Sample("Tabs that scroll sideways, a fixed title and the id of the tab");
        var words = card.Row(24);
        var list = card.Scroll(Axis.Horizontal).Grow();
        // The tab strip is given the scroll area first; the loop below then fills it with a
        // section for each id.
        var tabs = card.TabStrip(new HorizontalScrollTabGroup { ScrollRect = list, ViewportPivot = 0 }, "Settings/", ids);
        list.Content.AsRow(12, across: Align.Stretch);
        // Three sections 480 wide with two gaps of 12 come to 1464, far more than a card of 597,
        // so there is something to scroll.
        foreach (string id in ids)
            tabs.Section(id, list.Content.Plate(Palette.Ink700, Metrics.ButtonCorner).Sized(480, 0)).Label(id).At(Anchor.Center);

        var title = words.Label("", TextStyle.PanelTitle);
        title.Add(new MainProfileHeader { HeaderText = title, TabGroup = tabs });
        var tabId = words.Label("", color: Palette.TextMid);
        tabId.Add(new SelectedTabTextView { ScrollTabGroup = tabs, Text = tabId });
        // Ignores the state and uses the beat only to have the tab positions worked out again.
        Swung += _ => tabs.RecalculateNormalizedPositions();
    }

    void ShowInterpolators()
    {
        var row = _Grid.Sample("Turn, size, fill and colour on one driver").Row(48).Grow();
        Tile(row).Add(new UIRotationInterpolator { FinishRotation = new Vector3(0, 0, -90) });
        Tile(row).Add(new UIScaleInterpolator { StartScale = new Vector2(0.4f) });
        var filled = Tile(row);
        filled.Add(new UIFillInterpolator { Target = filled, StartState = 0.2f, FinishState = 1 });
        Tile(row).Add(new UIGraphicColorInterpolator { StartColor = Palette.Info, FinishColor = Palette.Signal });
        // Placed on the row, so that one driver serves the four tiles inside it.
        Driver(row);
        Swung += row.Add(new ToggleInterpolatorController()).SetValue;
    }

    void ShowTheme()
    {
        var plate = _Grid.Sample("Light and dark theme").Plate(Color.White, Metrics.PanelCorner).Grow();
        // Plate and label change in opposite directions, light to dark and dark to light, so the
        // word stays readable in both themes.
        plate.Add(new UIGraphicColorInterpolator { StartColor = Palette.TextHi, FinishColor = Palette.Abyss });
        plate.Label("Harbour", TextStyle.Headline).At(Anchor.Center)
            .Add(new UIGraphicColorInterpolator { StartColor = Palette.Ink900, FinishColor = Palette.TextHi });
        var theme = plate.Add(new ThemeControllerGroup { InterpolatorDrivers = [Driver(plate)] });
        Swung += on => theme.SetTheme(on ? UIThemeType.Dark : UIThemeType.Light);
    }

    void ShowButtonLooks()
    {
        var row = _Grid.Sample("Two looks of a button, and a lamp that is lit while another can be used").Row(24).Grow();
        var twoFaced = row.Button("Sail");
        var status = twoFaced.Add(new ButtonStatusController
        {
            Button = twoFaced, EnabledStatus = twoFaced.Icon("check", 24, Palette.Good), DisabledStatus = twoFaced.Icon("lock", 24),
        });
        // Picks one of the two icons at once; otherwise the choice would wait for the first
        // switch.
        status.RefreshStatus(false);
        Swung += status.RefreshStatus;

        var watched = row.Button("Fire");
        var lamp = row.Disc(Palette.Ink600, 32);
        lamp.Add(new UIGraphicColorInterpolator { StartColor = Palette.Ink600, FinishColor = Palette.Good });
        lamp.Add(new InteractableStatusController { Selectable = watched, Driver = Driver(lamp) });
        // Only the button is switched here. The lamp follows through the controller that watches
        // it.
        Swung += on => watched.Interactable = on;
    }

    void ShowAligners()
    {
        var card = _Grid.Sample("Discs that keep to their slots, and a star that keeps to a disc");
        var row = card.Row(24).Grow();
        RectTransform[] slots =
            [.. Enumerable.Range(0, 4).Select(_ => row.Plate(Palette.Ink700, Metrics.ButtonCorner).Sized(96).RectTransform)];
        // The discs lie in a box of their own, not inside the slots, so it is the aligner that has
        // to bring them there.
        var discs = card.Box("discs").Stretch();
        var first = discs.Disc(Palette.Signal, 64);
        discs.Disc(Palette.Info, 64);
        var aligner = discs.Add(new SlotItemAligner { Slots = slots });
        card.Icon("star", 32, Palette.OnSignal).At(Anchor.Center).Add(new Anchor2d { Target = first.RectTransform });
        // Passes the last two slots on one beat and an empty list on the next. The star has the
        // first disc as its target, so it should go along.
        Swung += on => aligner.OverrideSlots(on ? slots[2..] : []);
    }

    void ShowGradientAndSlider()
    {
        var card = _Grid.Sample("One gradient over several plates, and the rest of a slider");
        var row = card.Row(12).Grow();
        Shape[] plates = [.. Enumerable.Range(0, 5).Select(_ => row.Plate(Color.White).Sized(96))];
        // Runs from the first plate to the last, so the plates must exist before it. Each plate
        // then refers to this one gradient and shows its own part of the colours.
        var gradient = row.Add(new UILinearGradient
        {
            Position1 = plates[0].Transform, Color1 = Palette.Ally, Position2 = plates[^1].Transform, Color2 = Palette.Enemy,
        });
        foreach (var plate in plates)
            plate.Add(new UILinearGradientGraphic { Gradient = gradient, RefreshOnMove = true });

        var slider = card.Slider(0.4f);
        var rest = card.Box("track").Sized(0, 8).Plate(Palette.Bad).Stretch();
        // Ties the red bar to the slider, which stands at 0.4, so that it marks the part not
        // filled.
        rest.Add(new SliderAntiFill { _Slider = slider, _Target = rest.RectTransform });
    }

    void ShowPlates()
    {
        var card = _Grid.Sample("A text on a plate, a panel that opens by itself");
        var plate = card.Plate(Palette.Ink700, Metrics.ButtonCorner).Sized(0, 48);
        plate.Add(new TextPlate { Text = plate.Label("").At(Anchor.Center) }).Setup("Season 1");

        var panel = card.Plate(Palette.Ink600, Metrics.PanelCorner).Grow();
        panel.Add(new UIScaleInterpolator());
        panel.Add(new ShowPanelAnimation { HideOnDisable = true, Driver = Driver(panel) });
        // Showing and hiding the panel is all this does; the animation added above is expected to
        // play by itself.
        Swung += on => panel.Shown(on);
    }
}
