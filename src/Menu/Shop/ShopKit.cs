namespace Zeph.Shop;

/// <summary>What the cards of the shop have in common.</summary>
static class ShopKit
{
    /// <summary>Makes a whole card clickable, except for what is added to it later. Keys skip this button for the card's own one.</summary>
    public static Button MakeClickable(this IElement card, Contour contour, Action clicked)
    {
        var light = card.Plate(Color.Clear, contour).Stretch().Named("light");
        var button = light.Add(new Button { Navigable = false });
        button.Clicked += clicked;
        button.Look += state =>
        {
            light.Color = Color.Lerp(Palette.Line.WithAlpha(0.08f * state.Hover), Palette.Ink900.WithAlpha(0.3f), state.Press);
            light.BorderColor = Palette.TextHi.WithAlpha(0.6f * state.Hover);
        };
        return button;
    }

    /// <summary>Gives an element a share of its row's width, whatever it holds.</summary>
    public static T ShareWidth<T>(this T element, float share = 1) where T : IElement
    {
        var layout = element.RectTransform.Object.GetOrAdd<LayoutElement>();
        layout.PreferredWidth = 0;
        layout.FlexibleWidth = share;
        return element;
    }
}
