/*
 * Draws the minimap in layers: painted land at the bottom, then the map border, the rings around
 * the player's ship and the marks of ships, with a frame and grid labels on top. The constructor
 * builds all of it, and the Show methods then update only the moving parts. Places come in as
 * shares of the chart and pass through Local, while PaintLand does its own conversion for the
 * canvas. ShowShips fills the list that the nested graphic reads when it builds its mesh.
 */
using SkiaSharp;
using Vantor.Interface;

namespace Zeph.Hud.Widgets;

/// <summary>A ship on the chart. Places on the chart run from 0 to 1, from its south-west corner.</summary>
/// <param name="LastSeen">Out of sight now: only its outline stays where it was.</param>
public readonly record struct ChartMark(Vector2 Place, float Heading, Side Side, bool LastSeen = false);

/// <summary>The minimap. Skia paints the islands once; ships, ranges and the view are quads.</summary>
public sealed class SeaChart : IElement
{
    const float Width = 288;
    const float Corner = 14;
    const int Squares = 6;

    readonly Shape _Border;
    readonly RectTransform _Own;
    readonly Ring _View;
    readonly Ring _Sight;
    readonly Ring _SeenFrom;
    readonly Marks _Marks;

    /// <param name="coasts">The outline of each island.</param>
    /// <param name="scale">What stands in the corner, like "6 km".</param>
    public SeaChart(IElement parent, IReadOnlyList<Vector2[]> coasts, string scale)
    {
        RectTransform = parent.Plate(Palette.Chart.WithAlpha(0.9f), Corner).BlendedTo(Palette.ChartDeep.WithAlpha(0.92f)).Sized(Width)
            .Shadowed(new Shadow(12, 4, Color.Black.WithAlpha(0.35f))).Solid().Named("chart").RectTransform;
        // The mask has the plate's corner radius, so land, rings and marks are cut off at the
        // rounded edge. The frame and labels hang on the chart itself, outside the mask.
        var window = this.Box("window").Stretch().Add(new Mask { Radius = Corner });
        window.Box("land").Stretch().Add(new Painting { Painter = (canvas, _) => PaintLand(canvas, coasts) });
        // Stays hidden until ShowBorder gives it a size.
        _Border = window.Plate(Color.Clear, 2).Bordered(Palette.Warn.WithAlpha(0.6f), 1.5f).Shown(false);
        // Parent of the three rings, so that moving this one box keeps them centred on the ship.
        _Own = window.Box("own ship");
        _View = _Own.Ring(300, 150, HudKit.White(0.3f)).With(view => view.Fade = 0.87f);
        _Sight = _Own.Ring(0, 1.6f, Palette.Signal.WithAlpha(0.9f)).With(sight => sight.Gap = 0.45f);
        _SeenFrom = _Own.Ring(0, 1.5f, Palette.Warn.WithAlpha(0.75f));
        _Marks = window.Box("marks").Stretch().Add(new Marks());

        this.Plate(Color.Clear, Corner).Bordered(Palette.Line.WithAlpha(0.45f), 1.5f).Stretch();
        for (int i = 0; i < Squares; i++)
        {
            // The centre of a square: with squares of 48 units, the first label sits at 24 and the
            // last at 264. Letters name the columns from the left, numbers the rows from the top.
            float middle = (i + 0.5f) * Width / Squares;
            this.Label($"{(char)('A' + i)}", TextStyle.KeyCap, HudKit.White(0.55f)).At(Anchor.TopLeft, middle, 11, Anchor.Center);
            this.Label($"{i + 1}", TextStyle.KeyCap, HudKit.White(0.55f)).At(Anchor.TopLeft, 9, middle, Anchor.Center);
        }

        this.Label(scale, TextStyle.KeyCap, HudKit.White(0.75f)).At(Anchor.BottomRight, 10, 6);
    }

    public RectTransform RectTransform { get; }

    /// <summary>Where the player looks, how far the ship sees and from how far it is seen, in shares of the chart.</summary>
    public void ShowView(Vector2 place, float bearing, float fieldOfView, float sight, float seenFrom)
    {
        const float DashPitch = 11;

        // The view's arc begins half a field of view before the bearing, so a bearing of 90 with a
        // field of 40 covers 70 to 110.
        _Own.AnchoredPosition = Local(place);
        (_View.From, _View.Sweep) = (bearing - fieldOfView / 2, fieldOfView);
        // The sight is a radius, hence the doubling for the size. The number of dashes follows the
        // circumference, which keeps their pitch near 11 units: a sight of 0.25 has a radius of 72
        // and gets 41 dashes.
        _Sight.Sized(2 * sight * Width).Pieces = Maths.RoundToInt(MathF.Tau * sight * Width / DashPitch);
        _SeenFrom.Sized(2 * seenFrom * Width);
    }

    /// <summary>Draws the map's border as a square around the middle, with this share of the chart's side.</summary>
    public void ShowBorder(float share) => _Border.Sized(share * Width).Shown(true);

    public void ShowShips(ReadOnlySpan<ChartMark> ships)
    {
        // The span can't be kept in a field, so its marks are copied into the list. Without
        // MarkDirty the mesh would still show the previous ships.
        _Marks.Ships.Clear();
        _Marks.Ships.AddRange(ships);
        _Marks.MarkDirty();
    }

    /// <summary>
    /// An offset from the chart's middle: (0.5, 0.5) gives zero and (1, 0), the south-east corner,
    /// gives (144, -144).
    /// </summary>
    static Vector2 Local(Vector2 place) => (place - new Vector2(0.5f)) * Width;

    static void PaintLand(SKCanvas canvas, IReadOnlyList<Vector2[]> coasts)
    {
        using var grid = new SKPaint { Color = Skia(Palette.Line.WithAlpha(0.12f)) };
        // Draws only the inner lines, at 48, 96, 144, 192 and 240; the outer edge has the frame.
        for (float line = Width / Squares; line < Width; line += Width / Squares)
        {
            canvas.DrawLine(line, 0, line, Width, grid);
            canvas.DrawLine(0, line, Width, line, grid);
        }

        // Fill and stroke share this effect, so that the shore follows the same rounded corners as
        // the land.
        using var rounding = SKPathEffect.CreateCorner(8);
        using var land = new SKPaint { Color = Skia(Palette.Land), IsAntialias = true, PathEffect = rounding };
        using var shore =
            new SKPaint { Color = Skia(Palette.Shore), IsAntialias = true, PathEffect = rounding, IsStroke = true, StrokeWidth = 1.5f };
        foreach (var coast in coasts)
        {
            using var outline = new SKPathBuilder();
            // Canvas rows count downwards while places count from the south, so Y is flipped: a
            // point at 0.75 lands at 72 from the top.
            outline.AddPoly([.. coast.Select(point => new SKPoint(point.X * Width, (1 - point.Y) * Width))], true);
            using var path = outline.Detach();
            canvas.DrawPath(path, land);
            canvas.DrawPath(path, shore);
        }

        static SKColor Skia(Color color) => (SKColor)new SKColorF(color.R, color.G, color.B, color.A);
    }

    sealed class Marks : Graphic
    {
        public List<ChartMark> Ships { get; } = [];

        protected override void BuildMesh(UiMesh mesh)
        {
            foreach (var (place, heading, side, lastSeen) in Ships)
            {
                // Being out of sight outranks the side in the choice of icon, but the colour still
                // tells the side. The player's own ship takes the ally's icon.
                var icon = Icons.Get(lastSeen ? "mark_lost" : side == Side.Enemy ? "mark_enemy" : "mark_ally");
                var color = HudKit.ColorOf(side).WithAlpha(lastSeen ? 0.75f : 1);
                mesh.AddIcon(icon, Local(place), 18, color, lastSeen ? Rim.None : Rim.Hard, heading);
            }
        }
    }
}
