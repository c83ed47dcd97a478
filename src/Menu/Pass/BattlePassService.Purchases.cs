using Quill.UI.Windows;
using TamberLib.Tables;
using VantorDI;
using Zeph.Pass.Windows;
using Zeph.Shop;
using Zeph.Signals;
using Zeph.UI.Windows;

namespace Zeph.Pass;

// Passes and levels cost real money. The callbacks are told whether the goods have arrived.
public sealed partial class BattlePassService
{
    [Dependency] readonly IAPShopService _IAPShopService = null!;
    [Dependency] readonly IAPMapService _IAPMapService = null!;
    [Dependency] readonly IWindowsService _Windows = null!;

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

    public void OpenBuyPassWindow() =>
        _Windows.ScheduleWindowOpening(typeof(BuyBattlePassWindow), WindowsParameters.BattlePassBuyPassWindowParameters, null);

    void PurchasePack(string packId, Action<bool> callback, bool showSuccessNotification)
    {
        IsPurchasing = true;
        _IAPShopService.Purchase(_IAPMapService.GetPackIAPId(packId), packId, OnAnswer, showSuccessNotification, displayTemplates: true);

        void OnAnswer(bool isDelivered)
        {
            IsPurchasing = false;
            callback(isDelivered);
        }
    }
}
