/*
 * Turns a heading and a set of bearings into places along a strip, with the heading in the middle.
 * PlaceOf does this for both halves of the drawing: the Heading setter moves the text labels
 * directly, while BuildMesh draws ticks, contacts and the bow from the stored state when the mesh
 * is built. ShowContacts only replaces that state and marks the mesh as dirty.
 */
using Zeph.Localization;

namespace Zeph.Hud.Widgets;

/// <summary>
/// A band of bearings that slides under a fixed mark, with the ships that lie in those directions, and where a bow points.
/// </summary>
public sealed class CompassStrip : Graphic
{
    const float Width = 560;
    /// <summary>
    /// Half the width, 280 units, covers about 52 degrees, so roughly 104 degrees show at once.
    /// </summary>
    const float UnitsPerDegree = 5.4f;
    const int TickDegrees = 5;
    const int LabelDegrees = 15;

    static readonly string[] _Winds = ["N", "NE", "E", "SE", "S", "SW", "W", "NW"];

    readonly List<(float Bearing, Side Side)> _Contacts = [];
    readonly Text[] _Labels = new Text[360 / LabelDegrees];
    float? _Bow;

    public CompassStrip(IElement parent)
    {
        Frame = parent.Box("compass").Sized(Width, 62);
        Frame.Add(new KeepsSides());
        var window = Frame.Box("window").Along(Anchor.Top, 52).Add(new Mask { Softness = new Vector2(130, 0) });
        window.Plate(Palette.Abyss.WithAlpha(0.55f)).Stretch();
        Frame.Icon("triangle", 18, Palette.Signal).At(Anchor.Bottom, 0, -4);
        window.Box("strip").Stretch().Add(this);
        for (int i = 0; i < _Labels.Length; i++)
        {
            int bearing = i * LabelDegrees;
            // Multiples of 45 get the text of a wind, such as 90 / 45 = 2 for E; the others show
            // three digits, such as 015.
            _Labels[i] = bearing % 45 == 0
                ? this.SeaLabel("", TextStyle.Figure(18)).Says("Game/Compass/" + _Winds[bearing / 45])
                : this.SeaLabel($"{bearing:000}", TextStyle.SmallLabel);
        }

        // Runs the setter to place the labels, so it must come after the array is filled.
        Heading = 0;
    }

    /// <summary>Degrees from north, clockwise.</summary>
    public float Heading
    {
        get;
        set
        {
            Change(ref field, value);
            for (int i = 0; i < _Labels.Length; i++)
            {
                float x = PlaceOf(i * LabelDegrees);
                _Labels[i].Enabled = MathF.Abs(x) < Width / 2;
                _Labels[i].RectTransform.AnchoredPosition = new Vector2(x, -7);
            }
        }
    }

    /// <summary>The group of the whole compass, for placing it.</summary>
    public RectTransform Frame { get; }

    public void ShowContacts(ReadOnlySpan<(float Bearing, Side Side)> contacts, float? bow)
    {
        _Bow = bow;
        _Contacts.Clear();
        _Contacts.AddRange(contacts);
        MarkDirty();
    }

    protected override void BuildMesh(UiMesh mesh)
    {
        float top = RectTransform.Rect.Max.Y;
        for (int bearing = 0; bearing < 360; bearing += TickDegrees)
        {
            float x = PlaceOf(bearing);
            bool major = bearing % LabelDegrees == 0;
            if (MathF.Abs(x) < Width / 2)
                mesh.AddLine(new Vector2(x, top - 10), new Vector2(x, top - (major ? 21 : 16)), major ? 2.2f : 1.4f, HudKit.White(0.9f));
        }

        // Contacts are not tested against the width as the ticks are; the mask of the window cuts
        // them off.
        foreach (var (bearing, side) in _Contacts)
        {
            var place = new Vector2(PlaceOf(bearing), top - 8);
            if (side == Side.Enemy)
                mesh.AddIcon(Icons.Get("diamond"), place, 13, Palette.Enemy);
            else
                mesh.AddLine(place, place + new Vector2(0.01f, 0), 10, HudKit.ColorOf(side), roundEnds: true);
        }

        if (_Bow is { } bow)
            mesh.AddIcon(Icons.Get("mark_ally"), new Vector2(PlaceOf(bow), top - 8), 15, Palette.Self);
    }

    /// <summary>
    /// Zero for the heading itself, negative to the left. With a heading of 350, a bearing of 10
    /// lies 20 degrees to the right across north, so at 108.
    /// </summary>
    float PlaceOf(float bearing) => Maths.DeltaAngle(Heading, bearing) * UnitsPerDegree;
}
