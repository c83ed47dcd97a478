/*
 * Lays out a ship's card once in the constructor, with empty texts and clear colours, and leaves
 * what depends on the ship to Setup, which has to follow. Setup finds the ship in the shipped
 * catalogue, derives one tint from whether there is a price, and stores the callback. The button
 * gets a single handler that calls whatever callback is stored at that moment, so a second Setup
 * replaces the action instead of adding another.
 */
using Zeph.Cards;
using Zeph.Items;
using static Zeph.Localization.Constants.MenuStringKeys;
using static Zeph.Localization.Constants.SharedStringKeys;

namespace Zeph.FirstShip;

/// <summary>The card of a ship that a new player can choose: her picture, her name, and in a few words what she is good at.</summary>
public sealed class SelectShipWidget : Widget
{
    public const float Width = 328, Height = 244;

    const float Margin = 16, Lift = 8, MottoLine = 22;

    readonly Shape _Background, _Glow, _Foot, _PriceTag;
    readonly ItemPicture _ItemIcon;
    readonly Icon _ItemTypeIcon;
    readonly NavyFlag _Flag;
    readonly Text _ItemNameText, _ClassText, _MottoText, _PriceText;
    Action? _ClickCallback;

    public SelectShipWidget(IElement parent, UIIconsProviderService icons)
    {
        parent.Box("ship").Sized(Width, Height).Add(this);

        // The row is not mirrored, so that the ships keep their order in every language. Each card mirrors itself again, like the rest of
        // the screen.
        _Background = this.Plate(Palette.Ink850, Contour.Card).Shadowed(Shadow.Panel).Stretch()
            .With(face => face.Add(new KeepsSides()));
        // The glow and the foot stay clear until Setup gives them the ship's tint.
        _Glow = _Background.Plate(Color.Clear).Stretch().With(glow => glow.Blend = Blend.Glow);
        _ItemIcon = icons.Picture(_Background).Stretch(new Insets(Margin, 34, Margin, 78));
        _Foot = _Background.Box("foot").Along(Anchor.Bottom, 5).Add(new Mask())
            .Plate(Color.Clear, Metrics.ButtonCorner).Along(Anchor.Bottom, 24);

        var kind = _Background.Row(8).At(Anchor.TopLeft, Margin, 14);
        _Flag = new NavyFlag(kind);
        _ItemTypeIcon = kind.Icon("ship", 22);
        _ClassText = kind.Label("");

        var lines = _Background.Column(2).Along(Anchor.Bottom, 0, 18, Margin);
        var title = lines.Row(8);
        _ItemNameText = title.Label("", TextStyle.ScreenTitle).Grow();
        _PriceTag = title.Plate(Palette.Paid, Contour.Raked(4)).Sized(0, 28).AsRow(padding: new Insets(14, 0));
        _PriceText = _PriceTag.Label("", TextStyle.Figure(16), Palette.OnPaid);
        _MottoText = lines.Label("", TextStyle.Body, Palette.TextMid).Sized(0, MottoLine).With(text => text.Overflow = TextOverflow.Shrink);

        var light = _Background.Plate(Color.Clear, Contour.Card).Stretch();
        Button = this.Add(new Button()).WithFocusRing(Contour.Card);
        Button.Clicked += () => _ClickCallback?.Invoke();
        Button.Look += state =>
        {
            // Border and fill both scale with the hover state, so at zero they are fully
            // transparent and the layer needs no hiding. At full hover the fill reaches an alpha
            // of 0.1.
            light.Bordered(Palette.SignalHi.WithAlpha(state.Hover), 2).Color = Palette.Line.WithAlpha(0.1f * state.Hover);
            // Hovering shifts the card by Lift and pressing takes the shift back: 8 at full hover,
            // 4 when half pressed, 0 when fully pressed. Only the background moves, not the widget
            // that holds the button.
            _Background.RectTransform.AnchoredPosition = new Vector2(0, Lift * state.Hover * (1 - state.Press));
        };
    }

    public Button Button { get; }

    /// <param name="price">Null for a ship that is free.</param>
    /// <param name="clicked">Without it the card cannot be pressed.</param>
    public void Setup(string modelId, string? price, Action? clicked)
    {
        // The id must be in the shipped catalogue; if Find gives null, this line throws.
        var definition = ItemCatalogue.Shipped.Find(modelId)!.Definition;
        // The price alone decides between the free and the paid look, so an empty string would
        // still count as paid.
        var tint = price is null ? Palette.Ally : Palette.Paid;
        _Background.BlendedTo(Color.Lerp(Palette.Ink900, tint, 0.1f)).Bordered(tint.WithAlpha(0.55f));
        _Background.Color = Color.Lerp(Palette.Ink850, tint, 0.2f);
        _Glow.Color = tint.WithAlpha(0.35f);
        _Foot.Color = tint;

        _ItemIcon.Show(modelId);
        _ItemNameText.Says(GetItemNameKey(modelId));
        _MottoText.Says("StartShip/Motto/" + modelId);
        _ClassText.Says(GetShipTypeNameKey(definition.ItemPreviewType.ToString()));
        _ItemTypeIcon.IconName = GameIcons.OfItem(modelId);

        _Flag.Show(definition.Fraction);
        _PriceTag.Shown(price is not null);
        _PriceText.Value = price ?? "";

        _ClickCallback = clicked;
        Button.Interactable = clicked is not null;
    }
}
