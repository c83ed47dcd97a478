using Zeph.Signals;
using Zeph.UI;

namespace Zeph.Analytics.Sinks;

public sealed partial class AmplitudeIntegrationService
{
    void CountApplication()
    {
        On<AnalyticsAppInstallSignal>("App_Install");
        On<AnalyticsAppInitializationSignal>("App_Init");
        On<GDPRAcceptedSignal>("User_PolicyAccepted");
        On<BackendConnectedSignal>("App_BackendConnected");
        On<ManifestDownloadedSignal>("App_ManifestDownloaded");
        On<AuthorizationCompletedSignal>("User_AuthorizationComplete");
        On<AnalyticsSceneLoadStarted>(load => Send("App_SceneLoadStarted", ("SceneName", load.SceneName)));
        On<AnalyticsSceneLoadComplete>(load => Send("App_SceneLoadComplete", ("SceneName", load.SceneName)));
        On<AnalyticsBundleDownloadWindowOpenedSignal>("App_BundleDownloadWindowOpened");
        On<AnalyticsBundleDownloadWindowClosedSignal>("App_BundleDownloadWindowClosed");
        On<PrepareTaskSignal>(task => Send("Menu_PrepareTask", ("Task", task.TaskName)));
        On<AnalyticsInitialShipSelected>(choice => Send("User_InitialShipSelected", ("ShipId", choice.ShipId)));
        On<DebugAnalyticsSignal>(mark =>
        {
            if (!string.IsNullOrEmpty(mark.Id))
                Send(mark.Id);
        });

        _Bundles.OnBundleLoadStarted += OnBundleStarted;
        _Bundles.OnBundleLoadEnd += OnBundleEnded;
        AtUnload(() => _Bundles.OnBundleLoadStarted -= OnBundleStarted);
        AtUnload(() => _Bundles.OnBundleLoadEnd -= OnBundleEnded);
    }

    void CountMatches()
    {
        On<AnalyticsBattleButtonClicked>("Menu_BattleButtonClicked");
        On<AnalyticsMatchRequestedSignal>(match => Send(
            "Match_MatchRequested", ("MatchIndex", match.MatchIndex), ("ShipId", match.ShipId), ("MatchRank", match.MatchRank)));
        On<MatchMatchmakingServerConnected>("Match_MatchmakingServerConnected");
        On<MatchMatchmakingStartedSignal>(match => Send(
            "Match_MatchmakingStarted", ("MatchIndex", match.MatchIndex), ("MatchRank", match.MatchRank)));
        On<MatchMatchmakingCompleteSignal>(match => Send(
            "Match_MatchmakingComplete", ("MatchIndex", match.MatchIndex), ("MatchRank", match.MatchRank)));
        On<MatchGameServerConnectedSignal>("Match_GameServerConnected");
        On<MatchGameRoomConnected>("Match_GameRoomConnected");
        On<AnalyticsMatchSceneLoadStarted>(load => Send(
            "Match_SceneLoadStarted", ("SceneName", load.SceneName), ("MatchIndex", load.MatchIndex), ("MatchRank", load.MatchRank)));
        On<AnalyticsMatchSceneLoadCompleted>(load => Send(
            "Match_SceneLoadCompleted", ("SceneName", load.SceneName), ("MatchIndex", load.MatchIndex), ("MatchRank", load.MatchRank)));
        On<AnalyticsMatchStartedSignal>(match => Send(
            "Match_MatchStarted", ("MatchIndex", match.MatchIndex), ("ShipId", match.ShipId), ("MatchRank", match.MatchRank),
            ("PlayerSkillLevel", match.PlayerSkillLevel), ("RealPlayerCount", match.RealPlayersCount)));
        On<AnalyticsMatchCompletedSignal>(match => Send(
            "Match_MatchComplete", ("MatchIndex", match.MatchIndex), ("ShipId", match.LocalPlayerShipId), ("MatchRank", match.MatchRank),
            ("MatchResult", match.MatchResult), ("Kills", match.LocalPlayerKills), ("Deaths", match.LocalPlayerDeaths),
            ("BattleQuality", match.BattleQuality), ("BattleGrade", match.BattleGrade)));
        On<AnalyticsBattleResultPanelActionSignal>(result => Send(
            "Match_ResultWindow", ("MatchIndex", result.MatchIndex), ("MapId", result.MapId), ("MatchId", result.MatchId),
            ("MatchResult", result.MatchResult), ("MatchResultAction", result.Action)));
        On<ErrorLoadGameAnalyticsSignal>(error => Send(
            "Match_InitializationError", ("ErrorStatus", error.ErrorStatus), ("GameServer", error.GameServer)));
        On<ErrorConnectionGameAnalyticsSignal>(error => Send("Match_InBattleConnectionError", ("GameServer", error.GameServer)));
    }

    void CountMenu()
    {
        On<SwitchUIStateCompletedSignal>(change => Send(
            "Menu_ScreenChanged", ("SourceScreen", ScreenName(change.OldState)), ("TargetScreen", ScreenName(change.NewState))));
        On<AnalyticsShipPurchasedSignal>(ship => Send(
            "Menu_ShipPurchased", ("ShipId", ship.ShipItemId), ("ShipRank", ship.ShipRank), ("ShipType", ship.ShipType),
            ("MatchIndex", ship.BattlesCount)));
        On<AnalyticsDropRouletteShopClick>("Menu_RouletteEventShopClicked");
        On<AnalyticsDropRouletteRollSignal>(roll => Send(
            "Menu_RouletteEventRolled", ("RouletteType", RouletteType(roll.Classified)), ("RollCount", roll.RollCount)));
        On<AnalyticsDropRouletteLimitedItemSignal>(drop => Send(
            "Menu_RouletteEventTargetItemDropped", ("ItemId", drop.ItemTemplateId), ("ItemCount", drop.ItemCount),
            ("RouletteType", RouletteType(drop.Classified)), ("RouletteSlotId", drop.SlotId), ("RollCount", drop.RollCount),
            ("DropCount", drop.TakenCount)));
        On<AnalyticsOfferSignal>(OnOffer);
        On<AnalyticsMenuUpgradeAttempt>(upgrade => Send(
            "Menu_UpgradeAttempt", ("ItemId", upgrade.ItemId), ("StatId", upgrade.StatId), ("isMergeableItem", upgrade.IsMergeableItem),
            ("TargetLevel", upgrade.TargetLevel), ("AttemptResult", upgrade.AttemptUpgradeResult),
            ("MaxLevelAchieved", upgrade.MaxLevelAchieved)));
        On<AnalyticsMenuUpgradeProbabilityBoosted>(boost => Send(
            "Menu_UpgradeProbabilityBoosted", ("ItemId", boost.ItemId), ("StatId", boost.StatId),
            ("isMergeableItem", boost.IsMergeableItem), ("TargetLevel", boost.TargetLevel)));
        On<AnalyticsMenuMergeCompleted>(merge => Send("Menu_MergeCompleted", ("ItemId", merge.ItemId)));
        On<AnalyticsMenuMergeWindowOpened>("Menu_MergeWindowOpened");
    }

    void CountChallenges()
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
        On<AnalyticsRookiePathChallengeCompletedSignal>(done => Send(
            "Menu_RookiePathChallengeCompleted", ("ChallengeId", done.ChallengeId)));
        On<AnalyticsRookiePathChallengeClaimedSignal>(claim => Send(
            "Menu_RookiePathChallengeRewardClaimed", ("ChallengeId", claim.ChallengeId)));
        On<AnalyticsRookiePathStageCompletedSignal>(done => Send("Menu_RookiePathStageCompleted", ("StageId", done.StageId)));
        On<AnalyticsRookiePathStageRewardClaimedSignal>(claim => Send("Menu_RookiePathStageRewardClaimed", ("StageId", claim.StageId)));
    }

    void CountTutorials()
    {
        On<TutorialStartedSignal>(lesson => Send("Tutorial_Started", ("TutorialId", lesson.TutorialId)));
        On<TutorialCompletedSignal>(lesson => Send(
            "Tutorial_Completed", ("TutorialId", lesson.TutorialId), ("TutorialSkiped", lesson.Skiped)));
        On<TutorialDiscardedSignal>(lesson => Send(
            "Tutorial_Discarded", ("TutorialId", lesson.TutorialId), ("FailReason", lesson.FailReason)));
        On<TutorialStepCompleteSignal>(step => Send(
            "Tutorial_StepCompleted", ("TutorialId", step.TutorialId), ("TutorialStepId", step.StepId),
            ("TutorialStepNumber", step.StepNumber)));
    }

    /// <summary>
    /// Updates the properties of the pass before the event is sent, so that the event is evaluated with the current ones.
    /// </summary>
    void OnPass<TSignal>(Action<TSignal> handler) => On<TSignal>(signal =>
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
