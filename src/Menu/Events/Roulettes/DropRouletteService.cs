using Quill.Devices;
using Quill.Services;
using Quill.Signals;
using TamberLib;
using TamberLib.Remote.Backend;
using TamberLib.State.Commands;
using TamberLib.Tables;
using TamberLib.Trade.Roulettes;
using Zeph.Profile.Challenges;
using Zeph.Profile.Inventory;
using static Zeph.Localization.Constants.PushNotifications;

namespace Zeph.Events.Roulettes;

/// <summary>The two roulettes and their season, for the screens.</summary>
public sealed class DropRouletteService : ILoadableService
{
    public const string DropRouletteStartSeasonPushKey = "DropRouletteStartSeasonPushNotification";
    public const string DropRouletteEndSeasonPushKey = "DropRouletteEndSeasonPushNotification";

    /// <summary>The number of looks that the normal key has, one after the other.</summary>
    public const int KeyLooks = 3;

    static readonly TimeSpan[] _BeforeEnd = [TimeSpan.FromDays(1), TimeSpan.FromDays(3)];

    [Dependency] readonly PushNotificationService _PushNotificationService = null!;
    [Dependency] readonly DropRouletteModule _DropRouletteModule = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly RookiePathService _RookiePathService = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    public bool HasRouletteActive => _DropRouletteModule.HasRouletteActive(_SharedTime.Now);

    /// <summary>Whether the rookie path has unlocked the roulettes for this player.</summary>
    public bool IsAvailable => _RookiePathService.IsFeatureAvailable(Feature.RoulettePreview);

    public int SeasonId => _DropRouletteModule.SeasonId;
    public long EndTimestamp => _DropRouletteModule.EndTimestamp;
    public DateTime EndTime => new(EndTimestamp, DateTimeKind.Utc);
    public DropRouletteState? NormalRoulette => _DropRouletteModule.NormalRoulette;
    public DropRouletteState? PremiumRoulette => _DropRouletteModule.PremiumRoulette;
    public int CountNormalRouletteKey => _DropRouletteModule.CountNormalRouletteKey;
    public int CountPremiumRouletteKey => _DropRouletteModule.CountPremiumRouletteKey;

    /// <inheritdoc cref="DropRouletteModuleState.UnseenLapsedKeys"/>
    public int UnseenLapsedKeys => _DropRouletteModule.UnseenLapsedKeys;

    /// <summary>Which of its looks the normal key has in this season.</summary>
    public int KeyLook => Math.Max(0, SeasonId - 1) % KeyLooks;

    /// <summary>The item that pays for a spin.</summary>
    public static string KeyOf(RouletteType type) =>
        type == RouletteType.Premium ? CurrencyConstants.PremiumRouletteKey : CurrencyConstants.NormalRouletteKeyId;

    public void Load() => RefreshPushNotification();

    public DropRouletteState? RouletteOf(RouletteType type) => type == RouletteType.Premium ? PremiumRoulette : NormalRoulette;

    public int CountKeys(RouletteType type) => type == RouletteType.Premium ? CountPremiumRouletteKey : CountNormalRouletteKey;

    /// <inheritdoc cref="InventoryService.WorthOf"/>
    public List<(string ItemId, int Count)> WorthOf(DropRouletteSlotState slot) =>
        _InventoryService.WorthOf(slot.Item.ItemTypeId, slot.Item.Amount);

    /// <summary>The id of the icon for this season's normal key. Keys are not counted or spent under it.</summary>
    public string GetStandartCurrencyItemTypeNameKey() => NormalRoulette is { DropRouletteId.Length: > 0 }
        ? $"{CurrencyConstants.NormalRouletteKeyId}_{KeyLook}"
        : CurrencyConstants.NormalRouletteKeyId;

    /// <summary>The id of the icon for a roulette's key.</summary>
    public string ShownKeyOf(RouletteType type) => type == RouletteType.Premium ? KeyOf(type) : GetStandartCurrencyItemTypeNameKey();

    /// <summary>Begins the next season if the last has ended.</summary>
    public void RefreshDropRoulette()
    {
        if (!HasRouletteActive)
            SharedLogicCommand.DropRouletteModule.RefreshDropRoulette();
        _SignalBus.FireSignal(new RefreshDropRouletteSignal());
        RefreshPushNotification();
    }

    /// <summary>Spins, and returns the slots that were won, in order; empty if there are fewer keys than spins.</summary>
    public List<DropRouletteSlotState> Rotate(RouletteType type, int count) =>
        type == RouletteType.Premium ? RotatePremiumRoulette(count) : RotateNormalRoulette(count);

    public List<DropRouletteSlotState> RotateNormalRoulette(int count) =>
        Report(TypeRouletteRotate.Normal, SharedLogicCommand.DropRouletteModule.RotateNormalRoulette(count) ?? []);

    public List<DropRouletteSlotState> RotatePremiumRoulette(int count) =>
        Report(TypeRouletteRotate.Premium, SharedLogicCommand.DropRouletteModule.RotatePremiumRoulette(count) ?? []);

    public void RefreshPushNotification()
    {
        if (!IsAvailable || NormalRoulette is null || PremiumRoulette is null)
            return;

        _PushNotificationService.CancelNotification(DropRouletteStartSeasonPushKey);
        _PushNotificationService.CancelNotification(DropRouletteEndSeasonPushKey);
        string begins = _Localization.Get(DropRouletteStartSeasonDescription);
        _PushNotificationService.ScheduleNotification(DropRouletteStartSeasonPushKey, begins, EndTime.AddSeconds(1));
        string ends = _Localization.Get(DropRouletteEndSeasonDescription);
        foreach (var before in _BeforeEnd)
            _PushNotificationService.ScheduleNotification(DropRouletteEndSeasonPushKey, ends, EndTime - before);
    }

    List<DropRouletteSlotState> Report(TypeRouletteRotate type, List<DropRouletteSlotState> won)
    {
        if (won.Count > 0)
            _SignalBus.FireSignal(new RotateRouletteSignal(type, won.Count));
        return won;
    }
}
