using TamberLib.Fleet.Upgrades;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Players;
using TamberLib.Remote.Backend;
using TamberLib.State.Commands;
using TamberLib.State.Modules;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Shop;

namespace Quill.Backend;

/// <summary>
/// Rejects commands that the modules would accept but no honest game sends. Reports of battles are trusted, since only the game has seen
/// them.
/// </summary>
public sealed class CommandGuard(Definitions defs, Prepayments.Purse purse)
{
    /// <summary>
    /// Well above any name that a game sends. Names are sent to everybody who asks, and the module ignores surrounding blanks when it
    /// measures a chosen one.
    /// </summary>
    const int MaxNameLength = 64;

    /// <summary>Limited because a profile stores the ids of used receipts.</summary>
    public const int MaxTransactionIdLength = 256;

    const string NotPaid = "its price has not been paid";

    /// <summary>Limits the commands that cost the backend a new shared logic or a web request each.</summary>
    const int MaxCostlyCommands = 100;

    int _CostlyCommands;

    public bool HasSeenReset { get; private set; }

    /// <summary>The receipt of a refused purchase.</summary>
    public VantorPurchaseReceipt? RefusedReceipt { get; private set; }

    /// <exception cref="ResponseException">The command must not run.</exception>
    public void Check(ISharedLogic logic, Command command, ICommand? record)
    {
        if (record is ClearPlayerStatesModule_ClearPlayerStates or HolidayLeaderboardsModule_TryClaimReward)
            _CostlyCommands++;
        if (Objection(logic, record) is { } objection)
        {
            RefusedReceipt = (record as IAPShopModule_PurchaseIAP)?.receipt;
            throw Refusal(command, objection);
        }

        HasSeenReset |= record is ClearPlayerStatesModule_ClearPlayerStates;
        if (record is ShopModule_PurchaseItem purchase && IsPrepayment(logic.GetModule<ShopModule>(), purchase.id))
            purse.Add(purchase.id);
    }

    static ResponseException Refusal(Command command, string reason) =>
        new(ResponseCode.UNSUPPORTED_COMMANDS, $"Command {command.SerialNumber} is refused: {reason}.");

    /// <summary>Whether the pack is only a price, which the player can afford.</summary>
    static bool IsPrepayment(ShopModule shop, string packId) =>
        shop.GetPurchaseDef(packId) is { ShopDef.IAPId: "", PackDefs: [] } && shop.EnoughCurrency(packId);

    /// <summary>
    /// The test store takes no money and signs nothing, so its receipt only has to be for the product that was bought. This may differ from
    /// the pack's own product: a pricing server may replace it, and the price may have changed before the purchase arrived.
    /// </summary>
    static bool IsPaid(ISharedLogic logic, IAPShopModule_PurchaseIAP purchase) =>
        purchase.receipt is { Store: VantorPurchaseReceipt.FAKE, Payload: { Length: > 0 } product } receipt
        && receipt.TransactionID is { Length: > 0 and <= MaxTransactionIdLength }
        && product == purchase.iapId
        && logic.GetModule<ShopModule>().GetPurchaseDef(purchase.shopId) is { ShopDef.IAPId.Length: > 0 };

    /// <summary>A merge that the module will refuse costs nothing.</summary>
    bool TryTakePriceOf(ItemMergeModule_MergeItems merge, ItemMergeModule module) =>
        module.MergeAvailable(merge.mainItemId, merge.secondaryItemId) != MergeResult.Success
        || purse.TryTake(ItemMergeModule.GetMergePriceId(module.GetTier(merge.mainItemId)));

    string? Objection(ISharedLogic logic, ICommand? record) => record switch
    {
        null => "the backend does not know it",
        NicknameModule_SetUsername { username: var name } when name is not { Length: <= MaxNameLength } || name.Any(char.IsControl) =>
            "no game sends such a name",
        ClearPlayerStatesModule_ClearPlayerStates or HolidayLeaderboardsModule_TryClaimReward when _CostlyCommands > MaxCostlyCommands =>
            "the batch contains too many of this kind",
        ShopModule_PurchaseItem purchase when !IsOnSale(logic, purchase.id) => "the pack is not on sale to this player",
        IAPShopModule_PurchaseIAP purchase when !IsPaid(logic, purchase) => "its receipt is not for this pack",
        UKassaModule_PurchaseIAP => "this server takes no payments on the web",
        ChallengeModule_ForceCompleteChallenge forced when !TutorialModule.RewardChallenges.Contains(forced.challengeId) =>
            "no lesson completes that",
        BattlePassModule_SkipChallenge skip when !logic.GetModule<BattlePassModule>().IsActiveDailyChallenge(skip.challengeId) =>
            "it is not one of today's challenges",
        BattlePassModule_SkipChallenge when !purse.TryTake(BattlePassModule.SkipChallengeItemId) => NotPaid,
        BattlePassModule_RefreshDailyChallenges { force: true } when !purse.TryTake(BattlePassModule.RefreshItemId) => NotPaid,
        ItemMergeModule_MergeItems merge when !TryTakePriceOf(merge, logic.GetModule<ItemMergeModule>()) => NotPaid,
        BattlePassModule_RescheduleSeasonEnd => "it is for developers",
        _ => null,
    };

    bool IsOnSale(ISharedLogic logic, string packId)
    {
        // The module rejects an unknown pack.
        if (logic.GetModule<ShopModule>().GetPurchaseDef(packId) is not { } pack)
            return true;

        var shop = logic.GetModule<ZephShopModule>();
        bool isUnlocked = pack.PackDefs.All(line => shop.CheckBuyConditions(line.ItemId, out _));
        bool isDaily = defs.RotatableShopSlotPoolDefs.Exists(entry => entry.ShopItemId == packId);
        return isUnlocked && (!isDaily || logic.GetModule<RotatableShopModule>().PurchaseAvailable(packId));
    }
}
