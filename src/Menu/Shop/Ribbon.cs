namespace Zeph.Shop;

/// <summary>The small raked plates that say a word about a card.</summary>
static class Ribbon
{
    public static Shape Plate(IElement parent, Color color, float height = 28) =>
        parent.Plate(color, Contour.Raked(Metrics.KeyCorner)).Sized(0, height).AsRow(padding: new Insets(height / 2, 0)).Named("ribbon");

    public static Shape Saying(IElement parent, string key, Color color) =>
        Plate(parent, color).With(plate => plate.Label("", TextStyle.SmallLabel, Palette.Ink900).Says(key));
}
