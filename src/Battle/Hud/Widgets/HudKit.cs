using Quill.Localization;
using Zeph.Hud.Desk;
using Zeph.Items;
using Zeph.Localization;
using static Zeph.Localization.Constants.SharedStringKeys;

namespace Zeph.Hud.Widgets;

/// <summary>The small parts of the battle screen: white and ink, with colour only for teams, signal and danger.</summary>
public static class HudKit
{
    /// <summary>The radius of a ground's corners, and how far it reaches beyond its lines.</summary>
    public const float GroundCorner = 8;

    /// <summary>The opacity of a player's line in a table once their ship is lost.</summary>
    public const float SunkOpacity = 0.62f;

    public static Shadow Lift => new(7, 2, Palette.Abyss.WithAlpha(0.34f));

    /// <summary>The back of a button, and of one that is chosen.</summary>
    public static Color Ink => Palette.Ink900.WithAlpha(0.74f);
    public static Color ChosenInk => Color.Lerp(Palette.Ink900, Palette.Signal, 0.2f).WithAlpha(0.9f);

    /// <summary>Calls back now and at each change of size, with whether the screen is so narrow that groups must move together.</summary>
    public static void FollowWidth(this IElement screen, Action<bool> place)
    {
        const float NarrowerThan = 1919;

        screen.RectTransform.SizeChanged += () => place(screen.RectTransform.Size.X < NarrowerThan);
        place(screen.RectTransform.Size.X is > 0 and < NarrowerThan);
    }

    public static Color ColorOf(Side side) => side switch { Side.Self => Palette.Self, Side.Ally => Palette.Ally, _ => Palette.Enemy };

    public static Color White(float opacity) => Color.White.WithAlpha(opacity);

    /// <summary>Seconds that are left: tenths only for the last ten.</summary>
    public static void WriteCountdown(this Text label, float seconds)
    {
        const float TenthsBelow = 9.95f;

        if (seconds < TenthsBelow)
            label.Write($"{seconds:0.0}");
        else
            label.Write($"{seconds:0}");
    }

    public static string NameOfItem(string itemId) =>
        ItemCatalogue.Shipped.FindAnyTier(itemId) is null ? "" : LocalizedString.GetValue(GetItemNameKey(itemId));

    public static Shape HudPlate(this IElement parent, Contour contour, float opacity = 0.76f) =>
        parent.Plate(Palette.Ink900.WithAlpha(opacity), contour).Bordered(White(0.26f), 1.5f);

    /// <summary>White text that stands straight on the sea.</summary>
    public static Text SeaLabel(this IElement parent, string text, TextStyle? style = null, Color? color = null) =>
        parent.Label(text, style, color ?? Color.White).Rimmed();

    /// <summary>A soft dark ground that fits its lines, so that they stay readable over masts, aircraft and smoke.</summary>
    public static Shape SeaGround(this IElement parent, Align across = Align.Center) =>
        parent.Plate(Palette.Abyss.WithAlpha(0.42f), GroundCorner).Shadowed(new Shadow(GroundCorner, 0, Palette.Abyss.WithAlpha(0.3f)))
            .AsColumn(padding: new Insets(GroundCorner, 2), across: across);

    /// <summary>A button that the focus skips, growing a little under the pointer and giving way when pressed.</summary>
    public static Button AsHudButton(this IElement element)
    {
        var button = element.Add(new Button { Navigable = false });
        button.Look += state => button.Transform.LocalScale = new Vector3(1 + 0.03f * state.Hover - 0.07f * state.Press);
        return button;
    }

    /// <summary>A small button with the key of an input action, which clicks it too.</summary>
    public static Button ActionButton(this IElement parent, string icon, string action, bool round = false)
    {
        var button = parent.IconButton(icon, round: round).WithKey(action).ClickedBy(action);
        button.Navigable = false;
        return button;
    }

    /// <summary>A round button that holds an input action down, and lights up while that action is.</summary>
    public static ReactiveOnSceenButton HoldButton(this IElement parent, string icon, string action)
    {
        var disc = parent.HudPlate(Contour.Round).Sized(84).Shadowed(Lift);
        var symbol = disc.Icon(icon, 39);
        disc.RectTransform.IsRound = true;
        return disc.Add(new ReactiveOnSceenButton
        {
            ActionName = action,
            Look = state =>
            {
                disc.Color = Color.Lerp(Palette.Ink900.WithAlpha(0.72f), Palette.Signal, state.Press);
                disc.Bordered(White(0.3f + 0.3f * Math.Max(state.Hover, state.Press)), 2);
                symbol.Color = Color.Lerp(White(1 - 0.7f * state.Disabled), Palette.OnSignal, state.Press);
            },
        });
    }

    /// <summary>A pill that warns: calm for a state such as being seen, red for what is about to hit.</summary>
    public static Shape Warning(this IElement parent, string icon, string textKey, bool urgent = false)
    {
        var pill = urgent
            ? parent.Plate(Palette.BadLo.WithAlpha(0.95f), Contour.Round).Bordered(White(0.4f), 1.5f)
            : parent.Plate(Palette.Ink900.WithAlpha(0.82f), Contour.Round).Bordered(Palette.Warn.WithAlpha(0.9f), 2);
        pill.Sized(0, 40).AsRow(8, new Insets(14, 0, 18, 0)).Icon(icon, 24, urgent ? Color.White : Palette.Warn);
        pill.Label("", TextStyle.Row).Says(textKey);
        return pill;
    }

    /// <summary>A ribbon that counts hits of one kind; the text is its number.</summary>
    public static Text Counter(this IElement parent, string icon, Color color)
    {
        var plate = parent.Plate(Palette.Ink900.WithAlpha(0.8f), Contour.Raked(5)).Bordered(color.WithAlpha(0.45f))
            .Sized(0, 44).AsRow(7, new Insets(14, 0, 18, 0));
        plate.Icon(icon, 25, color);
        return plate.Label("0", TextStyle.Figure(18));
    }

    /// <summary>A ribbon that tells what just happened; a great one has the signal colour.</summary>
    public static Shape Ribbon(this IElement parent, string icon, string textKey, string detail, bool great = false)
    {
        var plate = great
            ? parent.Plate(Palette.Signal.WithAlpha(0.95f), Contour.Raked(5)).BlendedTo(Palette.SignalLo.WithAlpha(0.9f), Blend.Right)
                .Sized(0, 46)
            : parent.Plate(Palette.Ink900.WithAlpha(0.7f), Contour.Raked(5)).Sized(0, 38);
        plate.Add(new LayoutElement { MinWidth = great ? 282 : 250 });
        plate.AsRow(9, new Insets(17, 0, 15, 0)).Icon(icon, great ? 26 : 21, great ? Palette.OnSignal : Palette.Warn);
        plate.Label("", great ? TextStyle.PanelTitle : TextStyle.Label, great ? Palette.OnSignal : null).Says(textKey).Grow();
        plate.Label("", TextStyle.Label, great ? Palette.OnSignal : Palette.Warn).Literal = detail;
        return plate;
    }
}
