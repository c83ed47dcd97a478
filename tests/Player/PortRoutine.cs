/*
 * Carries out a player's errands in port: claiming rewards, buying, fitting, upgrading and
 * spinning roulettes. Modules answer the questions, while changes go out through
 * SharedLogicCommand, and purchases, fittings, upgrades and spins are then reported as deeds that
 * challenges can count. Enter brings the season, dailies and shops up to date, so it belongs
 * before the rest. Collect gathers what has become due and spends the keys last. Fitting and
 * upgrading work on the slots of the ship that is current at that moment.
 */
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Fleet.Upgrades;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Challenges;
using TamberLib.Progress.DailyRewards;
using TamberLib.Progress.HolidayEvents;
using TamberLib.Progress.RookiePath;
using TamberLib.State.Commands;
using TamberLib.Tables;
using TamberLib.Trade.Roulettes;
using TamberLib.Trade.Shop;
using static TamberLib.Simulated.DeedReporter;

namespace TamberLib.Simulated;

/// <summary>What a simulated player can do in port, all by commands and without real money.</summary>
sealed class PortRoutine(TestPlayer player)
{
    readonly InventoryModule _Inventory = player.Get<InventoryModule>();
    readonly BattlePassModule _Pass = player.Get<BattlePassModule>();
    readonly EquipmentModule _Equipment = player.Get<EquipmentModule>();
    readonly ShipModule _Ships = player.Get<ShipModule>();
    readonly ItemRankModule _Ranks = player.Get<ItemRankModule>();
    readonly UpgradeItemModule _Upgrades = player.Get<UpgradeItemModule>();

    public decimal Rank => _Ranks.GetItemRank(_Ships.CurrentShipId!);

    /// <summary>
    /// Looked up at each use, because a change of ship changes the slots.
    /// </summary>
    List<EquipmentSlotDef> Slots => player.Get<ShipSlotsEquipmentModule>().SlotDefsByShip[_Inventory.GetTemplateId(_Ships.CurrentShipId!)];

    public long Count(string templateId) => _Inventory.GetInventoryItemCount(templateId);

    /// <summary>The commands with which the port catches up with the calendar as it opens.</summary>
    public void Enter()
    {
        // Old rewards are claimed only if a switch has started, and before SwitchSeason completes
        // it.
        if (SharedLogicCommand.BattlePassModule.TryToStartSeasonSwitch())
        {
            SharedLogicCommand.BattlePassModule.ClaimUnclaimedRewards();
            SharedLogicCommand.BattlePassModule.SwitchSeason();
        }

        SharedLogicCommand.BattlePassModule.RefreshDailyChallenges(force: false);
        SharedLogicCommand.RookiePathModule.TryStartChallenges();
        SharedLogicCommand.HolidayEventModule.UpgradeForCurrentEvent();
        SharedLogicCommand.DropRouletteModule.RefreshDropRoulette();
        SharedLogicCommand.RotatableShopModule.TryFreeRotate();
        player.FireEvents();
    }

    /// <summary>Takes all rewards that are due and uses all keys. Returns the number of rewards, without the roulettes' prizes.</summary>
    public int Collect()
    {
        player.FireEvents();
        // The count does the claiming: its condition sends the command for each daily whose reward
        // is still open, and counts those that succeed.
        int rewards = _Pass.CurrentDailyChallenges.Count(daily =>
            _Pass.ChallengeRewardNotClaimed(daily) && SharedLogicCommand.BattlePassModule.ClaimChallengeReward(daily.Id));
        // The level is read anew for each reward, so a level gained from an earlier claim in this
        // pass already counts.
        rewards += _Pass.AllCurrentSeasonRewards.Count(reward =>
            _Pass.CanClaimReward(reward, _Pass.GetCurrentLvl()) && SharedLogicCommand.BattlePassModule.TakeReward(reward.Id, true, false));
        // These claims come before the spins, so that keys among the rewards are spent in the same
        // call.
        rewards += CollectGift() + CollectOnRookiePath() + CollectInEvent();
        Spin();
        player.FireEvents();
        return rewards;
    }

    public bool IsUnlocked(string templateId) => player.Get<ZephShopModule>().CheckBuyConditions(templateId, out _);

    /// <summary>Respects the account's level, as the screens do.</summary>
    public bool Buy(string shopId)
    {
        // Every line of the pack must be unlocked. An unknown shop id gives false, and no command
        // is sent.
        bool isOpen = player.Get<ShopModule>().GetPurchaseDef(shopId)?.PackDefs.All(line => IsUnlocked(line.ItemId)) ?? false;
        if (!isOpen || SharedLogicCommand.ShopModule.PurchaseItem(shopId) != PurchaseResult.Success)
            return false;
        Report(ChallengeType.BuyItem, 1, ChallengeParameter.ItemId, shopId);
        return true;
    }

    /// <summary>Takes command of the strongest ship, and fits the strongest of the idle items.</summary>
    public void FitOut()
    {
        // The ship comes first, since the loop below then reads the slots of the new ship.
        Swap(ShipEquipStrategy.ShipSlot, _Ships.ShipItems.MaxBy(_Ranks.GetItemRank)!);
        foreach (var slot in Slots.Where(slot => !slot.Lock))
        {
            // An empty slot counts as rank 0, so an idle item of any higher rank fills it.
            decimal fitted = _Equipment.GetSlotState(slot.Id) is { } state ? _Ranks.GetItemRank(state.ItemId) : 0;
            // Searched again for each slot, because an item fitted a moment ago is no longer idle.
            // Without a candidate the result is null.
            string? best = _Inventory.State.States.Keys
                .Where(item => !_Equipment.IsItemEquipped(item) && player.Get<ShipSlotsEquipmentModule>().Fits(item, slot.Id))
                .MaxBy(_Ranks.GetItemRank);
            // A tie changes nothing: an idle item of rank 3 doesn't replace a fitted one of rank
            // 3.
            if (best is not null && _Ranks.GetItemRank(best) > fitted)
                Swap(slot.Id, best);
        }
    }

    /// <summary>The templates in the shops that would make the current ship stronger.</summary>
    public IEnumerable<string> BetterEquipment() =>
        from slot in Slots
        let fitted = _Equipment.GetSlotState(slot.Id) is { } state ? _Ranks.GetItemRank(state.ItemId) : 0
        from item in player.Defs.EquipmentItemDefs
        where item.EquipmentSlotType == slot.SlotType && !slot.Lock && _Ranks.GetTemplateRank(item.Id) > fitted
        where player.Defs.ShopItemDefDict.ContainsKey(item.Id) && IsUnlocked(item.Id)
        select item.Id;

    /// <summary>Makes one attempt on the damage of each fitted weapon, as far as the alloy lasts.</summary>
    public void UpgradeWeapons()
    {
        // Empty slots give null and drop out. The result is ignored, so one refused upgrade
        // doesn't keep the others from their attempt.
        foreach (var fitted in Slots.Select(slot => _Equipment.GetSlotState(slot.Id)).OfType<EquipState>())
            Upgrade(fitted.ItemId, "ProjectileDamage");
    }

    /// <summary>False when no attempt could be made.</summary>
    public bool Upgrade(string itemId, string statId)
    {
        var result = SharedLogicCommand.UpgradeItemModule.Upgrade(itemId, statId, _Upgrades.GetPossibleUpgradeId(itemId, statId));
        // An unlucky attempt still counts as one and gives true, while a refusal, such as for lack
        // of currency, gives false. Callers that repeat until false rely on this difference.
        if (result is not (UpgradeResult.Success or UpgradeResult.UltraSuccess))
            return result is UpgradeResult.Failure or UpgradeResult.EpicFailure;

        Report(ChallengeType.SuccessUpgrade, 1);
        if (statId == "ProjectileDamage")
            Report(ChallengeType.SuccessUpgradeProjectileDamage, 1, ChallengeParameter.ItemId, _Inventory.GetTemplateId(itemId));
        return true;
    }

    /// <summary>Buys, fits and upgrades what the rookie path asks for, once the player has come to that stage.</summary>
    public void RunRookieErrands()
    {
        var path = player.Get<RookiePathModule>();
        // The first unclaimed stage is the current one. When all are claimed this is null, and the
        // loop below has nothing to do.
        var stage = path.RookiePathStages.FirstOrDefault(stage => !path.GetStageClaimed(stage.Id));
        foreach (var errand in stage?.Challenges.Where(errand => !player.Get<ChallengeModule>().GetChallengeCompleted(errand.Id)) ?? [])
        {
            if (errand.ChallengeType == ChallengeType.BuyItem)
                Buy(errand.ParameterValue);
            // Looked up after the purchase, so that an item just bought is found. An errand whose
            // item isn't owned is skipped.
            if (_Inventory.GetInstanceId(errand.ParameterValue) is not { } item)
                continue;
            if (errand.ChallengeType == ChallengeType.SuccessUpgradeProjectileDamage)
                Upgrade(item, "ProjectileDamage");
            if (errand.ChallengeType == ChallengeType.EquipItem)
                FitAnywhere(item);
        }
    }

    void FitAnywhere(string itemId)
    {
        var slots = player.Get<ShipSlotsEquipmentModule>();
        // Covers the slots of all owned ships, not just the current one. The first that fits is
        // taken even when occupied, and Swap then removes its item.
        var owned = _Ships.ShipItems.SelectMany(ship => slots.SlotDefsByShip[_Inventory.GetTemplateId(ship)]);
        if (!_Equipment.IsItemEquipped(itemId) && owned.FirstOrDefault(slot => slots.Fits(itemId, slot.Id)) is { } place)
            Swap(place.Id, itemId);
    }

    /// <summary>
    /// Empties the slot before fitting the new item, and reports the deed only if the fitting
    /// succeeds.
    /// </summary>
    void Swap(string slotId, string itemId)
    {
        if (_Equipment.GetSlotState(slotId) is { } fitted)
            SharedLogicCommand.EquipmentModule.UnEquipItem(fitted.ItemId, slotId);
        if (SharedLogicCommand.EquipmentModule.EquipItem(itemId, slotId))
            Report(ChallengeType.EquipItem, 1, ChallengeParameter.ItemId, _Inventory.GetTemplateId(itemId));
    }

    int CollectGift()
    {
        if (!player.Get<DailyRewardModule>().CanClaimReward(player.Now))
            return 0;
        SharedLogicCommand.DailyRewardModule.TryClaimDailyReward();
        return 1;
    }

    /// <summary>The screen shows one stage at a time.</summary>
    int CollectOnRookiePath()
    {
        var path = player.Get<RookiePathModule>();
        // No stage is left once all are claimed, which ends the recursion below.
        if (path.RookiePathStages.FirstOrDefault(stage => !path.GetStageClaimed(stage.Id)) is not var (id, challenges))
            return 0;
        int rewards = challenges.Count(challenge => SharedLogicCommand.RookiePathModule.ClaimChallengeReward(id, challenge.Id));
        // A claimed stage opens the next one, so the method calls itself. Three challenges and
        // their stage make 4, plus whatever the next stage yields; if the stage can't be claimed,
        // only the 3 count.
        return SharedLogicCommand.RookiePathModule.ClaimStageReward(id) ? rewards + 1 + CollectOnRookiePath() : rewards;
    }

    int CollectInEvent()
    {
        var events = player.Get<HolidayEventModule>();
        if (events.CurrentEvent is null)
            return 0;

        SharedLogicCommand.HolidayEventModule.GetFreePoints();
        SharedLogicCommand.HolidayEventModule.AddProgress(player.Logic.PlayerId);
        // Worked out after the points and progress are added, so that steps reached just now are
        // included. The array fixes the list before the claim changes what is claimable.
        int[] due = [.. events.EventRewards[events.CurrentEventId].Select(step => step.Key).Where(events.CanClaimReward)];
        // The steps are claimed in one command, so they count all together or not at all.
        return SharedLogicCommand.HolidayEventModule.ClaimHolidayReward(due) ? due.Length : 0;
    }

    /// <summary>Each roulette has keys for the other among its prizes.</summary>
    void Spin()
    {
        int spins;
        do
        {
            int normal = SharedLogicCommand.DropRouletteModule
                .RotateNormalRoulette((int)Count(CurrencyConstants.NormalRouletteKeyId)).Count;
            // Counted after the normal spins, so premium keys won there are used in this pass.
            // Normal keys won from the premium roulette wait for the next pass, and the loop ends
            // when a pass yields nothing from either.
            int premium = SharedLogicCommand.DropRouletteModule
                .RotatePremiumRoulette((int)Count(CurrencyConstants.PremiumRouletteKey)).Count;
            Report(ChallengeType.RotateRoulette, normal, ChallengeParameter.RouletteType, RouletteType.Normal);
            Report(ChallengeType.RotateRoulette, premium, ChallengeParameter.RouletteType, RouletteType.Premium);
            spins = normal + premium;
        }
        while (spins > 0);
    }
}
