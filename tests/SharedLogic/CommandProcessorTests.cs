using TamberLib.Progress.Players;
using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.State.Commands;
using TamberLib.State.Formats;
using TamberLib.State.SaveSystem;
using TamberLib.Trade.Shop;
using VantorDI;

namespace TamberLib;

public sealed class CommandProcessorTests : IDisposable
{
    readonly StrictLog _Log = new();
    readonly TestPlayer _Player = new();
    readonly ScriptedBackend _Backend = new();
    readonly CommandProcessor _Processor;
    readonly List<Exception?> _Told = [];

    public CommandProcessorTests()
    {
        ContainerHolder.Container.RegisterInstance<IRequestQueue>(_Backend);
        _Processor = SharedLogicCommand.CommandProcessor;
        _Processor.CriticalError += (_, cause) => _Told.Add(cause);
    }

    int? SavedSerial => _Player.Storage.UserProfile is { } saved ? Serializer.Deserialize<UserProfile>(saved).CommandSerialNumber : null;

    public void Dispose()
    {
        _Player.Dispose();
        _Log.Dispose();
    }

    [Fact]
    public void A_frame_and_its_events_do_not_wait_for_the_disk_but_the_next_command_does()
    {
        _Player.Get<NicknameModule>().NicknameChanged.Subscribe(_ => CountBattle());
        _Player.Storage.Disk.Reset();

        SharedLogicCommand.NicknameModule.SetUsername("Ahab", userAction: true);
        _Processor.RunSyncStep();
        _Processor.RunSyncStep();
        Assert.Equal((2, null), (_Player.Logic.CommandSerialNumber, SavedSerial));
        Assert.False(_Processor.IsEverythingKept);

        using var disk = FinishDiskSoon();
        CountBattle();
        Assert.Equal(1, SavedSerial);
        _Processor.Flush();
        Assert.Equal((3, true), (SavedSerial, _Processor.IsEverythingKept));
        Assert.Empty(_Backend.Sent);
    }

    [Fact]
    public void A_purchase_with_real_money_is_on_the_disk_before_it_is_announced()
    {
        int? savedWhenHeard = null;
        _Player.Get<NicknameModule>().NicknameChanged.Subscribe(_ => savedWhenHeard = SavedSerial);
        _Player.Storage.Disk.Reset();
        using var disk = FinishDiskSoon();

        SharedLogicCommand.NicknameModule.SetUsername("Ahab", userAction: true);
        SharedLogicCommand.UKassaModule.PurchaseIAP("pack", "product", "payment");
        _Processor.RunSyncStep();

        Assert.Equal(2, savedWhenHeard);
    }

    [Fact]
    public void After_a_failed_command_nothing_more_runs_and_the_last_good_profile_stays()
    {
        CountBattle();
        _Processor.RunSyncStep();

        Assert.ThrowsAny<Exception>(() => SharedLogicCommand.BattleRewardModule.CalculateBattleReward(null!));
        Assert.ThrowsAny<Exception>(CountBattle);
        _Processor.RunSyncStep();
        _Processor.Flush();

        Assert.Equal(1, SavedSerial);
        Assert.IsType<NullReferenceException>(Assert.Single(_Told));
        Assert.Single(_Log.Errors);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_save_that_a_full_disk_refused_is_written_once_there_is_room(bool local)
    {
        Play(local, withLog: true);
        _Player.Storage.IsFull = true;
        CountBattle();
        _Processor.RunSyncStep();
        _Processor.RunSyncStep();
        Assert.IsType<SaveException>(Assert.Single(_Told));
        Assert.Single(_Log.Errors);
        Assert.Empty(_Player.Storage.Log);

        _Player.Storage.IsFull = false;
        _Player.Clock.Advance(3);
        _Processor.RunSyncStep();

        Assert.Equal((1, local ? 0 : 1), (SavedSerial, _Player.Storage.Log.Count));
    }

    [Fact]
    public void Online_only_one_batch_is_in_flight_and_the_next_takes_everything_that_has_waited()
    {
        Play(local: false, withLog: false);
        for (var i = 0; i < 3; i++)
        {
            CountBattle();
            _Processor.RunSyncStep();
        }

        _Backend.Answer(ResponseCode.OK);
        _Processor.RunSyncStep();

        Assert.Equal(["1", "2 3"], Batches());
        Assert.Equal(_Player.Logic.GetStateControlHash(), _Backend.Sent[1].Header.ProcessCommandsBatchRequest!.hashCode);
        Assert.False(_Processor.IsEverythingKept);
        Assert.Null(SavedSerial);
    }

    [Fact]
    public void The_log_is_sent_one_version_at_a_time_until_it_is_accepted()
    {
        Play(local: false, withLog: true);
        CountBattle();
        CountBattle();
        SaveAndSend();
        _Player.Settings.SharedConfig.SharedLogicCrc++;
        CountBattle();

        foreach (var answer in new[] { ResponseCode.SERVER_EXCEPTION, ResponseCode.OK, ResponseCode.OK })
        {
            _Backend.Answer(answer);
            SaveAndSend();
        }

        Assert.Equal(["1 2", "1 2", "3"], Batches());
        Assert.True(_Processor.IsEverythingKept);
        Assert.Equal(3, SavedSerial);
    }

    [Fact]
    public void After_a_hash_conflict_the_backend_s_state_is_kept_and_no_purchase_succeeds()
    {
        Play(local: false, withLog: true);
        CountBattle();
        SaveAndSend();
        CountBattle();

        _Backend.Answer(ResponseCode.HASH_CHECK_FAILED, profile: Serializer.Serialize(new UserProfile { CommandSerialNumber = 40 }));

        Assert.Equal(PurchaseResult.Error, SharedLogicCommand.ShopModule.PurchaseItem("anything"));
        _Processor.Flush();
        Assert.Equal((40, 2, 0), (SavedSerial, _Player.Logic.CommandSerialNumber, _Player.Storage.Log.Count));
    }

    [Fact]
    public void A_command_that_a_stopped_game_gives_in_every_frame_is_reported_once()
    {
        _Backend.IsFrozen = true;
        for (int frame = 0; frame < 3; frame++)
            CountBattle();

        Assert.Single(_Told);
        Assert.Single(_Log.Errors);
        Assert.Equal(0, _Player.Logic.CommandSerialNumber);
    }

    [Fact]
    public void The_shared_clock_follows_the_backend_and_stops_when_that_is_silent_for_too_long()
    {
        Play(local: false, withLog: false);
        var time = new SharedTime();
        ContainerHolder.Container.Inject(time);
        var backendTime = new DateTime(2031, 5, 1, 0, 0, 0, DateTimeKind.Utc);
        Assert.Equal(_Player.Clock.UtcNow, time.Now);

        _Backend.Answer(ResponseCode.OK, now: backendTime);
        _Backend.Answer(ResponseCode.OK, now: backendTime);
        Pass(seconds: 90);
        Assert.Equal((backendTime.AddSeconds(90), 2), (time.Now, _Backend.Sent.Count));

        Pass(seconds: 1800);
        Assert.Equal((backendTime, false), (time.Now, time.IsSynced));
    }

    static void CountBattle() => SharedLogicCommand.ZephPlayerInfoModule.IncrementPlayersBattles();

    void Play(bool local, bool withLog)
    {
        _Player.Settings.UseLocalState = local;
        _Player.Settings.EnableOfflineSharedLogic = withLog;
    }

    Timer FinishDiskSoon() => new(_ => _Player.Storage.Disk.Set(), null, dueTime: 50, Timeout.Infinite);

    /// <summary>Runs two frames: the second one sends what the first has written to the log.</summary>
    void SaveAndSend()
    {
        _Processor.RunSyncStep();
        _Processor.RunSyncStep();
    }

    void Pass(double seconds)
    {
        _Player.Clock.Advance(seconds);
        _Player.Clock.RunTimers();
    }

    IEnumerable<string> Batches() => _Backend.Sent.Select(item =>
        string.Join(' ', Serializer.Deserialize<CommandBatch>(item.Data!).commandsList.Select(command => command.SerialNumber)));

    sealed class ScriptedBackend : IRequestQueue
    {
        public event Action<Response, DataCollection>? OnComplete;
        public event Action<Response, Exception>? OnFailed;

        public List<RequestQueueItem> Sent { get; } = [];
        public bool IsFrozen { get; set; }

        public RequestQueueItem SendRequest(
            string method, Request header, Action<Response, DataCollection> onComplete, byte[]? data, byte[]? state, bool async)
        {
            Sent.Add(new RequestQueueItem { Method = method, Header = header, OnComplete = onComplete, Data = data, State = state });
            return Sent[^1];
        }

        public void CancelRequest(RequestQueueItem item) { }

        public void Answer(ResponseCode code, byte[]? profile = null, DateTime now = default)
        {
            var response = new Response { ResponseCode = code, ActualUserProfile = profile, Timestamp = now.Ticks };
            Sent[^1].Finished = true;
            if (code == ResponseCode.OK)
                (OnComplete + Sent[^1].OnComplete)(response, new DataCollection());
            else
                OnFailed?.Invoke(response, new IOException());
        }
    }
}
