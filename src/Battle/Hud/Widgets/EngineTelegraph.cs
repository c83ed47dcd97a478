/*
 * Lays the orders out along a vertical track and shows two things on it that don't move together.
 * The toggles in Orders mark the order that is chosen, while ShowSpeed moves the pointer and the
 * coloured bar to the speed that its caller reports. Ahead and Astern are only built here and get
 * no click action, so the owner connects them.
 */
using Vantor.Interface;

namespace Zeph.Hud.Widgets;

/// <summary>The speed gauge: the order that was given, the speed that the ship really makes, and its figure.</summary>
public sealed class EngineTelegraph : IElement
{
    const float UnitsPerOrder = 60;

    /// <summary>
    /// Sets both the zero of the scale and its size, as full speed ahead lies this many orders
    /// above stop. With 0 the pointer could not move.
    /// </summary>
    readonly int _StopIndex;
    readonly Shape _Made;
    readonly Icon _Pointer;
    readonly Text _Figure;

    /// <param name="orders">From full ahead down to astern.</param>
    /// <param name="stopIndex">Which of them means standing still.</param>
    public EngineTelegraph(IElement parent, IReadOnlyList<string> orders, int stopIndex, string unit)
    {
        _StopIndex = stopIndex;
        float length = (orders.Count - 1) * UnitsPerOrder;
        var plate = parent.HudPlate(Contour.Round, 0.74f).Sized(72, length + 128).Shadowed(Shadow.Button).Solid().Named("engine");
        RectTransform = plate.RectTransform;
        Ahead = plate.Box().At(Anchor.Top).Sized(72, 48).With(box => box.Icon("chevron_up", 28).At(Anchor.Center, 0, -4)).AsHudButton();
        Astern = plate.Box().At(Anchor.Bottom).Sized(72, 48).With(box => box.Icon("chevron_down", 28).At(Anchor.Center, 0, 4))
            .AsHudButton();

        var track = plate.Plate(HudKit.White(0.18f), 3).Sized(6, length);
        _Made = track.Plate(Palette.Signal, 3);
        _Pointer = track.Icon("triangle", 18, Color.White).Rimmed().Turned(-90);
        // Must exist before AddOrder runs, since each toggle joins this group.
        Orders = track.Add(new ToggleGroup());
        foreach (var (index, order) in orders.Index())
            AddOrder(track.Box(order).At(Anchor.Top, 0, index * UnitsPerOrder, Anchor.Center).Sized(72, 56), order);
        // Marks stop as the first choice without raising the group's event.
        Orders.ChooseWithoutEvent(stopIndex);

        _Figure = plate.SeaLabel("", TextStyle.Figure(44)).At(Anchor.TopRight, -72, 60, Anchor.Center);
        plate.SeaLabel(unit).At(Anchor.TopRight, -72, 92, Anchor.Center);
        // Needs the figure, the pointer and the toggles, so it comes last.
        ShowSpeed(0, 0);
    }

    public RectTransform RectTransform { get; }
    public Button Ahead { get; }
    public Button Astern { get; }
    public ToggleGroup Orders { get; }

    /// <param name="share">Of full speed ahead; negative astern.</param>
    public void ShowSpeed(float share, float figure)
    {
        float stop = _StopIndex * UnitsPerOrder;
        // Measured down from the top of the track. With five orders and stop at index 3, stop is
        // 180: a share of 0.5 gives 90, -0.2 gives 216, and -1 would give 360 but is held at the
        // end, 240.
        float now = Maths.Clamp(stop * (1 - share), 0, (Orders.Toggles.Count - 1) * UnitsPerOrder);
        _Made.At(Anchor.Top, 0, Math.Min(stop, now)).Sized(6, MathF.Abs(now - stop));
        _Pointer.At(Anchor.Top, 45, now, Anchor.Center);
        // The sign is dropped; the pointer tells ahead from astern.
        _Figure.Write($"{MathF.Abs(figure):0.0}");
    }

    void AddOrder(RectTransform place, string order)
    {
        var pill = place.Plate(Color.Clear, Contour.Round);
        var word = place.Label(order);
        place.Add(new Toggle { Group = Orders, Navigable = false }).Look = state =>
        {
            var idle = Color.Lerp(Palette.Ink900, Palette.Ink600, state.Hover).WithAlpha(0.9f);
            pill.Sized(52 + 10 * state.On, 22 + 8 * state.On).Color = Color.Lerp(idle, Palette.Signal, state.On);
            word.Style = state.On > 0.5f ? new TextStyle(16, FontWeight.Bold) : TextStyle.SmallLabel;
            word.Color = Color.Lerp(HudKit.White(0.85f), Palette.OnSignal, state.On);
        };
    }
}
