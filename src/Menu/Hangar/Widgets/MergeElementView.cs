/*
 * Stacks two layers in one place, a dashed free slot and a card, and SetState decides which of
 * them is seen. The owner fills Card itself; the state changes only visibility and opacity.
 */
using Zeph.Cards;

namespace Zeph.Hangar.Widgets;

/// <summary>One of the three places of a merge, below its caption: free, promised or filled.</summary>
public sealed class MergeElementView : Widget
{
    public const float MaxCardHeight = 200;

    const float Promised = 0.45f;

    readonly RectTransform _Place;
    readonly CanvasGroup _CardSlot;
    readonly Shape _FreeSlot;

    public MergeElementView(IElement parent, string captionKey)
    {
        parent.Column(12, across: Align.Center).Named("place").Add(this);
        this.Label("", TextStyle.Label, Palette.TextMid).Says(captionKey);
        _Place = this.Box("place");
        _FreeSlot = _Place.Plate(Palette.Ink900.WithAlpha(0.6f), Contour.Card).Bordered(Palette.Line.WithAlpha(0.45f)).Stretch();
        _FreeSlot.Dash = 6;
        _FreeSlot.Icon("plus", 44, Palette.TextLow).At(Anchor.Center);
        _CardSlot = _Place.Box("card").Stretch().Add(new CanvasGroup());
        Card = HangarPanel.OwnCard(_CardSlot, MaxCardHeight).At(Anchor.Center);
        WithHeight(MaxCardHeight);
    }

    public ItemCardView Card { get; }

    public MergeElementView WithHeight(float height)
    {
        // The card is centred in the place, so both take the same height; sizing only one would
        // leave the card too big or too small for its frame.
        _Place.Sized(height);
        Card.WithHeight(height);
        return this;
    }

    /// <param name="halfFilled">It shows faintly what will be there.</param>
    public void SetState(bool filled, bool halfFilled = false)
    {
        _FreeSlot.Shown(!filled && !halfFilled);
        // Filled outranks halfFilled: with both set the alpha is 1, with halfFilled alone 0.45,
        // and with neither the card is hidden.
        _CardSlot.Shown(filled || halfFilled).Alpha = filled ? 1 : Promised;
    }
}
