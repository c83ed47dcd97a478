using Vantor.Drawing;

namespace Vantor.Interface;

/// <summary>
/// The kit for building screens. Each noun makes a child in the house style and returns it; each adjective changes a thing and
/// returns the same. A size of 0 leaves that axis to the content or to the row or column around it.
/// <code>
/// var panel = Ui.Screen("Pause").Panel().At(Anchor.Center).Sized(560, 0).AsColumn(spacing: 16, padding: 24);
/// panel.Label("Leave the battle?", TextStyle.WindowTitle);
/// panel.Button("Leave", Leave, ButtonKind.Danger);
/// </code>
/// </summary>
public static partial class Ui
{
    /// <summary>Above every ordinary window.</summary>
    public const int MenuOrder = 40_000;
    public const int TooltipOrder = 41_000;

    /// <summary>A canvas that fills the window.</summary>
    public static Canvas Screen(string name, int order = 0, SceneObject? parent = null) =>
        Root(name, parent).Object.Add(new Canvas { Order = order });

    /// <summary>A canvas that lies flat in the world, its top towards +z, with this many metres to each unit.</summary>
    public static WorldCanvas OnWater(string name, Vector2 size, float metresPerUnit, SceneObject? parent = null)
    {
        var root = Root(name, parent).Sized(size.X, size.Y);
        root.LocalEuler = new Vector3(90, 0, 0);
        root.LocalScale = new Vector3(metresPerUnit);
        return root.Add(new WorldCanvas());
    }

    /// <summary>A bare rectangle: the root of a widget's template.</summary>
    public static RectTransform Root(string name, SceneObject? parent = null) =>
        (RectTransform)new SceneObject(name, parent, new RectTransform()).Transform;

    /// <summary>An empty rectangle in the middle of its parent.</summary>
    public static RectTransform Box(this IElement parent, string name = "box") => Root(name, parent.RectTransform.Object);

    /// <summary>Adds a component to the element's object and returns the component.</summary>
    public static T Add<T>(this IElement element, T component) where T : Component => element.RectTransform.Object.Add(component);

    public static Shape Plate(this IElement parent, Color color, Contour contour = default) =>
        parent.Box("plate").Add(new Shape { Color = color, Contour = contour });

    public static Shape Disc(this IElement parent, Color color, float diameter) => parent.Plate(color, Contour.Round).Sized(diameter);

    /// <summary>The dark glass that windows are made of. It blocks the pointer from things behind it.</summary>
    public static Shape Panel(this IElement parent, float opacity = 0.86f) => parent
        .Plate(Palette.Ink800.WithAlpha(opacity), Metrics.PanelCorner).BlendedTo(Palette.Ink900.WithAlpha(Math.Min(1, opacity + 0.04f)))
        .Bordered(Palette.Line.WithAlpha(0.13f)).Shadowed(Shadow.Panel).CatchingPointer().Named("panel");

    /// <summary>Darkens and blocks everything behind a window.</summary>
    public static Shape Shade(this IElement parent, float opacity = 0.66f) =>
        parent.Plate(Palette.Abyss.WithAlpha(opacity)).Stretch().CatchingPointer().Named("shade");

    /// <summary>A shade that fades away from one edge, so that text there stays legible over the picture.</summary>
    public static Shape EdgeShade(this IElement parent, Anchor edge, float depth = 160, float opacity = 0.8f)
    {
        bool first = edge is Anchor.Top or Anchor.Left;
        return parent.Plate(Palette.Abyss.WithAlpha(first ? opacity : 0)).Along(edge, depth)
            .BlendedTo(Palette.Abyss.WithAlpha(first ? 0 : opacity), edge is Anchor.Top or Anchor.Bottom ? Blend.Down : Blend.Right);
    }

    /// <summary>The back of something that a player can own, in the colour of its rarity.</summary>
    public static Shape Card(this IElement parent, Color rarity)
    {
        var card = parent.Plate(Color.Lerp(Palette.Ink800, rarity, 0.12f), Contour.Card).BlendedTo(Color.Lerp(Palette.Ink850, rarity, 0.4f))
            .Bordered(rarity.WithAlpha(0.55f)).Shadowed(Shadow.Button).Named("card");
        card.Plate(rarity.WithAlpha(0.5f)).Stretch().Blend = Blend.Glow;
        var foot = card.Box("foot").Along(Anchor.Bottom, 5).Add(new Mask());
        foot.Plate(rarity, Metrics.ButtonCorner).Along(Anchor.Bottom, 24);
        return card;
    }

    public static Shape Divider(this IElement parent) => parent.Plate(Palette.Line.WithAlpha(0.16f)).Sized(0, 1);

    /// <summary>One line of text, which may hold <see cref="Markup"/>.</summary>
    public static Text Label(this IElement parent, string text, TextStyle? style = null, Color? color = null) =>
        parent.Box("text").Add(new Text { Value = text, Style = style ?? TextStyle.Label, Color = color ?? Palette.TextHi });

    /// <summary>Running text that wraps.</summary>
    public static Text Paragraph(this IElement parent, string text, TextStyle? style = null, Color? color = null)
    {
        var paragraph = parent.Label(text, style ?? TextStyle.Body, color ?? Palette.TextMid);
        paragraph.Overflow = TextOverflow.Wrap;
        paragraph.VerticalAlignment = VerticalAlign.Top;
        return paragraph;
    }

    /// <summary>An icon; goods come in their own colour.</summary>
    public static Icon Icon(this IElement parent, string name, float size = 24, Color? color = null) =>
        parent.Box("icon").Sized(size).Add(new Icon { IconName = name, Color = color ?? Palette.OfGood(name) ?? Palette.TextHi });

    public static Image Image(this IElement parent, Texture? texture) => parent.Box("image").Add(new Image { Texture = texture });

    public static Ring Ring(this IElement parent, float diameter, float thickness, Color color) =>
        parent.Box("ring").Sized(diameter).Add(new Ring { Thickness = thickness, Color = color });

    public static Spinner Spinner(this IElement parent, float diameter = 24, Color? color = null) =>
        parent.Box("spinner").Sized(diameter).Add(new Spinner { Thickness = diameter / 8, Color = color ?? Palette.Signal });

    /// <param name="showsLoss">For health: what was lost stays white for a moment.</param>
    public static Bar Bar(this IElement parent, Color color, float height = 8, bool showsLoss = false)
    {
        float radius = Math.Min(height / 2, 4);
        var track = parent.Plate(Palette.Abyss.WithAlpha(0.72f), radius).Bordered(Color.White.WithAlpha(0.1f)).Sized(0, height)
            .Named("bar");
        var loss = showsLoss ? track.Plate(Color.White.WithAlpha(0.75f), radius).Stretch() : null;
        return track.Add(new Bar { Loss = loss, Filling = track.Plate(color, radius).Stretch() });
    }

    /// <summary>A badge on the top right corner; a dot until it gets a count.</summary>
    public static Badge Badge(this IElement parent, int? count = null)
    {
        var plate = parent.Plate(Palette.BadLo, Contour.Round).Bordered(Palette.Ink900, 2)
            .At(Anchor.TopRight, 3, 3, pivot: Anchor.Center).AsRow(padding: new Insets(8, 0), along: Align.Center).Named("badge");
        var badge = plate.Add(new Badge { Number = plate.Label("", TextStyle.Figure(14), Color.White) });
        badge.Count = count;
        return badge;
    }

    /// <param name="key">See <see cref="KeyHint.Key"/>.</param>
    /// <param name="onGamepad">See <see cref="KeyHint.OnGamepad"/>.</param>
    public static KeyHint KeyCap(this IElement parent, string key, float height = 22, string? onGamepad = null)
    {
        var holder = parent.Box("key").AsRow();
        var cap = holder.Plate(Palette.Ink900.WithAlpha(0.86f), Metrics.KeyCorner).Bordered(Palette.Line.WithAlpha(0.5f))
            .Sized(0, height).AsRow(padding: new Insets(height * 0.2f, 0, height * 0.2f, 1), along: Align.Center);
        cap.Add(new LayoutElement { MinWidth = height });
        cap.Plate(Palette.Line.WithAlpha(0.35f)).Along(Anchor.Bottom, 1, 2, margin: 4);
        var caption = cap.Label("", TextStyle.SmallLabel);
        return holder.Add(new KeyHint { Key = key, OnGamepad = onGamepad, Cap = cap.Object, Caption = caption });
    }

    /// <summary>A window in the house style, as high as its body.</summary>
    /// <param name="close">Without it there is no close button.</param>
    public static WindowFrame Window(this IElement parent, string title, float width = 560, Action? close = null)
    {
        var plate = parent.Plate(Palette.Ink800, Metrics.WindowCorner).BlendedTo(Palette.Ink900).Bordered(Palette.Line.WithAlpha(0.22f))
            .Shadowed(Shadow.Window).CatchingPointer().Sized(width, 0).AsColumn().Named("window");
        var head = plate.Row(12, new Insets(32, 16, 20, 8)).Sized(0, 76);
        var heading = head.Label(title, TextStyle.WindowTitle).Shortened().Grow();
        if (close is not null)
        {
            head.KeyCap("Esc");
            head.IconButton("close", close, 52);
        }

        var body = plate.Column(16, new Insets(32, 0, 32, 24)).Grow();
        var footer = plate.Row(12, new Insets(32, 0), Align.End).Sized(0, 84);
        footer.Divider().Along(Anchor.Top, 1);
        return new WindowFrame(plate, heading, body, footer);
    }
}
