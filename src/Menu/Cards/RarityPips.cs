using TamberLib.Fleet.Inventory;

namespace Zeph.Cards;

/// <summary>One to five raked pips, so that a rarity can be told without its colour.</summary>
public sealed class RarityPips : Widget
{
    readonly List<Shape> _Pips = [];
    readonly float _Height;

    public RarityPips(IElement parent, float height = 7)
    {
        _Height = height;
        parent.Row(1).Named("pips").Add(this);
    }

    public void Show(Rarity rarity)
    {
        while (_Pips.Count < (int)rarity)
            _Pips.Add(this.Plate(Color.Clear, Contour.Raked(1)).Sized(_Height + 2, _Height));
        foreach (var (index, pip) in _Pips.Index())
            pip.Shown(index < (int)rarity).Color = Palette.OfRarity(rarity.ToString());
    }
}
