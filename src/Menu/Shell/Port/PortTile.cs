namespace Zeph.Shell.Port;

/// <summary>A coloured tile of the home screen that leads to a feature.</summary>
public sealed class PortTile : Widget
{
    /// <summary>The least width of the art on a tile that has its row to itself.</summary>
    const float WideArt = 150;

    const float FaintSymbol = 0.3f;

    readonly Shape _Plate, _Glow;

    public PortTile(IElement place, Color tint, Action? clicked, float height = 110)
    {
        _Plate = place.Plate(Color.Clear, Metrics.PanelCorner).Shadowed(Shadow.Panel).Sized(0, height).Named("tile");
        _Plate.Add(this);
        var inside = _Plate.Box("inside").Stretch().Add(new Mask { Radius = Metrics.PanelCorner });
        Art = inside.Box("art").Stretch();
        Art.AnchorMin = new Vector2(0.45f, 0);
        _Glow = Art.Plate(Color.Clear).Sized(2 * height).With(light => light.Blend = Blend.Glow);
        var hover = _Plate.Plate(Color.Clear, Metrics.PanelCorner).Stretch();
        Lines = _Plate.Column(4, new Insets(18, 13, 14, 10), across: Align.Start).Stretch();

        Button = _Plate.Add(new Button()).WithFocusRing(Metrics.PanelCorner);
        Button.Clicked += clicked;
        Button.Look += state => hover.Bordered(Palette.Line.WithAlpha(0.2f + 0.45f * state.Hover)).Color =
            Palette.Line.WithAlpha(0.1f * (state.Hover - state.Press));
        Tint = tint;
        Title = Lines.Label("", TextStyle.PanelTitle).Shortened();
        Subtitle = Lines.Label("", TextStyle.Body).Shortened();
        Badge = _Plate.Badge(0);
    }

    public Button Button { get; }
    public Text Title { get; }
    public Text Subtitle { get; }

    /// <summary>The column of title and subtitle, for a bar or a countdown below them.</summary>
    public RectTransform Lines { get; }

    /// <summary>The right half behind the lines, for a symbol or a picture.</summary>
    public RectTransform Art { get; }

    /// <summary>The badge is hidden until it gets a count.</summary>
    public Badge Badge { get; }

    public Color Tint
    {
        set
        {
            _Plate.Color = Color.Lerp(Palette.Ink850, value, 0.14f);
            _Plate.BlendedTo(Color.Lerp(Palette.Ink850, value, 0.55f), Blend.Right);
            _Glow.Color = value.WithAlpha(0.55f);
        }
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
