using Zeph.Cards;

namespace Zeph.Hangar.Widgets;

/// <summary>One of the three places of a merge, below its caption: free, promised or filled.</summary>
public sealed class MergeElementView : Widget
{
    public const float TallestCard = 200;

    const float Promised = 0.45f;

    RectTransform _Place = null!;
    CanvasGroup _CardSlot = null!;
    Shape _FreeSlot = null!;

    public ItemCardView Card { get; private set; } = null!;

    public static MergeElementView Build(IElement parent, string captionKey)
    {
        var view = parent.Column(12, across: Align.Center).Named("place").Add(new MergeElementView());
        view.Label("", TextStyle.Label, Palette.TextMid).Says(captionKey);
        var place = view._Place = view.Box("place");
        view._FreeSlot = place.Plate(Palette.Ink900.WithAlpha(0.6f), Contour.Card).Bordered(Palette.Line.WithAlpha(0.45f)).Stretch();
        view._FreeSlot.Dash = 6;
        view._FreeSlot.Icon("plus", 44, Palette.TextLow).At(Anchor.Center);
        view._CardSlot = place.Box("card").Stretch().Add(new CanvasGroup());
        view.Card = HangarPanel.OwnCard(view._CardSlot, TallestCard).At(Anchor.Center);
        return view.WithHeight(TallestCard);
    }

    public MergeElementView WithHeight(float height)
    {
        _Place.Sized(height);
        Card.WithHeight(height);
        return this;
    }

    /// <param name="halfFilled">It shows faintly what will be there.</param>
    public void SetState(bool filled, bool halfFilled = false)
    {
        _FreeSlot.Shown(!filled && !halfFilled);
        _CardSlot.Shown(filled || halfFilled).Alpha = filled ? 1 : Promised;
    }
}
