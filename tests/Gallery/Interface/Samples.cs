using Vantor.Interface;

namespace Zeph.Gallery.Interface;

/// <summary>A page of samples, each on a card with its name.</summary>
static class Samples
{
    /// <summary>The page bears the name of its screen.</summary>
    public static RectTransform SampleGrid(this Canvas screen)
    {
        var page = screen.Plate(Palette.Ink900).Stretch().AsColumn(24, new Insets(40, 24));
        page.Label(screen.Object.Name, TextStyle.ScreenTitle);
        return page.Box().AsGrid(new Vector2(597, 296), spacing: 24);
    }

    public static Shape Sample(this IElement grid, string name)
    {
        var card = grid.Panel().AsColumn(12, 24);
        card.Label(name, TextStyle.SmallLabel, Palette.TextLow);
        return card;
    }
}
