namespace Zeph.Shell.Port;

/// <summary>A coloured tile of the home screen that leads to a feature.</summary>
public sealed class PortTile : Widget
{
    /// <summary>The least width of the art on a tile that has its row to itself.</summary>
    const float WideArt = 150;

    const float FaintSymbol = 0.3f;

    Shape _Plate = null!, _Glow = null!;

    public required Button Button { get; init; }
    public required Text Title { get; init; }
    public required Text Subtitle { get; init; }

    /// <summary>The column of title and subtitle, for a bar or a countdown below them.</summary>
    public required RectTransform Lines { get; init; }

    /// <summary>The right half behind the lines, for a symbol or a picture.</summary>
    public required RectTransform Art { get; init; }

    /// <summary>Hidden until it gets a count.</summary>
    public required Badge Badge { get; init; }

    public Color Tint
    {
        set
        {
            _Plate.Color = Color.Lerp(Palette.Ink850, value, 0.14f);
            _Plate.BlendedTo(Color.Lerp(Palette.Ink850, value, 0.55f), Blend.Right);
            _Glow.Color = value.WithAlpha(0.55f);
        }
    }

    public static PortTile Build(IElement place, Color tint, Action? clicked, float height = 110)
    {
        var plate = place.Plate(Color.Clear, Metrics.PanelCorner).Shadowed(Shadow.Panel).Sized(0, height).Named("tile");
        var inside = plate.Box("inside").Stretch().Add(new Mask { Radius = Metrics.PanelCorner });
        var art = inside.Box("art").Stretch();
        art.AnchorMin = new Vector2(0.45f, 0);
        var glow = art.Plate(Color.Clear).Sized(2 * height).With(light => light.Blend = Blend.Glow);
        var hover = plate.Plate(Color.Clear, Metrics.PanelCorner).Stretch();
        var lines = plate.Column(4, new Insets(18, 13, 14, 10), across: Align.Start).Stretch();

        var button = plate.Add(new Button()).WithFocusRing(Metrics.PanelCorner);
        button.Clicked += clicked;
        button.Look += state => hover.Bordered(Palette.Line.WithAlpha(0.2f + 0.45f * state.Hover)).Color =
            Palette.Line.WithAlpha(0.1f * (state.Hover - state.Press));
        return plate.Add(new PortTile
        {
            _Plate = plate,
            _Glow = glow,
            Tint = tint,
            Button = button,
            Title = lines.Label("", TextStyle.PanelTitle).Shortened(),
            Subtitle = lines.Label("", TextStyle.Body).Shortened(),
            Lines = lines,
            Art = art,
            Badge = plate.Badge(0),
        });
    }

    /// <summary>Places a symbol in the middle of the light, or faintly behind the lines on a tile that shares its row.</summary>
    public Icon AddSymbol(string name)
    {
        var symbol = Art.Icon(name);
        var group = symbol.Add(new CanvasGroup());
        Art.SizeChanged += Place;
        return symbol;

        void Place()
        {
            bool isWide = Art.Size.X >= WideArt;
            group.Alpha = isWide ? 1 : FaintSymbol;
            if (isWide)
                symbol.Sized(60).At(Anchor.Center);
            else
                symbol.Sized(84).At(Anchor.BottomRight, -12, -12);
        }
    }
}
