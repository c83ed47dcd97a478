namespace Zeph.Contexts;

/// <summary>A team battle, from the search for a match to the way out.</summary>
public sealed class GameContext(GameStartParameters parameters) : BattleContext(parameters)
{
    const float SecondsToRead = 3;

    protected override TaskQueue LoadTasks =>
    [
        Call<ConnectionObserverService>(observer => observer.StartObservingConnection()),
        new SentMatchRequestSignalTask(),
        Call<BattlePassService>(pass => pass.OnBattleRequested()),
        .. MatchmakingScene,
        StartParameters,
        .. Configs,
        Config<AbilityUseProbabilitiesConfig>(),
        Call<LocalPlayerEquipService>(equipment => equipment.StartLoadPlayerEquip()),
        Config<BotShipsConfig>(),
        Service<MatchmakerMatchInfo>(),
        Service<GameSceneLoadingAnalyticsProvider>(),
        .. Messaging,
        Branch(HostIsOnline, PhotonTasks, PhotonOfflineTasks),
        Service<RoomDataService>(),
        Signal<ConnectingToGameServerStatusSignal>(),
        ConnectToGameServerTasks,
        CommandSynchronization,
        Branch(HostIsOnline, PhotonConfigsTasks, OfflineConfigsTasks),
        new AnnounceRosterTask(),

        // For a player who was away, the first snapshot may already end the battle.
        Call<ChallengeContextService>(challenges => challenges.StartSaveProgressBattleChallenge()),
        .. ClockAndSnapshots,
        .. Voices,
        .. WorldAndMap,
        Call<ConnectionObserverService>(observer => observer.FinishObservingConnection()),
        Signal<GameReadySignal>(),
    ];

    protected override TaskQueue UnloadTasks =>
    [
        .. Disconnection,
        ExitTask(new SetLoadingScreenTask(), Status(Constants.LoadingStatusKeys.GameUnloadGame)),

        // Only now, because the deeds of a player whose ship was lost are counted when the world ends.
        Call<ChallengeContextService>(challenges => challenges.StopSaveProgressBattleChallenge()),
    ];

    static TaskQueue PhotonTasks =>
    [
        new InitializePhotonServer(),
        Service<ReconnectCallbacksService>(),
    ];

    static TaskQueue PhotonConfigsTasks => [new RegisterGameServerConfigs()];

    static TaskQueue ConnectToGameServerTasks =>
    [
        Branch(HasKeptMatch, [new AnnounceLastMatchTask(), .. Connection(inLobby: true)], Connection()),
        Branch(
            CanReturn, ConnectToLastGameTasks,
            [Branch(container => KeptMatchOf(container).WasCutOff, TellOfLastBattleTasks, []), .. ConnectToNewGameTasks]),
    ];

    /// <summary>The search may take no time at all, but the player must be able to read why there is one.</summary>
    static TaskQueue TellOfLastBattleTasks =>
        [Signal<LastBattleOverSignal>(), Signal<ClearRoomDataSignal>(), new DelayTask(SecondsToRead)];

    static TaskQueue ConnectToLastGameTasks =>
    [
        Signal<ConnectingToBattleStatusSignal>(),
        new ReJoinGameMatchmakerTask(),
        new ReJoinRoomTask(AnswerTimeout),
        Signal<LoadingTheBattleStatusSignal>(),
    ];

    static TaskQueue ConnectToNewGameTasks =>
    [
        Signal<InitializingPlayersSearchStatusSignal>(),
        Service<MatchmakerDataToolService>(),
        Branch(MatchmakerIsOnline, MatchmakerTasks, MatchmakerOfflineTasks),
        Service<LoadBattleSceneResourceService>(),
        new WaitForMatchmakerConnection(ConnectTimeout),
        Signal<SearchingForPlayersStatusSignal>(),
        new RunMatchmakerRequest(AnswerTimeout),
        Asset<BotShipsConfig>(),
        new BotGeneration(),
        Signal<ConnectingToBattleStatusSignal>(),
        new CreateOrJoinRoom(AnswerTimeout),
        new CompleteMatchmakerSession(),
        Signal<LoadingTheBattleStatusSignal>(),
    ];

    static TaskQueue MatchmakerTasks => [Service<IMatchmakerService, MatchmakerService>()];

    static TaskQueue MatchmakerOfflineTasks => [Service<IMatchmakerService, OfflineMatchmakerService>()];

    static bool HostIsOnline(Container container) => !container.Require<PhotonConnectionSettings>().ForceOfflineMode;

    static KeptMatch KeptMatchOf(Container container) => new(container.Require<OnlineSession>().Server);

    static bool HasKeptMatch(Container container) => HostIsOnline(container) && KeptMatchOf(container).RoomName is not null;

    static bool CanReturn(Container container) => KeptMatchOf(container) is { RoomName: { } room, Match: { } match }
        && container.Require<IGameServer>().RoomExists(room) && HasRulesOf(match) && HasMapOf(match);

    /// <summary>The game may have been updated since it was closed, and its weapons would not be those of the other players.</summary>
    static bool HasRulesOf(MatchmakerMatchInfo match) => match.Version is null || match.Version == MatchmakerDataToolService.Version;

    /// <summary>The map may have been updated since the game was closed, and the other players would not be on the new version.</summary>
    static bool HasMapOf(MatchmakerMatchInfo match) =>
        match.MapHash is null || match.MapHash == MatchmakerDataToolService.HashOf(match.Map, match.AvailableEnvironment);

    static bool MatchmakerIsOnline(Container container) => !container.Require<MatchmakerConnectionSettings>().ForceOfflineMode;
}
