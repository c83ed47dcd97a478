using Quill.Signals;
using Zeph.Profile.Challenges;
using Zeph.Profile.Inventory;
using Zeph.Shop;

namespace Zeph.Tutorials.Soft;

/// <summary>
/// Leads to the best ship of at least this tier that the player can pay for and do the rest of the rookie path with, but accepts any other
/// such ship.
/// </summary>
public sealed class BuyShipSoftTutorial(int tier) : BaseSoftTutorial
{
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly RookiePathService _RookiePathService = null!;
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly RankService _RankService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    /// <summary>The accepted ships. One that was accepted stays so.</summary>
    readonly HashSet<string> _CommonTargetShipItemTypeIds = [];

    string _TargetShip = "";

    protected override bool CanPlayTutorial => _TargetShip.Length > 0;

    public override void StartTutorial()
    {
        FindSuitableTarget();
        _SignalBus.Subscribe<CurrencyChangesSignal>(_ => FindSuitableTarget(), this);
        base.StartTutorial();
    }

    public override void Dispose()
    {
        _SignalBus.UnSubscribeFromAll(this);
        base.Dispose();
    }

    protected override BaseSoftTutorialStep[] CreateSteps() =>
    [
        new GoToShipManagementSoftTutorialStep(),
        new GoToShipShopSoftTutorialStep(),
        new ClickBuyShipButtonSoftTutorialStep(_CommonTargetShipItemTypeIds),
        new SelectShipInShopSoftTutorialStep(() => _TargetShip),
        new ConfirmPurchaseWindowSoftTutorial(_CommonTargetShipItemTypeIds.Contains),
    ];

    /// <summary>Selects ships by their tier, which is what the challenge counts; a ship's rank may be lower.</summary>
    void FindSuitableTarget()
    {
        var ships =
            from def in _InventoryService.ZephInventoryDefsDict.Values
            where def.Tier >= tier && IsWanted(def.Id)
            orderby _RankService.GetRank(def.Id, tryFromItem: true), def.Rarity
            select def.Id;

        _TargetShip = "";
        foreach (string ship in ships)
        {
            bool costsMoney = _ShopService.GetDescriptor(ship).PriceDescriptor.IsReal;
            if (!costsMoney && !_ShopService.EnoughCurrency(ship))
                continue;
            _CommonTargetShipItemTypeIds.Add(ship);
            if (!costsMoney)
                _TargetShip = ship;
        }
    }

    bool IsWanted(string modelId) =>
        _InventoryService.InventoryDefsDict[modelId] is { Enabled: true } def && ShipService.CheckCompatability(def)
        && _InventoryService.GetFirstOrDefaultItemId(modelId) is null
        && _ShopService.IsWorthBuying(modelId) && _RookiePathService.CanBeDoneWith(modelId);
}
