namespace Zeph.Contexts;

/// <summary>A short battle without a network, in which the player tries a ship.</summary>
public sealed class TestDriveContext(GameStartParameters parameters) : BattleContext(parameters)
{
    protected override TaskQueue LoadTasks =>
    [
        .. MatchmakingScene,
        StartParameters,
        .. Configs,
        Config<BotShipsConfig>("Config/TestDriveBotShipsConfig"),
        Service<MatchmakerMatchInfo>(),
        .. Messaging,
        PhotonOfflineTasks,
        Service<RoomDataService>(),
        Signal<ConnectingToGameServerStatusSignal>(),
        Feature(ConnectToGameServerTasks),
        CommandSynchronization,
        OfflineConfigsTasks,
        Service<BotNamesService>(),
        new AnnounceRosterTask(),
        .. ClockAndSnapshots,
        .. Voices,
        .. WorldAndMap,
        Call<ChallengeContextService>(challenges => challenges.StopSaveProgressBattleChallenge()),
        Signal<GameReadySignal>(),
    ];

    protected override TaskQueue UnloadTasks =>
    [
        .. Disconnection,
        ExitTask(),
    ];

    static TaskQueue ConnectToGameServerTasks => [Connection(), ConnectToNewGameTasks];

    static TaskQueue ConnectToNewGameTasks =>
    [
        Service<MatchmakerDataToolService>(),
        new CreateTestDriverMatchmakerDataTask(),
        new BotGeneration(),
        Signal<ConnectingToBattleStatusSignal>(),
        new CreateOrJoinRoom(AnswerTimeout),
        Signal<LoadingTheBattleStatusSignal>(),
    ];
}
