using TamberLib.Trade.Roulettes;
using Zeph.Shop;

namespace Zeph.Events.Roulettes;

/// <summary>The page on which the keys of both roulettes are sold.</summary>
public sealed class ShopRouletteView : ScreenWidget
{
    static readonly Vector2 _CardSize = new(300, 340);

    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly DropRouletteService _Roulettes = null!;
    [Dependency] readonly MenuDropRouletteService _MenuDropRouletteService = null!;

    readonly Dictionary<RouletteType, (Icon Key, RectTransform Row, List<CurrencyShopItemWidget> Cards)> _Shelves = [];

    public ShopRouletteView(IElement body)
    {
        body.Column(40, along: Align.Center, across: Align.Center).Add(this);
        foreach (var type in Enum.GetValues<RouletteType>())
        {
            var shelf = this.Row(32);
            var words = shelf.Column(12, across: Align.Start).Sized(340, 0);
            var key = words.Icon("key", 64);
            words.Paragraph("", TextStyle.ScreenTitle, Palette.TextHi).Says($"Menu/DropRoulette/Keys/{type}").Sized(320, 0);
            words.Paragraph("").Says($"Menu/DropRoulette/Keys/{type}/Note").Sized(320, 0);
            _Shelves[type] = (key, shelf.Row(12), []);
        }

        Connect();
        Listen<ShopItemRefreshedSignal>(_ => InitCurrencies());
        Listen<CurrencyChangesSignal>(_ => InitCurrencies());
        InitCurrencies();
    }

    [UnusedByGame]
    public IReadOnlyList<CurrencyShopItemWidget> CardsOf(RouletteType type) => _Shelves[type].Cards;

    void InitCurrencies()
    {
        var packs = _ShopService.CurrencyShopDescriptors.ToLookup(pack => pack.MainItem.ItemId);
        foreach (var (type, (key, row, cards)) in _Shelves)
        {
            key.ShowItem(_Roulettes.ShownKeyOf(type));
            cards.ShowEach(
                packs[DropRouletteService.KeyOf(type)].ToList(),
                () => new CurrencyShopItemWidget(row).Sized(_CardSize.X, _CardSize.Y),
                (card, pack) => card.Setup(pack, () => _MenuDropRouletteService.BuyKeys(pack, type)));
        }
    }
}
