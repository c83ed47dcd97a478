using Vantor.Interface;

namespace Zeph.Hud.Widgets;

/// <summary>Whose ship it is. Each side has its colour and its form: allies are round, enemies are diamonds.</summary>
public enum Side
{
    Self,
    Ally,
    Enemy,
}

/// <summary>The small parts of the battle screen: white and ink, with colour only for teams, signal and danger.</summary>
public static class HudKit
{
    /// <summary>Beyond this width the groups stay where they are and only the sea goes on.</summary>
    public const float WidestCanvas = 2560;

    public static Shadow Lift => new(7, 2, Palette.Abyss.WithAlpha(0.34f));

    /// <summary>Narrower than 16 to 9, where some groups must move closer together.</summary>
    public static bool IsNarrow(Canvas screen) => screen.RectTransform.Size.X < 1919;

    public static Color ColorOf(Side side) => side switch { Side.Self => Palette.Self, Side.Ally => Palette.Ally, _ => Palette.Enemy };

    public static Color White(float opacity) => Color.White.WithAlpha(opacity);

    /// <summary>Seconds that are left: tenths only for the last ten.</summary>
    public static string Countdown(float seconds) => seconds.ToString(seconds < 9.95f ? "0.0" : "0");

    public static Shape HudPlate(this IElement parent, Contour contour, float opacity = 0.76f) =>
        parent.Plate(Palette.Ink900.WithAlpha(opacity), contour).Bordered(White(0.26f), 1.5f);

    /// <summary>White text that stands straight on the sea.</summary>
    public static Text SeaLabel(this IElement parent, string text, TextStyle? style = null, Color? color = null) =>
        parent.Label(text, style, color ?? Color.White).Rimmed();

    /// <summary>A button that the focus passes by, growing a little under the pointer and giving way when pressed.</summary>
    public static Button AsHudButton(this IElement element)
    {
        var button = element.Add(new Button { Navigable = false });
        button.Look += state => button.Transform.LocalScale = new Vector3(1 + 0.03f * state.Hover - 0.07f * state.Press);
        return button;
    }

    /// <summary>A round button that holds an input control down, and lights up while that control is.</summary>
    public static OnScreenButton HoldButton(this IElement parent, string icon, string controlPath, float diameter = 84)
    {
        var disc = parent.HudPlate(Contour.Round).Sized(diameter).Shadowed(Lift);
        var symbol = disc.Icon(icon, MathF.Round(diameter * 0.47f));
        disc.RectTransform.IsRound = true;
        return disc.Add(new OnScreenButton
        {
            ControlPath = controlPath,
            Look = state =>
            {
                disc.Color = Color.Lerp(Palette.Ink900.WithAlpha(0.72f), Palette.Signal, state.Press);
                disc.Bordered(White(0.3f + 0.3f * Math.Max(state.Hover, state.Press)), 2);
                symbol.Color = Color.Lerp(White(1 - 0.7f * state.Disabled), Palette.OnSignal, state.Press);
            },
        });
    }

    /// <summary>A pill that warns: calm for a state such as being seen, red for what is about to hit.</summary>
    public static Text Warning(this IElement parent, string icon, string words, bool urgent = false)
    {
        var pill = urgent
            ? parent.Plate(Color.Lerp(Palette.Bad, Color.Black, 0.28f).WithAlpha(0.95f), Contour.Round).Bordered(White(0.4f), 1.5f)
            : parent.Plate(Palette.Ink900.WithAlpha(0.82f), Contour.Round).Bordered(Palette.Warn.WithAlpha(0.9f), 2);
        pill.Sized(0, 40).AsRow(8, new Insets(14, 0, 18, 0)).Icon(icon, 24, urgent ? Color.White : Palette.Warn);
        return pill.Label(words, TextStyle.Row);
    }

    /// <summary>A ribbon that counts hits of one kind; the text is its number.</summary>
    public static Text Counter(this IElement parent, string icon, Color color)
    {
        var plate = parent.Plate(Palette.Ink900.WithAlpha(0.8f), Contour.Raked(5)).Bordered(color.WithAlpha(0.45f))
            .Sized(82, 44).AsRow(7, new Insets(14, 0));
        plate.Icon(icon, 25, color);
        return plate.Label("0", TextStyle.Figure(18));
    }

    /// <summary>A ribbon that tells what just happened; a great one stands on the signal colour.</summary>
    public static Shape Ribbon(this IElement parent, string icon, string words, string detail, bool great = false)
    {
        var plate = great
            ? parent.Plate(Palette.Signal.WithAlpha(0.95f), Contour.Raked(5)).BlendedTo(Palette.SignalLo.WithAlpha(0.9f), Blend.Right)
                .Sized(282, 46)
            : parent.Plate(Palette.Ink900.WithAlpha(0.7f), Contour.Raked(5)).Sized(250, 38);
        plate.AsRow(9, new Insets(17, 0, 15, 0)).Icon(icon, great ? 26 : 21, great ? Palette.OnSignal : Palette.Warn);
        plate.Label(words, great ? TextStyle.PanelTitle : TextStyle.Label, great ? Palette.OnSignal : null).Grow();
        plate.Label("", TextStyle.Label, great ? Palette.OnSignal : Palette.Warn).Literal = detail;
        return plate;
    }

    /// <summary>A status effect with how often it applies; the bar is the time that it has left.</summary>
    public static Bar StatusChip(this IElement parent, string icon, Color color, int stacks = 1)
    {
        var plate = parent.Plate(Palette.Ink900.WithAlpha(0.8f), Metrics.ButtonCorner).Bordered(color.WithAlpha(0.7f), 1.5f).Sized(58, 48);
        plate.Icon(icon, 26, color).At(Anchor.Top, stacks > 1 ? -9 : 0, 7);
        plate.Label(stacks > 1 ? $"×{stacks}" : "", TextStyle.Figure(14)).At(Anchor.TopRight, 4, 4);
        return plate.Bar(color, 4).Along(Anchor.Bottom, 4, 6, margin: 7);
    }

    /// <summary>One of the craft that the player can take over, with how many of them are left.</summary>
    public static Toggle ControlGroup(this IElement parent, ToggleGroup group, string icon, string left = "")
    {
        var plate = parent.HudPlate(Metrics.IconButtonCorner).Sized(62);
        var symbol = plate.Icon(icon, 32).At(Anchor.Center, 0, left.Length > 0 ? 9 : 0);
        plate.Label(left, TextStyle.Figure(14), Color.White).At(Anchor.Bottom, 0, 5);
        var toggle = plate.Add(new Toggle { Group = group, Navigable = false });
        toggle.Look = state =>
        {
            plate.Color = Color.Lerp(Palette.Ink900, Palette.Signal, 0.22f * state.On).WithAlpha(0.74f + 0.16f * state.On);
            plate.Bordered(Color.Lerp(White(0.25f + 0.35f * state.Hover), Palette.Signal, state.On), 1.5f + 1.1f * state.On);
            symbol.Color = Color.Lerp(Color.White, Palette.Signal, state.On);
        };
        return toggle;
    }
}
