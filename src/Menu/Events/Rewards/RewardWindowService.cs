using Quill.Composition;
using Quill.Signals;
using Quill.UI.Windows;
using TamberLib;
using TamberLib.Fleet.Inventory;
using TamberLib.Tables;
using VantorDI;
using Zeph.Devices;
using Zeph.Events.Holidays;
using Zeph.Profile.Inventory;
using Zeph.Signals;
using Zeph.UI;
using Zeph.UI.Windows;

namespace Zeph.Events;

/// <summary>Shows what the player has received, from wherever it came. Each list gets a window of its own, one after the other.</summary>
public sealed class RewardWindowService
{
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly HolidayEventService _HolidayEventService = null!;
    [Dependency] readonly UnseenRewards _Unseen = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;
    [Dependency] readonly IWindowsService _Windows = null!;
    [Dependency] readonly InputService _Input = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly Deafness _Deafness = new(0.8f);

    /// <summary>
    /// For a button that costs something: whether the key that closed the last reward was merely pressed once too often. The mouse has a
    /// way to go first, so a click is always meant.
    /// </summary>
    public bool IsPressedInHaste() => _Input.Interface.PressesAnything && !_Deafness.Hears();

    /// <summary>For whoever opens a reward window past this service: it has closed.</summary>
    public void OnClosed() => _Deafness.Renew();

    /// <summary>In port. While it still loads, the window waits for its turn among the others.</summary>
    public void ShowUnseen()
    {
        if (_Unseen.Any && !_CompositionRoot.SwitchInProgress)
            _Windows.ScheduleWindowOpening(typeof(RewardWindow), WindowsParameters.Default, TakeUnseen(), _ => OnClosed());
    }

    public RewardWindow.SetupData TakeUnseen()
    {
        var (sourceKeys, items) = _Unseen.Take();
        _SignalBus.FireSignal(new ItemPurchasedSoundSignal());
        string source = string.Join(" · ", sourceKeys.Select(_Localization.Get));
        return new(RewardItemUtils.PrepareItems(items, _InventoryService, sort: true, stack: true), Source: source);
    }

    /// <summary>For owned instances, as the modules' events name them. What the player no longer has is left out.</summary>
    /// <inheritdoc cref="ShowRewardItemTemplates" path="/param"/>
    public void ShowRewardItems(
        IReadOnlyList<(string ItemId, int Count)>? items, Action? callback = null, bool sort = true, bool stack = true,
        bool modalWindow = false, bool ignoreChangeUIPanel = false)
    {
        var templates = items?
            .Where(item => _InventoryService.GetItemCount(item.ItemId) > 0 || BecomesLevels(item.ItemId))
            .Select(item => (_InventoryService.GetTemplateId(item.ItemId), item.Count));
        ShowRewardItemTemplates(templates?.ToList(), callback, sort, stack, modalWindow, ignoreChangeUIPanel);
    }

    /// <param name="callback">
    /// Runs once, as the window closes, and at once if the player may not see any of it yet. An empty list never calls back.
    /// </param>
    /// <param name="ignoreChangeUIPanel">The window stays when the screen below it changes.</param>
    /// <param name="source">The name of what has paid it, where the player has pressed nothing that says so.</param>
    public void ShowRewardItemTemplates(
        IReadOnlyList<(string ItemId, int Count)>? itemTemplates, Action? callback = null, bool sort = true, bool stack = true,
        bool modalWindow = false, bool ignoreChangeUIPanel = false, string source = "")
    {
        if (itemTemplates is null or [])
            return;

        var shown = itemTemplates.Where(item => _HolidayEventService.TakesTokens || item.ItemId != CurrencyConstants.HolidayCurrencyItemId);
        var items = RewardItemUtils.PrepareItems([.. shown], _InventoryService, sort, stack);
        if (items.Count == 0)
        {
            callback?.Invoke();
            return;
        }

        _SignalBus.FireSignal(new ItemPurchasedSoundSignal());
        _Windows.ScheduleWindowOpening<RewardWindow, bool, RewardWindow.SetupData?>(
            WindowsParameters.Default with { Modal = modalWindow }, new(items, ignoreChangeUIPanel, source), _ =>
            {
                OnClosed();
                callback?.Invoke();
            });
    }

    /// <summary>Experience and what the season counts turn into levels at once, so that the player never has any.</summary>
    bool BecomesLevels(string itemId) => _InventoryService.ItemStates.TryGetValue(itemId, out var item)
        && _InventoryService.ItemTypeToInventoryItemType.GetValueOrDefault(_InventoryService.InventoryDefsDict[item.TemplateId].Type)
            is InventoryItemType.Experience or InventoryItemType.BattlePassExperience or InventoryItemType.BattlePassLevel;
}
