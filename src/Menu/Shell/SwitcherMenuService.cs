using Quill.Services;
using Zeph.Hangar;
using Zeph.Pass;
using Zeph.Shell.Port;
using Zeph.Shop;

namespace Zeph.Shell;

/// <summary>Ties the tab bar to the screens: a tab opens its screen, and the selection follows whatever else changed the screen.</summary>
public sealed class SwitcherMenuService : ILoadableService, IUnloadableService
{
    [Dependency] readonly MenuSwitcherPanel _Switcher = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;

    public static IReadOnlyList<(string Id, string Icon, Type State)> Tabs { get; } =
    [
        (Constants.Panels.PortMenuPanelId, "anchor", typeof(PortUIState)),
        (Constants.Panels.ShipChoosePanelId, "fleet", typeof(ShipChooseUIState)),
        (Constants.Panels.ItemShopPanelId, "armory", typeof(ItemShopUIState)),
        (Constants.Panels.RookiePathId, "route", typeof(RookiePathUIState)),
        ("Shop", "shop", typeof(ShopUIState)),
    ];

    public void Load()
    {
        _Switcher.EnsureBuilt();
        _Switcher.TabSwitcher.OnTabChanged += OnTabChanged;
        _UIPanelService.AddAllCallbacksToState(UIPanelService.CallbackType.Enter, OnEnterPanel);
    }

    public void Unload() => _Switcher.TabSwitcher.OnTabChanged -= OnTabChanged;

    void OnTabChanged(bool immediate)
    {
        var state = Tabs.FirstOrDefault(tab => tab.Id == _Switcher.TabSwitcher.SelectedTabId).State;
        if (state is not null && state != _UIPanelService.CurrentState?.GetType())
            _UIPanelService.SwitchToState(state, needSaveHistory: true, removeHistoryCycles: true);
    }

    /// <summary>
    /// On a screen without a tab, no tab is selected. Only the screens around a ship light the fleet's tab, which still leads back to the
    /// fleet.
    /// </summary>
    void OnEnterPanel(UIState state)
    {
        string? tabId = Tabs.FirstOrDefault(tab => tab.State == state.GetType()).Id;
        _Switcher.TabSwitcher.SetSelectedTab(tabId ?? state.GetType().Name, immediate: false);
        if (state is ShipsUIState or ShipManageUIState or ChangeSlotUIState or MergeUIState)
            _Switcher.TabSwitcher[Constants.Panels.ShipChoosePanelId].SetSelected(true, immediate: false);
    }
}
