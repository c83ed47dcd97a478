using Zeph.Signals;
using Zeph.UI;

namespace Zeph.Analytics.Sinks;

public sealed partial class AmplitudeIntegrationService
{
    void ListenToApplication()
    {
        Listen<AnalyticsAppInstallSignal>("App_Install");
        Listen<AnalyticsAppInitializationSignal>("App_Init");
        Listen<GDPRAcceptedSignal>("User_PolicyAccepted");
        Listen<BackendConnectedSignal>("App_BackendConnected");
        Listen<ManifestDownloadedSignal>("App_ManifestDownloaded");
        Listen<AuthorizationCompletedSignal>("User_AuthorizationComplete");
        Listen<AnalyticsSceneLoadStarted>(load => Send("App_SceneLoadStarted", ("SceneName", load.SceneName)));
        Listen<AnalyticsSceneLoadComplete>(load => Send("App_SceneLoadComplete", ("SceneName", load.SceneName)));
        Listen<AnalyticsBundleDownloadWindowOpenedSignal>("App_BundleDownloadWindowOpened");
        Listen<AnalyticsBundleDownloadWindowClosedSignal>("App_BundleDownloadWindowClosed");
        Listen<PrepareTaskSignal>(task => Send("Menu_PrepareTask", ("Task", task.TaskName)));
        Listen<AnalyticsInitialShipSelected>(choice => Send("User_InitialShipSelected", ("ShipId", choice.ShipId)));
        Listen<DebugAnalyticsSignal>(mark =>
        {
            if (!string.IsNullOrEmpty(mark.Id))
                Send(mark.Id);
        });

        _AssetBundleService.OnBundleLoadStarted += OnBundleStarted;
        _AssetBundleService.OnBundleLoadEnd += OnBundleEnded;
    }

    void ListenToMatches()
    {
        Listen<AnalyticsBattleButtonClicked>("Menu_BattleButtonClicked");
        Listen<AnalyticsMatchRequestedSignal>(match => Send(
            "Match_MatchRequested", ("MatchIndex", match.MatchIndex), ("ShipId", match.ShipId), ("MatchRank", match.MatchRank)));
        Listen<MatchMatchmakingServerConnected>("Match_MatchmakingServerConnected");
        Listen<MatchMatchmakingStartedSignal>(match => Send(
            "Match_MatchmakingStarted", ("MatchIndex", match.MatchIndex), ("MatchRank", match.MatchRank)));
        Listen<MatchMatchmakingCompleteSignal>(match => Send(
            "Match_MatchmakingComplete", ("MatchIndex", match.MatchIndex), ("MatchRank", match.MatchRank)));
        Listen<MatchGameServerConnectedSignal>("Match_GameServerConnected");
        Listen<MatchGameRoomConnected>("Match_GameRoomConnected");
        Listen<AnalyticsMatchSceneLoadStarted>(load => Send(
            "Match_SceneLoadStarted", ("SceneName", load.SceneName), ("MatchIndex", load.MatchIndex), ("MatchRank", load.MatchRank)));
        Listen<AnalyticsMatchSceneLoadCompleted>(load => Send(
            "Match_SceneLoadCompleted", ("SceneName", load.SceneName), ("MatchIndex", load.MatchIndex), ("MatchRank", load.MatchRank)));
        Listen<AnalyticsMatchStartedSignal>(match => Send(
            "Match_MatchStarted", ("MatchIndex", match.MatchIndex), ("ShipId", match.ShipId), ("MatchRank", match.MatchRank),
            ("PlayerSkillLevel", match.PlayerSkillLevel), ("RealPlayerCount", match.RealPlayersCount)));
        Listen<AnalyticsMatchCompletedSignal>(match => Send(
            "Match_MatchComplete", ("MatchIndex", match.MatchIndex), ("ShipId", match.LocalPlayerShipId), ("MatchRank", match.MatchRank),
            ("MatchResult", match.MatchResult), ("Kills", match.LocalPlayerKills), ("Deaths", match.LocalPlayerDeaths),
            ("BattleQuality", match.BattleQuality), ("BattleGrade", match.BattleGrade)));
        Listen<AnalyticsBattleResultPanelActionSignal>(result => Send(
            "Match_ResultWindow", ("MatchIndex", result.MatchIndex), ("MapId", result.MapId), ("MatchId", result.MatchId),
            ("MatchResult", result.MatchResult), ("MatchResultAction", result.Action)));
        Listen<ErrorLoadGameAnalyticsSignal>(error => Send(
            "Match_InitializationError", ("ErrorStatus", error.ErrorStatus), ("GameServer", error.GameServer)));
        Listen<ErrorConnectionGameAnalyticsSignal>(error => Send("Match_InBattleConnectionError", ("GameServer", error.GameServer)));
    }

    void ListenToMenu()
    {
        Listen<SwitchUIStateCompletedSignal>(change => Send(
            "Menu_ScreenChanged", ("SourceScreen", ScreenName(change.OldState)), ("TargetScreen", ScreenName(change.NewState))));
        Listen<AnalyticsShipPurchasedSignal>(ship => Send(
            "Menu_ShipPurchased", ("ShipId", ship.ShipItemId), ("ShipRank", ship.ShipRank), ("ShipType", ship.ShipType),
            ("MatchIndex", ship.BattlesCount)));
        Listen<AnalyticsDropRouletteShopClick>("Menu_RouletteEventShopClicked");
        Listen<AnalyticsDropRouletteRollSignal>(roll => Send(
            "Menu_RouletteEventRolled", ("RouletteType", RouletteType(roll.Classified)), ("RollCount", roll.RollCount)));
        Listen<AnalyticsDropRouletteLimitedItemSignal>(drop => Send(
            "Menu_RouletteEventTargetItemDropped", ("ItemId", drop.ItemTemplateId), ("ItemCount", drop.ItemCount),
            ("RouletteType", RouletteType(drop.Classified)), ("RouletteSlotId", drop.SlotId), ("RollCount", drop.RollCount),
            ("DropCount", drop.TakenCount)));
        Listen<AnalyticsOfferSignal>(OnOffer);
        Listen<AnalyticsMenuUpgradeAttempt>(upgrade => Send(
            "Menu_UpgradeAttempt", ("ItemId", upgrade.ItemId), ("StatId", upgrade.StatId), ("isMergeableItem", upgrade.IsMergeableItem),
            ("TargetLevel", upgrade.TargetLevel), ("AttemptResult", upgrade.AttemptUpgradeResult),
            ("MaxLevelAchieved", upgrade.MaxLevelAchieved)));
        Listen<AnalyticsMenuUpgradeProbabilityBoosted>(boost => Send(
            "Menu_UpgradeProbabilityBoosted", ("ItemId", boost.ItemId), ("StatId", boost.StatId),
            ("isMergeableItem", boost.IsMergeableItem), ("TargetLevel", boost.TargetLevel)));
        Listen<AnalyticsMenuMergeCompleted>(merge => Send("Menu_MergeCompleted", ("ItemId", merge.ItemId)));
        Listen<AnalyticsMenuMergeWindowOpened>("Menu_MergeWindowOpened");
    }

    void ListenToChallenges()
    {
        OnPass<AnalyticsBattlePassNewDailyChallengesSignal>(added =>
        {
            foreach (var daily in added.Challenges)
                Send("Menu_BattlePassChallengeAdded", ("ChallengeId", daily.Id), ("Premium", Bit(daily.Premium)));
        });
        OnPass<AnalyticsBattlePassCanceledDailyChallengesSignal>(canceled =>
        {
            foreach (var (id, premium, claimed) in canceled.Challenges)
                Send("Menu_BattlePassChallengeCanceled", ("ChallengeId", id), ("Premium", Bit(premium)), ("Claimed", Bit(claimed)));
        });
        OnPass<AnalyticsBattlePassChallengeClaimedSignal>(claim => Send(
            "Menu_BattlePassChallengeClaimed", ("ChallengeId", claim.ChallengeId), ("Premium", Bit(claim.Premium)),
            ("AutoClaimed", Bit(claim.AutoClaimed))));
        OnPass<AnalyticsBattlePassQuestSignal>(quest =>
        {
            if (quest.Type == QuestType.Battle_Pass)
                Send("Menu_BattlePassChallengeCompleted", ("ChallengeId", quest.IdQuest), ("Premium", 1));
            else if (quest.Type == QuestType.Rookie_Path)
                Send("Menu_RookiePathChallengeChanged", ("ChallengeId", quest.IdQuest));
        });
        Listen<AnalyticsRookiePathChallengeCompletedSignal>(done => Send(
            "Menu_RookiePathChallengeCompleted", ("ChallengeId", done.ChallengeId)));
        Listen<AnalyticsRookiePathChallengeClaimedSignal>(claim => Send(
            "Menu_RookiePathChallengeRewardClaimed", ("ChallengeId", claim.ChallengeId)));
        Listen<AnalyticsRookiePathStageCompletedSignal>(done => Send("Menu_RookiePathStageCompleted", ("StageId", done.StageId)));
        Listen<AnalyticsRookiePathStageRewardClaimedSignal>(claim => Send("Menu_RookiePathStageRewardClaimed", ("StageId", claim.StageId)));
    }

    void ListenToTutorials()
    {
        Listen<TutorialStartedSignal>(lesson => Send("Tutorial_Started", ("TutorialId", lesson.TutorialId)));
        Listen<TutorialCompletedSignal>(lesson => Send(
            "Tutorial_Completed", ("TutorialId", lesson.TutorialId), ("TutorialSkiped", lesson.Skiped)));
        Listen<TutorialDiscardedSignal>(lesson => Send(
            "Tutorial_Discarded", ("TutorialId", lesson.TutorialId), ("FailReason", lesson.FailReason)));
        Listen<TutorialStepCompleteSignal>(step => Send(
            "Tutorial_StepCompleted", ("TutorialId", step.TutorialId), ("TutorialStepId", step.StepId),
            ("TutorialStepNumber", step.StepNumber)));
    }

    /// <summary>
    /// Updates the properties of the pass before the event is sent, so that the event is evaluated with the current ones.
    /// </summary>
    void OnPass<TSignal>(Action<TSignal> handler) => Listen<TSignal>(signal =>
    {
        SetBattlePassInfo();
        handler(signal);
    });

    void OnOffer(AnalyticsOfferSignal offer)
    {
        string? name = offer.ActionType switch
        {
            OfferActionType.show => "Menu_OfferShown",
            OfferActionType.close => "Menu_OfferClosed",
            OfferActionType.purchase => "Menu_OfferPurchased",
            _ => null,
        };
        if (name is null)
            return;
        Send(
            name, ("OfferSource", offer.OfferSource), ("OfferId", offer.OfferId), ("OfferType", offer.OfferPurchaseType),
            ("OfferIapId", offer.OfferIapId), ("ShowDuration", offer.ShowDuration));
    }

    void OnBundleStarted(string bundle) => Send("App_BundleDownloadStarted", ("BundleName", bundle));

    void OnBundleEnded(string bundle, TimeSpan duration) => Send("App_BundleDownloadComplete", ("BundleName", bundle));

    static string ScreenName(UIState? state) => state?.GetType().Name.Replace(nameof(UIState), "") ?? "None";

    static string RouletteType(bool isClassified) => isClassified ? "classified" : "normal";
}
