using Vantor.Interface;

namespace Zeph.Hud.Widgets;

/// <summary>What floats over a ship: its side and class, name, hull and distance.</summary>
public sealed class ShipLabel : IElement
{
    readonly Bar _Hull;
    readonly Text _Distance;

    public ShipLabel(IElement parent, string icon, string name, Side side)
    {
        var color = HudKit.ColorOf(side);
        RectTransform = parent.Box(name).Sized(92, 8);
        var badge = this.Box("side").At(Anchor.Left, -20, 2, Anchor.Center);
        var plate = badge.Plate(Palette.Ink900.WithAlpha(0.84f), side == Side.Enemy ? 3 : Contour.Round).Bordered(color, 2);
        plate.Sized(side == Side.Enemy ? 23 : 26).Turned(side == Side.Enemy ? 45 : 0);
        badge.Icon(icon, 15, color);
        this.SeaLabel("").At(Anchor.TopLeft, 1, -1, Anchor.BottomLeft).Literal = name;
        _Hull = this.Plate(Palette.Abyss.WithAlpha(0.5f), 4).Stretch().Bar(color, 6, showsLoss: true).Stretch(1);
        _Distance = this.SeaLabel("", TextStyle.SmallLabel with { Tabular = true }).At(Anchor.Right, -5, 1, Anchor.Left);
    }

    public RectTransform RectTransform { get; }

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

    public void Show(float hull, float kilometres)
    {
        _Hull.Value = hull;
        _Distance.Write($"{kilometres:0.0} km");
    }
}
