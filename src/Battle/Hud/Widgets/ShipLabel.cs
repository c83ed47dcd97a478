namespace Zeph.Hud.Widgets;

/// <summary>
/// The label over a unit: side, class and hull, and for a ship its distance. It opens when aimed at, and a ship's then shows her names. The
/// label of a unit can stand for several units and then counts them. It has a dark plate, since the sky behind it is often whiter than any
/// text.
/// </summary>
public sealed class ShipLabel : Widget
{
    const float Margin = 8, BadgeRoom = 20, RowHeight = 24, CountRoom = 28;

    static readonly (Vector2 Closed, Vector2 Open) _ShipSizes = (new(152, RowHeight), new(236, 2 * RowHeight));
    static readonly (Vector2 Closed, Vector2 Open) _UnitSizes = (new(62, 16), new(96, 20));

    /// <summary>Room around the plate: half of the badge juts out on the left, and a unit's badge is higher than its plate.</summary>
    static readonly Vector2 _ShipSurroundings = new(18, 7), _UnitSurroundings = new(15, 10);

    readonly bool _IsShip;
    readonly Shape _Badge;
    readonly Icon _Class, _Marked;
    readonly Bar _Hull;
    readonly Text _Distance, _Count, _Captain, _Ship;
    readonly RectTransform _Track;
    readonly CanvasGroup _Names;
    Side? _Side;
    float _Openness, _WantedOpenness;

    /// <summary>Creates a label whose lower edge is on the middle of its parent.</summary>
    public ShipLabel(IElement parent, bool isShip = true)
    {
        _IsShip = isShip;
        parent.Plate(Palette.Ink900.WithAlpha(0.7f), 6).At(Anchor.Center, 0, 0, Anchor.Bottom).Add(this);
        var badge = this.Box("side").At(Anchor.Left, 0, 0, Anchor.Center);
        badge.LocalScale = new Vector3(isShip ? 1 : 0.8f);
        _Badge = badge.Plate(Palette.Ink900.WithAlpha(0.95f));
        _Class = badge.Icon("ship", 19);
        _Marked = this.Icon("marked", 26, Palette.Warn).Rimmed(Rim.Hard).At(Anchor.Right, -4, 0, Anchor.Left).Shown(false);

        var row = isShip ? this.Box("hull").Along(Anchor.Bottom, RowHeight) : this.Box("hull").Stretch();
        _Track = row.Box("track").Stretch(new Insets(BadgeRoom, 0, Margin, 0));
        _Hull = _Track.Bar(Color.White, 6, showsLoss: true).Along(Anchor.Center, 6);
        _Distance = row.Label("", TextStyle.Label with { Tabular = true }, Color.White).At(Anchor.Right, Margin).Shown(isShip);
        _Count = row.Label("", TextStyle.SmallLabel with { Tabular = true }, Color.White).At(Anchor.Right, Margin).Shown(false);

        var names = this.Box("names").Along(Anchor.Top, RowHeight, inwards: 2).AsRow(Margin, new Insets(BadgeRoom, 0, Margin, 0));
        _Names = names.Add(new CanvasGroup());
        _Captain = names.Label("", TextStyle.Label, Color.White).Shortened().Grow();
        _Ship = names.Label("", TextStyle.SmallLabel, Palette.TextMid);
        Resize();
    }

    /// <summary>The size of the label with the room that keeps it clear of its neighbours.</summary>
    public Vector2 Room => RectTransform.SizeDelta + (_IsShip ? _ShipSurroundings : _UnitSurroundings);

    /// <summary>Four corners around a locked target; size it to the target.</summary>
    public static RectTransform Brackets(IElement parent, Color color)
    {
        var frame = parent.Box("brackets");
        ReadOnlySpan<(Anchor Corner, float X, float Y)> corners =
            [(Anchor.TopLeft, 1, 1), (Anchor.TopRight, -1, 1), (Anchor.BottomLeft, 1, -1), (Anchor.BottomRight, -1, -1)];
        foreach (var (corner, x, y) in corners)
            frame.Icon("bracket", 26, color).Rimmed(Rim.Hard).At(corner, 13, 13, Anchor.Center).Transform.LocalScale = new Vector3(x, y, 1);
        return frame;
    }

    public void Identify(string icon, Side side)
    {
        if (_Class.IconName != icon)
            _Class.IconName = icon;
        if (_Side == side)
            return;

        _Side = side;
        bool isDiamond = side == Side.Enemy;
        var color = HudKit.ColorOf(side);
        _Class.Color = color;
        _Hull.Filling.Color = color;
        _Badge.Contour = isDiamond ? 3 : Contour.Round;
        _Badge.Bordered(color, 2).Sized(isDiamond ? 26 : 30).Turned(isDiamond ? 45 : 0);
    }

    /// <summary>The captain's name is another player's text, and is never read as markup.</summary>
    public void Describe(string captain, string ship, string distance, bool isMarked = false)
    {
        _Captain.Literal = captain;
        _Ship.Literal = ship;
        _Distance.Literal = distance;
        _Track.OffsetMax = new Vector2(-2 * Margin - _Distance.PreferredWidth, 0);
        _Marked.RectTransform.Object.Active = isMarked;
    }

    /// <summary>Shows how many units the label stands for, if there are several.</summary>
    public void ShowCount(int units)
    {
        bool isForMany = units > 1;
        if (isForMany)
            _Count.Write($"×{units}");
        if (isForMany == _Count.Object.Active)
            return;
        _Count.Shown(isForMany);
        _Track.OffsetMax = new Vector2(-Margin - (isForMany ? CountRoom : 0), 0);
        Resize();
    }

    /// <param name="seconds">Since it was last shown.</param>
    public void Show(float hull, bool isOpen, float seconds)
    {
        _Hull.Value = hull;
        _WantedOpenness = isOpen ? 1 : 0;
        if (_Openness == _WantedOpenness)
            return;
        _Openness = Maths.MoveTowards(_Openness, _WantedOpenness, seconds / Motion.Toggle);
        Resize();
    }

    /// <summary>Finishes all animations at once.</summary>
    public void Snap()
    {
        _Hull.Snap();
        _Openness = _WantedOpenness;
        Resize();
    }

    void Resize()
    {
        var (closed, open) = _IsShip ? _ShipSizes : _UnitSizes;
        float countRoom = _Count.Object.Active ? CountRoom : 0;
        RectTransform.SizeDelta = Vector2.Lerp(closed, open, Maths.SmoothStep(0, 1, _Openness)) + new Vector2(countRoom, 0);
        _Names.Alpha = Maths.InverseLerp(0.6f, 1, _Openness);
        _Names.Object.Active = _IsShip && _Openness > 0;
    }
}
