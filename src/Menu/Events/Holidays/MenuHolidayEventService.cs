using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using TamberLib.Remote.Backend;
using TamberLib.Tables;
using Zeph.Profile.Inventory;
using Zeph.Rendering.Weather;
using Zeph.Shell;
using Zeph.Shell.Port;

namespace Zeph.Events.Holidays;

/// <summary>The holiday in port: its tile, the tokens that the fleet can still earn today, and what the buttons of its screen do.</summary>
public sealed class MenuHolidayEventService : ILoadableService, IUnloadableService
{
    [Dependency] readonly HolidayEventService _HolidayEventService = null!;
    [Dependency] readonly HolidayEventPanel _Panel = null!;
    [Dependency] readonly MainPanel _MainPanel = null!;
    [Dependency] readonly MenuSwitcherPanel _Switcher = null!;
    [Dependency] readonly RewardWindowService _RewardWindowService = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly Container _Container = null!;
    [Dependency] readonly EventResourceLoader? _EventResourceLoader;
    [Dependency] readonly EnvironmentSettingsInitializer? _EnvironmentSettingsInitializer;

    readonly Alarm _NextChange = new();
    readonly GiftPresenter _Gifts = new();

    public EventPreviewWidget PreviewWidget { get; private set; } = null!;
    public HolidayShipPointsWidget ShipPointsWidget { get; private set; } = null!;

    public void Load()
    {
        _Container.Inject(_Gifts);
        _Switcher.EnsureBuilt();
        PreviewWidget = new EventPreviewWidget(_MainPanel[PortPlace.Holiday], OpenEventPanel);
        ShipPointsWidget = new HolidayShipPointsWidget(_Switcher.HolidayPlace);

        _SignalBus.Subscribe<HolidayEventStartSignal>(_ => OnStart(), this);
        _SignalBus.Subscribe<HolidayEventFinishSignal>(_ => OnFinish(), this);
        _SignalBus.Subscribe<ClaimEventRewardSignal>(_ => OnRewards(), this);
        _SignalBus.Subscribe<GameReadySignal>(_ => Refresh(), this);
        _SignalBus.Subscribe<ChangeEventProgressSignal>(_ => Refresh(), this);
        _SignalBus.Subscribe<ChangeShipItemSignal>(_ => Refresh(), this);
        _SignalBus.Subscribe<ChangeCanShowEventSignal>(_ => Refresh(), this);
        _SignalBus.Subscribe<InventoryItemChangeSignal>(OnInventoryItemChanged, this);
        _SignalBus.Subscribe<OpenEventPanelSignal>(_ => OpenEventPanel(), this);
        Refresh();
    }

    public void Unload() => _NextChange.Stop();

    public void OpenEventPanel()
    {
        if (_HolidayEventService.HasEvent)
            _UIPanelService.SwitchToState<HolidayEventUIState>(needSaveHistory: true);
    }

    public void Refresh()
    {
        PreviewWidget.Refresh();
        RefreshShipListSwitcher();
        if (_Panel.IsShown)
            _Panel.Refresh();
        AwaitNextChange();
        _SignalBus.FireSignal(new RefreshEventSignal());
    }

    public void ClaimFreeEventPoints()
    {
        int points = _HolidayEventService.GetFreePoints();
        if (points > 0)
            _RewardWindowService.ShowRewardItemTemplates([(CurrencyConstants.HolidayCurrencyItemId, points)]);
        Refresh();
    }

    public void AddEventProgress() => _HolidayEventService.AddProgress();

    /// <summary>Claims all steps that are reached.</summary>
    public void ClaimReward()
    {
        if (_HolidayEventService.ClaimableCosts is { Count: > 0 } costs)
            _HolidayEventService.ClaimHolidayReward(costs);
    }

    public void ToMainRewardShip() => _Gifts.ShowShipAmong(_HolidayEventService.GetRewardIds());

    void RefreshShipListSwitcher()
    {
        var rested = _ShipService.GetShips().Where(ship => _HolidayEventService.GetItemEventBonusTimeOfEndTicks(ship) == 0);
        int tokens = rested.Sum(_HolidayEventService.GetItemEventBonus);
        string? text = tokens > 0 && _HolidayEventService.CanShowEvent
            ? _TextIcons.Price(_HolidayEventService.GetEventCurrencyItemTypeNameKey(), tokens)
            : null;
        ShipPointsWidget.Refresh(text, _HolidayEventService.GetPreviewColor(_HolidayEventService.CurrentEventId));
    }

    /// <summary>Refreshes when the free tokens or a ship's bonus become available again.</summary>
    void AwaitNextChange()
    {
        bool freePointsReady = _HolidayEventService.FreePointsReady;
        long ticksToShip = _HolidayEventService.GetNextItemEventBonusActiveTimer();
        var shipReady = ticksToShip > 0 ? _SharedTime.Now.AddTicks(ticksToShip) : DateTime.MaxValue;
        _NextChange.SetFor(now => now > shipReady || _HolidayEventService.FreePointsReady != freePointsReady, Refresh);
    }

    void OnStart()
    {
        DressPort();
        Refresh();
    }

    void OnFinish()
    {
        DressPort();
        if (_Panel.IsShown)
            _UIPanelService.SwitchToState<PortUIState>(needSaveHistory: true);
        Refresh();
    }

    /// <summary>Updates the decoration and weather of the open port at once, instead of when it is next loaded.</summary>
    void DressPort()
    {
        _EventResourceLoader?.LoadResource();
        _EnvironmentSettingsInitializer?.LoadResource();
    }

    /// <summary>The player claims them on the holiday's screen, which is closed before the end of the holiday pays the rest.</summary>
    void OnRewards()
    {
        Refresh();
        _RewardWindowService.ShowUnseen(unasked: !_Panel.IsShown);
    }

    void OnInventoryItemChanged(InventoryItemChangeSignal change)
    {
        if (change.Def.Id == CurrencyConstants.HolidayCurrencyItemId)
            Refresh();
    }
}
