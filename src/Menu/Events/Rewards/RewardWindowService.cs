using Quill.Composition;
using Quill.Signals;
using Quill.UI.Windows;
using TamberLib;
using TamberLib.Fleet.Inventory;
using TamberLib.Tables;
using Zeph.Devices;
using Zeph.Events.Holidays;
using Zeph.Profile.Inventory;
using Zeph.UI.Windows;

namespace Zeph.Events;

/// <summary>Shows what the player has received from any source. Each list gets its own window, one after the other.</summary>
public sealed class RewardWindowService
{
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly HolidayEventService _HolidayEventService = null!;
    [Dependency] readonly UnseenRewards _Unseen = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly PressDebounce _Debounce = new(0.8f);

    /// <summary>
    /// For a button that costs something: returns whether the key that closed the last reward was merely pressed once too often. The next
    /// press then has to wait again. A click is always intended, since the mouse has to move to the button first.
    /// </summary>
    public bool RejectHastyPress() => _InputService.Interface.PressesAnything && !_Debounce.TryAccept();

    /// <summary>Must be called when a reward window closes that was opened without this service.</summary>
    public void OnClosed() => _Debounce.Restart();

    /// <summary>Shows what no window has shown yet. While the port still loads, the window waits there with the others.</summary>
    /// <param name="unasked">Whether the calendar has paid it, and not an action of the player.</param>
    public void ShowUnseen(bool unasked)
    {
        if (!_Unseen.Any || _CompositionRoot.SwitchInProgress)
            return;
        _UIWindowsService.ScheduleWindowOpening(
            typeof(RewardWindow), WindowsParameters.Default with { OpensUnasked = unasked }, TakeUnseen(), _ => OnClosed());
    }

    public RewardWindow.SetupData TakeUnseen()
    {
        var (sourceKeys, items) = _Unseen.Take();
        _SignalBus.FireSignal(new ItemPurchasedSoundSignal());
        string source = string.Join(" · ", sourceKeys.Select(_Localization.Get));
        return new(RewardItemUtils.PrepareItems(items, _InventoryService, sort: true, stack: true), Source: source);
    }

    /// <summary>Takes owned instances, as the modules' events list them. Items that the player no longer has are left out.</summary>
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
    /// Runs once, when the window closes, or at once if the player may not see any of the items yet. Never runs for an empty list.
    /// </param>
    /// <param name="ignoreChangeUIPanel">The window stays when the screen below it changes.</param>
    /// <param name="source">Names where the items came from, unless the player has just pressed a button that says so.</param>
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
        _UIWindowsService.ScheduleWindowOpening<RewardWindow, bool, RewardWindow.SetupData?>(
            WindowsParameters.Default with { Modal = modalWindow }, new(items, ignoreChangeUIPanel, source), _ =>
            {
                OnClosed();
                callback?.Invoke();
            });
    }

    /// <summary>Whether an item is experience or season progress, which turns into levels at once, so nobody ever owns any.</summary>
    bool BecomesLevels(string itemId) => _InventoryService.ItemStates.TryGetValue(itemId, out var item)
        && _InventoryService.ItemTypeToInventoryItemType.GetValueOrDefault(_InventoryService.InventoryDefsDict[item.TemplateId].Type)
            is InventoryItemType.Experience or InventoryItemType.BattlePassExperience or InventoryItemType.BattlePassLevel;
}
