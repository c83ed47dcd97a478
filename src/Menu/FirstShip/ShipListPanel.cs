using Zeph.Shell;

namespace Zeph.FirstShip;

/// <summary>A card for each ship, below the ship herself on whichever side that is.</summary>
public sealed class ShipListPanel : MenuPanel
{
    public RectTransform ItemHost { get; private set; } = null!;

    protected override void Build(RectTransform body)
    {
        body.Label("", TextStyle.Showpiece).Says("StartShip/Title").Rimmed().At(Anchor.Top, 0, Margin);
        ItemHost = body.Row(16).At(Anchor.Bottom, 0, Margin).Add(new KeepsSides()).RectTransform;
    }
}
