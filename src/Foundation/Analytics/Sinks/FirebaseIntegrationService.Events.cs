using Zeph.Signals;

namespace Zeph.Analytics.Sinks;

public sealed partial class FirebaseIntegrationService
{
    void ListenToApplication()
    {
        Listen<AnalyticsAppInstallSignal>("App_Install");
        Listen<GDPRAcceptedSignal>("User_PolicyAccepted");
        Listen<AnalyticsSceneLoadStarted>(load => Send("App_SceneLoadStarted", ("SceneName", load.SceneName)));
        Listen<AnalyticsSceneLoadComplete>(load => Send("App_SceneLoadComplete", ("SceneName", load.SceneName)));
        Listen<AnalyticsInitialShipSelected>(choice => Send("User_InitialShipSelected", ("ShipId", choice.ShipId)));
        Listen<AnalyticsBundleDownloadWindowOpenedSignal>("App_BundleDownloadWindowOpened");
        Listen<AnalyticsBundleDownloadWindowClosedSignal>("App_BundleDownloadWindowClosed");

        _AssetBundleService.OnBundleLoadStarted += OnBundleStarted;
        _AssetBundleService.OnBundleLoadEnd += OnBundleEnded;
    }

    void ListenToMatches()
    {
        Listen<AnalyticsBattleButtonClicked>("Menu_BattleButtonClicked");
        Listen<AnalyticsMatchmakingSignal>(search => Send(
            "matchmaking", ("wait_time", search.MMTime), ("enemy_bot_count", search.EnemyBotCount),
            ("ally_bot_count", search.AllyBotCount), ("result", search.Result)));
        Listen<AnalyticsMatchStartedSignal>(match => Send(
            "level_start", ("level_number", match.MatchIndex), ("ship_id", match.ShipId), ("ship_rank", match.LocalPlayerShipRank),
            ("match_id", match.MatchId), ("map_id", match.MapId)));
        Listen<AnalyticsMatchCompletedSignal>(match => Send(
            "level_finish", ("level_number", match.MatchIndex), ("map_id", match.MapId), ("match_id", match.MatchId),
            ("result", match.MatchResult), ("time", match.MatchDuration), ("kills", match.LocalPlayerKills),
            ("deaths", match.PlayersDeaths), ("repair_use", match.LocalPlayerRepairUse), ("anti_missile_use", match.LocalPlayerFlareUse),
            ("vehicle_use", match.LocalPlayerPawnLaunch), ("ship_id", match.LocalPlayerShipId),
            ("deal_dmg", match.LocalPlayerShipDealDamage), ("receive_dmg", match.LocalPlayerShipDamageReceived),
            ("exp_reward", match.RewardExp), ("soft_reward", match.RewardSoft), ("ship_rank", match.LocalPlayerShipRank)));
        Listen<AnalyticsBattleResultPanelActionSignal>(result => Send(
            "result_window", ("level_number", result.MatchIndex), ("map_id", result.MapId), ("match_id", result.MatchId),
            ("result", result.MatchResult), ("action", result.Action)));
        Listen<AnalyticsKillShipSignal>(kill => Send(
            "kill", ("level_number", kill.MatchIndex), ("map_id", kill.MapId), ("match_id", kill.MatchId), ("time", kill.MatchDuration),
            ("remaining_enemy_count", kill.RemainingEnemyCount), ("coordinates", kill.Coordinates),
            ("coordinates_enemy", kill.CoordinatesEnemy), ("kills", kill.LocalPlayerKills), ("ship_id", kill.LocalPlayerShipId),
            ("vehicle_id", kill.LocalPlayerVehicleId), ("vehicle_type", kill.LocalPlayerVehicleType), ("enemy_ship_id", kill.EnemyShipId),
            ("ship_rank", kill.LocalPlayerShipRank), ("enemy_ship_rank", kill.EnemyShipRank), ("weapon_type", kill.WeaponType),
            ("weapon_id", kill.WeaponId), ("repair_use", kill.LocalPlayerRepairUse), ("anti_missile_use", kill.LocalPlayerFlareUse)));
        Listen<AnalyticsDeathShipSignal>(death => Send(
            "death", ("level_number", death.MatchIndex), ("map_id", death.MapId), ("match_id", death.MatchId),
            ("time", death.MatchDuration), ("remaining_enemy_count", death.RemainingEnemyCount), ("coordinates", death.Coordinates),
            ("coordinates_enemy", death.CoordinatesEnemy), ("kills", death.LocalPlayerKills), ("ship_id", death.LocalPlayerShipId),
            ("enemy_ship_id", death.EnemyShipId), ("ship_rank", death.LocalPlayerShipRank), ("enemy_ship_rank", death.EnemyShipRank),
            ("repair_use", death.LocalPlayerRepairUse), ("anti_missile_use", death.LocalPlayerFlareUse),
            ("repair_status", death.LocalPlayerRepairStatus), ("anti_missile_status", death.LocalPlayerFlareStatus),
            ("vehicle_id", death.LocalPlayerVehicleId), ("vehicle_type", death.LocalPlayerVehicleType)));
        Listen<AnalyticsScenePerformanceSignal>(window => Send(
            "scene_performance", ("level_number", window.MatchIndex), ("map_id", window.MapId), ("match_id", window.MatchId),
            ("min_fps", window.MinFps), ("avg_fps", window.AvgFps), ("avg_ping", window.AvgPing), ("max_ping", window.MaxPing),
            ("lags", window.Lags), ("spikes", window.Spikes), ("coordinates", window.Coordinates),
            ("graphics_presets", window.GraphicsPresets), ("fps_limit", window.FpsLimit), ("deal_dmg", window.DealDamage),
            ("receive_dmg", window.ReceiveDamage), ("vehicle_id", window.LocalPlayerVehicleId),
            ("vehicle_type", window.LocalPlayerVehicleType)));
    }

    void ListenToEconomy()
    {
        Listen<AnalyticsShopActionSignal>(shop => Send(
            "shop_action", ("shop_type", shop.ShopType), ("action", shop.Action), ("category", shop.Category), ("item_id", shop.ItemId),
            ("currency", shop.Currency), ("value", shop.Value)));
        Listen<SoftCurrencySignal>(flow => Send(
            "soft_currency", ("category", flow.CurrencyCategory), ("item_id", flow.ItemId), ("value", flow.Value)));
        Listen<HardCurrencySignal>(flow => Send(
            "hard_currency", ("category", flow.CurrencyCategory), ("item_id", flow.ItemId), ("value", flow.Value)));
        Listen<AnalyticsOfferSignal>(offer => Send(
            "offer", ("offer_action", offer.ActionType), ("offer_source", offer.OfferSource), ("offer_content", offer.OfferContent),
            ("offer_id", offer.OfferId), ("offer_type", offer.OfferPurchaseType), ("offer_name", offer.OfferIapId),
            ("show_duration", offer.ShowDuration)));
        Listen<AnalyticsInventoryActionSignal>(item => Send(
            "inventory_action", ("ship_id", item.ShipItemId), ("ship_rank", item.ShipRank), ("action", item.InventoryActionType),
            ("equip_id", item.EquipId), ("equip_type", item.InventoryActionEquipType), ("rarity", item.Rarity),
            ("equip_lvl", item.EquipLevel), ("currency", item.Currency), ("value", item.Value)));
        Listen<AnalyticsShipPurchasedSignal>(ship => Send(
            "ship_purchased", ("ship_id", ship.ShipItemId), ("ship_rank", ship.ShipRank), ("ship_type", ship.ShipType),
            ("level_number", ship.BattlesCount)));
    }

    void ListenToProgress()
    {
        Listen<AnalyticsLevelUpSignal>(rise => Send("new_user_lvl", ("level", rise.Level)));
        Listen<AnalyticsBattlePassProgress>(progress => Send("battle_pass_progress", ("action", progress.Action)));
        Listen<AnalyticsBattlePassQuestSignal>(quest => Send(
            "quest_action", ("quest_type", quest.Type), ("action", quest.Action), ("quest_id", quest.IdQuest), ("rewards", quest.Rewards)));
        Listen<AnalyticsBattlePassRewardSignal>(claim => Send("battle_pass_reward", ("level", claim.Level), ("reward", claim.RewardString)));
        Listen<TutorialStartedSignal>(lesson => Send("tutorial_started", TutorialName(lesson.TutorialNumber, lesson.TutorialId)));
        Listen<TutorialCompletedSignal>(lesson => Send(
            "tutorial_completed", TutorialName(lesson.TutorialNumber, lesson.TutorialId), ("skiped", Bit(lesson.Skiped))));
        Listen<TutorialDiscardedSignal>(lesson => Send(
            "tutorial_discarded", TutorialName(lesson.TutorialNumber, lesson.TutorialId), ("reason", lesson.FailReason)));
        Listen<TutorialStepCompleteSignal>(step =>
        {
            (string, object?)[] values =
                [TutorialName(step.TutorialNumber, step.TutorialId), ("step_name", $"{step.StepNumber}_{step.StepId}")];
            Send("tutorial_step_completed", values);
            Send("tutorial", values);
        });
    }

    void OnBundleStarted(string bundle) => Send("App_BundleDownloadStarted", ("BundleName", bundle));

    void OnBundleEnded(string bundle, TimeSpan duration) =>
        Send("App_BundleDownloadComplete", ("BundleName", bundle), ("Time", duration.TotalSeconds));

    static (string, object?) TutorialName(int number, string id) => ("tutorial_name", $"{number}_{id}");
}
