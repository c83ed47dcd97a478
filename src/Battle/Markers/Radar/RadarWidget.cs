using System.Threading.Tasks;
using Quill.UI.Markers;
using SkiaSharp;
using Zeph.Hud.Widgets;
using Zeph.Localization;
using Zeph.Models.Floating;
using Zeph.Models.Land;

namespace Zeph.Markers.Radar;

/// <summary>
/// The chart around the player's unit: the map, painted once and moved beneath it, the cone of the view, and the circle within which
/// enemies see the unit. Units and projectiles are markers on its canvases.
/// </summary>
public sealed class RadarWidget : Widget, ISceneSetting
{
    const float Side = 288, Corner = 14;

    /// <summary>The rim is far enough inside the frame for an icon on it to be whole.</summary>
    const float RimDiameter = Side - 24;
    const float UnitsAMetre = RimDiameter / 2 / MinimapService.RadarDistance;

    /// <summary>Metres: of map beyond the border, for a ship that lies there, and between the lines of the grid.</summary>
    const float MinimapBorderRange = 432, GridSpacing = 125;

    const float ShoreWidth = 1.5f;

    /// <summary>The rate, per second, at which the circle follows its distance.</summary>
    const float CircleDamping = 2;

    readonly RectTransform _MainContainer, _Map;
    readonly Ring _View, _Circle;
    readonly Text _DetectionDistance;

    public RadarWidget(IElement panel)
    {
        panel.Plate(Palette.Chart.WithAlpha(0.9f), Corner).BlendedTo(Palette.ChartDeep.WithAlpha(0.92f)).Sized(Side)
            .Shadowed(new Shadow(12, 4, Color.Black.WithAlpha(0.35f))).Named("radar").At(Anchor.TopRight, 40, 24).Add(this);
        _MainContainer = this.Box("window").Stretch().Add(new Mask { Radius = Corner }).Box("turned").Sized(RimDiameter);
        _MainContainer.Add(new KeepsSides());
        _Map = _MainContainer.Box("map");
        _MainContainer.Ring(RimDiameter, 1, Palette.Line.WithAlpha(0.3f));
        _View = _MainContainer.Ring(RimDiameter, RimDiameter / 2, HudKit.White(0.3f)).With(view => view.Fade = 0.87f);
        _Circle = _MainContainer.Ring(0, 1.5f, Palette.Warn.WithAlpha(0.8f));
        foreach (var layers in MarkerLayers.OnMinimap)
            _MainContainer.Box("markers").Stretch().Add(new MarkerCanvas { LayerMask = layers });

        this.Plate(Color.Clear, Corner).Bordered(Palette.Line.WithAlpha(0.45f), 1.5f).Stretch();
        DistanceOfView = this.Box("distance of view").Stretch();
        DistanceOfView.SeaLabel("", TextStyle.SmallLabel, Palette.Warn).At(Anchor.BottomLeft, 10, 8)
            .Says("Game/Hud/SeenFrom");
        _DetectionDistance = DistanceOfView.SeaLabel("", TextStyle.SmallLabel with { Tabular = true })
            .At(Anchor.BottomRight, 10, 8);
        Ping = new PingView(this).At(Anchor.TopLeft, 10, 8);
    }

    public RectTransform DistanceOfView { get; }
    public PingView Ping { get; }

    /// <param name="angle">Degrees by which the whole chart is turned.</param>
    public void Init(MapLayout map, float angle)
    {
        _MainContainer.Turned(angle);
        _Map.Sized((map.Size + 2 * MinimapBorderRange) * UnitsAMetre);

        // The chart is painted as the match begins, and that frame should not have to find the coasts as well.
        var coasts = Task.Run(() => Coastlines.Of(map));
        _Map.Add(new Painting { Painter = (canvas, size) => Paint(canvas, size, map, coasts.Result) });
    }

    /// <summary>Without a controlled unit there is no view from it, and no distance at which it is seen.</summary>
    public void ShowUnit(bool isThere)
    {
        _View.Shown(isThere);
        _Circle.Shown(isThere);
    }

    public void UpdateMapPosition(Vector3 position) => _Map.AnchoredPosition = -position.XZ() * UnitsAMetre;

    public void ShowDetectionDistance(float metres, string text)
    {
        _DetectionDistance.Literal = text;
        float wanted = Maths.Clamp(2 * metres * UnitsAMetre, 0, RimDiameter);
        float shown = _Circle.RectTransform.SizeDelta.X;
        _Circle.RectTransform.SizeDelta = new Vector2(shown > 0 ? Maths.Lerp(shown, wanted, CircleDamping * FrameSeconds) : wanted);
    }

    /// <summary>Both in degrees.</summary>
    public void ShowView(float bearing, float width)
    {
        _View.From = bearing - width / 2;
        _View.Sweep = width;
    }

    static void Paint(SKCanvas canvas, Vector2 size, MapLayout map, List<Vector2[]> coasts)
    {
        canvas.Translate(size.X / 2, size.Y / 2);
        using var grid = new SKPaint { Color = Skia(Palette.Line.WithAlpha(0.12f)), IsStroke = true, StrokeWidth = 1 };
        for (float line = 0; line < size.X / 2; line += GridSpacing * UnitsAMetre)
            canvas.DrawRect(new SKRect(-line, -size.Y, line, size.Y), grid);
        for (float line = 0; line < size.Y / 2; line += GridSpacing * UnitsAMetre)
            canvas.DrawRect(new SKRect(-size.X, -line, size.X, line), grid);

        // Islands that overlap are one piece of land, so all shores are drawn first, and the land covers their inner half.
        using var rounding = SKPathEffect.CreateCorner(8);
        using var land = new SKPaint { Color = Skia(Palette.Land), IsAntialias = true, PathEffect = rounding };
        using var shore = new SKPaint
        {
            Color = Skia(Palette.Shore),
            IsAntialias = true,
            PathEffect = rounding,
            IsStroke = true,
            StrokeWidth = 2 * ShoreWidth,
        };
        using var outlines = new SKPathBuilder();
        foreach (var coast in coasts.Concat(Coastlines.OfWalls(map)))
            outlines.AddPoly([.. coast.Select(point => new SKPoint(point.X * UnitsAMetre, -point.Y * UnitsAMetre))], true);
        foreach (var iceberg in map.Floats.Where(thing => thing.Form == FloatForm.Iceberg))
            outlines.AddCircle(iceberg.Place.X * UnitsAMetre, -iceberg.Place.Y * UnitsAMetre, iceberg.Radius * UnitsAMetre);
        using var path = outlines.Detach();
        canvas.DrawPath(path, shore);
        canvas.DrawPath(path, land);

        float half = map.Size / 2 * UnitsAMetre;
        var sea = new SKRect(-half, -half, half, half);
        using var border = new SKPaint
        {
            Color = Skia(Palette.Warn.WithAlpha(0.6f)),
            IsAntialias = true,
            IsStroke = true,
            StrokeWidth = 1.5f,
        };
        canvas.DrawRect(sea, border);
        canvas.ClipRect(sea, SKClipOperation.Difference);
        canvas.DrawColor(Skia(Palette.Abyss.WithAlpha(0.5f)), SKBlendMode.SrcOver);
    }

    static SKColor Skia(Color color) => (SKColor)new SKColorF(color.R, color.G, color.B, color.A);
}
