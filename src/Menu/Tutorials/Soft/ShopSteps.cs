using Zeph.Hangar;
using Zeph.Shop;

namespace Zeph.Tutorials.Soft;

/// <summary>Points at the item's card, or at the filter that hides it.</summary>
public sealed class SelectItemInShopSoftTutorialStep(string modelId) : SimpleSoftTutorialHintStep<ItemShopUIState>
{
    [Dependency] readonly ItemShopService _ItemShopService = null!;
    [Dependency] readonly ItemShopPanel _Panel = null!;

    protected override IElement? Control
    {
        get
        {
            if (_ItemShopService.SelectedItemModel == modelId || !_ItemShopService.TryGetItemCardView(modelId, out var card))
                return null;
            return card.Object.ActiveInHierarchy ? card : _Panel.Filter;
        }
    }
}

public sealed class ClickBuyItemButtonSoftTutorialStep(string modelId) : SimpleSoftTutorialHintStep<ItemShopUIState>
{
    [Dependency] readonly ItemShopService _ItemShopService = null!;
    [Dependency] readonly ItemShopPanel _Panel = null!;

    protected override IElement? Control => _ItemShopService.SelectedItemModel == modelId ? _Panel.BuyItemButton : null;
}

public sealed class GoToShipShopSoftTutorialStep : SimpleSoftTutorialHintStep<ShipChooseUIState>
{
    [Dependency] readonly ShipChoosePanel _Panel = null!;

    protected override IElement Control => _Panel.ShopButton;
}

public sealed class SelectShipInShopSoftTutorialStep(Func<string> modelId) : SimpleSoftTutorialHintStep<ShipsUIState>
{
    [Dependency] readonly ShipShopMenuService _Shipyard = null!;

    protected override IElement? Control => _Shipyard.TryGetShipCardView(modelId(), out var card) ? card : null;
}

public sealed class ClickBuyShipButtonSoftTutorialStep(IReadOnlySet<string> accepted) : SimpleSoftTutorialHintStep<ShipsUIState>
{
    [Dependency] readonly ShipShopMenuService _Shipyard = null!;
    [Dependency] readonly ShipShopPanel _Panel = null!;

    protected override IElement? Control => accepted.Contains(_Shipyard.CurrentlySelectedShipModel) ? _Panel.Buy.Button : null;
}

/// <summary>Points at the button that confirms a purchase, if the purchase is wanted.</summary>
public sealed class ConfirmPurchaseWindowSoftTutorial(Predicate<string> isWanted) : BaseSoftTutorialStep
{
    public override IElement? Target =>
        UIWindowsService.GetActiveWindow() is ConfirmPurchaseItemsWindow window && isWanted(window.ShopItemId) ? window.BuyButton : null;
}
