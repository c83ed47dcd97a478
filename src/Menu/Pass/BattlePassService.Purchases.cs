using Quill.UI.Windows;
using TamberLib.Progress.BattlePass;
using TamberLib.Tables;
using TamberLib.Trade.Shop;
using Zeph.Pass.Windows;
using Zeph.Shop;
using Zeph.UI.Windows;

namespace Zeph.Pass;

// Passes and levels cost real money. The callbacks are told whether the goods have arrived.
public sealed partial class BattlePassService
{
    [Dependency] readonly IAPShopService _IAPShopService = null!;
    [Dependency] readonly IAPMapService _IAPMapService = null!;
    [Dependency] readonly ShopModule _ShopModule = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;

    public static IReadOnlyList<string> PurchasePerkKeys { get; } = ["UI/BattlePass/Perk1", "UI/BattlePass/Perk2", "UI/BattlePass/Perk3"];

    /// <summary>Whether the store still has to respond. Until then nothing else can be bought, and the season does not change.</summary>
    public bool IsPurchasing { get; private set; }

    public static string GetPassPurchaseId(bool onSeasonEnd, bool extra) => (onSeasonEnd, extra) switch
    {
        (true, _) => ItemConstants.BattlePassSeasonEndId,
        (_, true) => ItemConstants.TokenBattlePassEliteId,
        _ => ItemConstants.TokenBattlePassId,
    };

    /// <summary>At a season's end the reward window shows what the pass has brought, so the purchase gets no window of its own.</summary>
    public void InitiateBattleBassPurchase(Action<bool> callback, bool onSeasonEnd, bool extra, string? shopPackId = null)
    {
        if (IsPurchasing)
            return;

        PurchasePack(shopPackId ?? GetPassPurchaseId(onSeasonEnd, extra), callback, showSuccessNotification: !onSeasonEnd);
        _SignalBus.FireSignal(new BattlePassPurchaseInitiatedSignal());
    }

    public void InitiateBattleBassPointPurchase(string packId, Action<bool> callback)
    {
        if (!IsPurchasing)
            PurchasePack(packId, callback, showSuccessNotification: false);
    }

    /// <summary>What the pack would bring the player now: no premium pass if they have one, and no levels beyond the last.</summary>
    public List<(string ItemId, int Count)> ContentsOf(string packId) =>
    [
        .. from line in _ShopModule.GetPurchaseDef(packId)!.PackDefs
           where line.ItemId != ItemConstants.TokenBattlePassId || !HasPremium
           let count = IsLevels(line.ItemId) ? LevelAfter(line.Count) - CurrentLevel : line.Count
           where count > 0
           select (line.ItemId, count),
    ];

    public bool IsLevels(string itemId) => BattlePassModule.CheckBattlePassLevel(_InventoryService.InventoryDefsDict[itemId]);

    public void OpenBuyPassWindow() =>
        _UIWindowsService.ScheduleWindowOpening(typeof(BuyBattlePassWindow), WindowsParameters.BattlePassBuyPassWindowParameters, null);

    void PurchasePack(string packId, Action<bool> callback, bool showSuccessNotification)
    {
        IsPurchasing = true;
        _IAPShopService.Purchase(_IAPMapService.GetPackIAPId(packId), packId, OnAnswer, showSuccessNotification, () => ContentsOf(packId));

        void OnAnswer(bool isDelivered)
        {
            IsPurchasing = false;
            callback(isDelivered);
        }
    }
}
