using Zeph.Hud.Desk;
using Zeph.Hud.Widgets;
using Zeph.Localization;
using Zeph.Physics.Underwater;

namespace Zeph.Hud.Hull;

/// <summary>What only a submarine has on the screen: the dive button beside the hull, and the oxygen under its bar.</summary>
public sealed class DiveWidget : Widget, ISceneSetting
{
    public DiveWidget(IElement panel, HealthbarWidget hull)
    {
        panel.Add(this);
        DiveButton = new DiveButton(HealthBarPanelSettings.BuildPlace(panel)).At(Anchor.Left, -12, 0, Anchor.Right);
        OxygenWidget = new OxygenWidget(hull.Rows);
        Show(false);
    }

    public DiveButton DiveButton { get; }
    public OxygenWidget OxygenWidget { get; }

    public void Show(bool shown)
    {
        DiveButton.Shown(shown);
        OxygenWidget.Shown(shown);
    }
}

/// <summary>Takes a submarine down and up again, and shows the wait until it responds again.</summary>
public sealed class DiveButton : IElement
{
    readonly Shape _Plate;
    readonly Icon _DiveIcon;
    readonly Text _Dive, _Surface;
    readonly Bar _Wait;

    public DiveButton(IElement parent)
    {
        _Plate = parent.HudPlate(14).Sized(84, 108).AsColumn(2, new Insets(0, 14, 0, 0), across: Align.Center).Named("dive");
        _DiveIcon = _Plate.Icon("dive", 44);
        _Dive = _Plate.Label("").Says("Game/Hud/Dive");
        _Surface = _Plate.Label("").Says("Game/Hud/Surface");
        _Wait = _Plate.Bar(Palette.Info, 4).Along(Anchor.Bottom, 4, 20, margin: 12);
        _Plate.KeyCap(BattleActions.Dive).At(Anchor.Bottom, 0, -5);
        Button = _Plate.AsHudButton().ClickedBy(BattleActions.Dive);
    }

    public RectTransform RectTransform => _Plate.RectTransform;
    public Button Button { get; }

    /// <param name="wait">The share of the wait that is left.</param>
    /// <param name="locked">There is too little air to dive.</param>
    public void Refresh(bool diving, float wait, bool locked)
    {
        Button.Interactable = wait <= 0 && !locked;
        var ink = (diving ? Palette.Signal : Color.White).WithAlpha(Button.Interactable ? 1 : 0.45f);
        string way = diving ? "surface" : "dive";
        _DiveIcon.IconName = locked ? "lock" : way;
        _DiveIcon.Color = ink;
        _Dive.Shown(!diving).Color = ink;
        _Surface.Shown(diving).Color = ink;
        _Plate.Bordered(diving ? Palette.Signal : HudKit.White(0.26f), 1.5f);
        _Wait.Shown(wait > 0).Value = wait;
    }
}

/// <summary>A submarine's air, and for how long it will last under water.</summary>
public sealed class OxygenWidget : Widget
{
    readonly Bar _Oxygen;
    readonly Text _TimeText;
    int _ShownSeconds = -1;

    public OxygenWidget(IElement parent)
    {
        parent.Row(9, new Insets(0, 4, 0, 0)).Named("oxygen").Add(this);
        this.Icon("oxygen", 22, Palette.Oxygen);
        _Oxygen = this.Bar(Palette.Oxygen, 10).Grow();
        _TimeText = this.Label("", TextStyle.Figure(18)).Sized(56, 0).Aligned(TextAlign.Right);
    }

    public void Refresh(float share, float secondsLeft)
    {
        float pulse = 0.75f + 0.25f * (float)Math.Sin(App.Clock.RealTime * Math.Tau);
        _Oxygen.Value = share;
        _Oxygen.Filling.Color = share <= OxygenControlSystem.CriticalOxygenValue ? Palette.Bad.WithAlpha(pulse) : Palette.Oxygen;

        int seconds = Maths.CeilToInt(secondsLeft);
        if (seconds != _ShownSeconds)
            _TimeText.Says("Game/Hud/Seconds", seconds);
        _ShownSeconds = seconds;
    }
}
