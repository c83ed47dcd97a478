/*
 * Draws orders and real speed on one vertical scale, so that the pointer comes to rest beside the
 * order that the ship has reached. A player's choice leaves through Orders.Changed, which
 * NavigationUIService turns into a gear. In return that service calls ShowSpeed and moves the
 * choice with ChooseWithoutEvent, so that showing a gear does not order it again.
 */
using Zeph.Hud.Desk;
using Zeph.Hud.Widgets;
using Zeph.Localization;

namespace Zeph.Hud.Helm;

/// <summary>The engine telegraph: the order that was given, the speed that the ship really makes, and its figure.</summary>
public sealed class ThrottleGaugeWidget : Widget
{
    /// <summary>The place of "Stop" among the orders, which run from full ahead down to astern.</summary>
    public const int StopIndex = 2;

    const float Width = 72, UnitsPerOrder = 60;

    /// <summary>The highest speed at which waves push a ship that lies still, which they do most in a storm.</summary>
    const float DriftKnots = 2;

    /// <summary>
    /// The position is the order's number: gear = StopIndex - index, so "Full" is 2, "Stop" 0 and
    /// "Back" -1. A change here must also reach StopIndex and the voices in NavigationUIService,
    /// which use the same order. The words also select the localized labels.
    /// </summary>
    static readonly string[] _Orders = ["Full", "Half", "Stop", "Back"];

    readonly Shape _Made;
    readonly Icon _Pointer;
    readonly Text _SpeedText;

    public ThrottleGaugeWidget(IElement parent)
    {
        parent.HudPlate(Contour.Round, 0.74f).Sized(Width, Length + 128).Shadowed(Shadow.Button).CatchingPointer().Named("engine")
            .Add(this);
        Ahead = BuildArrow("chevron_up", BattleActions.Forward).At(Anchor.Top, 0, 4);
        Astern = BuildArrow("chevron_down", BattleActions.Back).At(Anchor.Bottom, 0, 4);
        this.KeyCap(BattleActions.Forward).At(Anchor.Top, 0, -2, Anchor.Center);
        this.WithKey(BattleActions.Back);

        Track = this.Plate(HudKit.White(0.18f), 3).Sized(6, Length);
        _Made = Track.Plate(Palette.Signal, 3);
        _Pointer = Track.Icon("triangle", 18, Color.White).Rimmed().Turned(-90);
        Orders = Track.Add(new ToggleGroup());
        foreach (var (index, order) in _Orders.Index())
            AddOrder(Track.Box(order).At(Anchor.Top, 0, index * UnitsPerOrder, Anchor.Center).Sized(Width, 40), order);
        Orders.ChooseWithoutEvent(StopIndex);

        _SpeedText = this.SeaLabel("", TextStyle.Figure(44)).At(Anchor.TopRight, -80, 60, Anchor.Center);
        this.SeaLabel("").Says("Game/Hud/Knots").At(Anchor.TopRight, -80, 92, Anchor.Center);
        // Gives the bar and the pointer their first place; it needs the speed text, so it comes
        // last.
        ShowSpeed(0, 0);
    }

    public Selectable Ahead { get; }
    public Selectable Astern { get; }
    public ToggleGroup Orders { get; }
    public Shape Track { get; }

    /// <summary>
    /// Four orders have three gaps between them: 3 * 60 = 180.
    /// </summary>
    static float Length => (_Orders.Length - 1) * UnitsPerOrder;

    /// <param name="share">Of full speed ahead; at -0.5 the pointer stands on "Back".</param>
    public void ShowSpeed(float share, float knots)
    {
        const float Stop = StopIndex * UnitsPerOrder;

        // Measured from the top: share 1 gives 0 ("Full"), 0.5 gives 60, 0 gives 120 ("Stop") and
        // -0.5 gives 180 ("Back"). Anything beyond stays at the end of the track.
        float now = Maths.Clamp(Stop * (1 - share), 0, Length);
        // The bar spans the way from "Stop" to the pointer. Ahead, its top follows the pointer;
        // astern, its top stays at 120 and it grows downwards.
        _Made.At(Anchor.Top, 0, Math.Min(Stop, now)).Sized(6, MathF.Abs(now - Stop));
        _Pointer.At(Anchor.Top, 45, now, Anchor.Center);

        // Only the figure hides drift; the pointer still moves. Below 2 knots either way it reads
        // 0.0, and -3.24 becomes −3.2 through the format's second section.
        _SpeedText.Write($"{(MathF.Abs(knots) < DriftKnots ? 0 : knots):0.0;−0.0}");
    }

    ReactiveOnSceenButton BuildArrow(string icon, string action)
    {
        var box = this.Box(action).Sized(Width, 40);
        var arrow = box.Icon(icon, 28);
        return box.Add(new ReactiveOnSceenButton
        {
            ActionName = action,
            Look = state => arrow.Color = Color.Lerp(Color.White, Palette.Signal, state.Press),
        });
    }

    void AddOrder(RectTransform place, string order)
    {
        var pill = place.Plate(Color.Clear, Contour.Round);
        var word = pill.Label("").Says(Constants.GameStringKeys.GetThrottleKey(order));
        place.Add(new Toggle { Group = Orders, Navigable = false }).Look = state =>
        {
            var idle = Color.Lerp(Palette.Ink900, Palette.Ink600, state.Hover).WithAlpha(0.9f);
            // The pill grows from 52 by 22 to 62 by 30 as the toggle turns on. The text style
            // cannot blend, so it switches halfway.
            pill.Sized(52 + 10 * state.On, 22 + 8 * state.On).Color = Color.Lerp(idle, Palette.Signal, state.On);
            word.Style = state.On > 0.5f ? new TextStyle(16, FontWeight.Bold) : TextStyle.SmallLabel;
            word.Color = Color.Lerp(HudKit.White(0.85f), Palette.OnSignal, state.On);
        };
    }
}
