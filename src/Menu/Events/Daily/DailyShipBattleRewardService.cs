/*
 * Keeps the text of BattleRewardView in line with the current ship. Load creates the view,
 * subscribes RefreshWidget to the signals that can change the answer, and runs it once.
 * RefreshWidget joins the holiday tokens and the ship's daily bonus, each only if it is ready;
 * while the daily bonus is still locked, it sets _NextBonus to run RefreshWidget again when the
 * wait ends. Unload stops that alarm.
 */
using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using TamberLib.Progress.Battles;
using TamberLib.Remote.Backend;
using Zeph.Events.Holidays;
using Zeph.Profile.Inventory;
using Zeph.Shell.Port;

namespace Zeph.Events.Daily;

/// <summary>Shows above the Battle button what the current ship can still earn with her first impressive battle of the day.</summary>
public sealed class DailyShipBattleRewardService : ILoadableService, IUnloadableService
{
    [Dependency] readonly DailyShipBattleRewardModule _DailyShipBattleRewardModule = null!;
    [Dependency] readonly HolidayEventService _HolidayEventService = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly MainPanel _MainPanel = null!;

    readonly Alarm _NextBonus = new();

    public BattleRewardView View { get; private set; } = null!;

    public void Load()
    {
        // Has to exist before the subscriptions, since their handlers write to it.
        View = new BattleRewardView(_MainPanel[PortPlace.BattleBonus]);
        _SignalBus.Subscribe<EquipShipSignal>(_ => RefreshWidget(), this);
        _SignalBus.Subscribe<RefreshEventSignal>(_ => RefreshWidget(), this);
        _SignalBus.Subscribe<ItemEquippedOnShipSignal>(_ => RefreshWidget(), this);
        _SignalBus.Subscribe<UpgradeItemSignal>(_ => RefreshWidget(), this);
        RefreshWidget();
    }

    public void Unload() => _NextBonus.Stop();

    public IReadOnlyList<RewardDef> GetItemEventBonus(string shipId) => _DailyShipBattleRewardModule.CalculateReward(shipId);

    /// <summary>The ticks until the ship can earn its bonus again.</summary>
    public long GetItemEventBonusTimeOfEndTicks(string shipId) =>
        Math.Max(0, _DailyShipBattleRewardModule.GetItemTimeOfEnd(shipId) - _SharedTime.Now.Ticks);

    public void RefreshWidget()
    {
        // Without a current ship there is nothing to earn, and the empty text replaces what the
        // last ship left.
        if (_ShipService.CurrentShipId is not { } shipId)
        {
            View.Refresh("");
            return;
        }

        List<RewardDef> bonus = [];
        if (_HolidayEventService.CanShowEvent && _HolidayEventService.GetItemEventBonusTimeOfEndTicks(shipId) == 0)
        {
            string tokenId = _HolidayEventService.GetEventCurrencyItemTypeNameKey();
            bonus.Add(new RewardDef(tokenId, _HolidayEventService.GetItemEventBonus(shipId)));
        }

        // Zero means ready, as past end times are clamped: an end 600 ticks ahead gives 600, and
        // one already passed gives 0.
        long ticksLeft = GetItemEventBonusTimeOfEndTicks(shipId);
        if (ticksLeft == 0)
            bonus.AddRange(GetItemEventBonus(shipId));
        else
            _NextBonus.Set(_SharedTime.Now.AddTicks(ticksLeft), RefreshWidget);
        // Entries with a count of 0 are dropped, so the text can be empty even when a bonus is
        // ready.
        View.Refresh(string.Join("  ", bonus.Where(each => each.Count > 0).Select(each => _TextIcons.Price(each.TemplateId, each.Count))));
    }
}
