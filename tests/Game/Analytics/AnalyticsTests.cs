/*
 * Runs whole games on a temporary data folder and judges most of them by the analytics file left
 * there, which holds one JSON record per line with a sink, a name and values. A test that needs
 * consent writes it into the stored preferences first, then runs one or more games on the same
 * folder. The records are read back through Records, Names and Values, after the game that wrote
 * them has been disposed. Some tests ask live services instead, for example about play time, the
 * player's origin or the test group.
 */
using System.Text.Json;
using Quill.Analytics;
using Quill.Protocol.Configs;
using Quill.Signals;
using Quill.Tasks;
using Quill.Tests;
using TamberLib.Trade.Shop;
using Vantor.Devices;
using Zeph.Analytics;
using Zeph.Analytics.Sinks;
using Zeph.Contexts;
using Zeph.Online;
using Zeph.Online.Backend;
using Zeph.Shop;
using Zeph.Signals;
using Zeph.Startup;

namespace Zeph.Tests.Analytics;

/// <summary>Whole games, judged by the file that they leave in their data folder.</summary>
public sealed class AnalyticsTests : IDisposable
{
    const string AppSink = FirebaseIntegrationService.Name, ProductSink = AmplitudeIntegrationService.Name;

    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so cases never share a folder,
    /// while several runs within one case do.
    /// </summary>
    readonly string _Folder = Directory.CreateTempSubdirectory().FullName;

    string FilePath => Path.Combine(_Folder, AnalyticsEventSender.FileName);
    AppOptions Options => new() { DataPath = _Folder };

    public void Dispose() => Directory.Delete(_Folder, recursive: true);

    [Fact]
    public void A_player_who_was_never_asked_is_not_counted()
    {
        // The game ends before the check, so a file written as late as its shutdown would be found
        // too.
        using (var game = InPort())
        {
            game.Wait(1);
            Assert.False(game.Get<FirebaseIntegrationService>().AnalyticsEnabled);
        }

        Assert.False(File.Exists(FilePath));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Events_before_the_question_are_written_only_if_the_player_agrees(bool agrees)
    {
        using var servers = new TestServers("--only", "web");
        using (var log = new StrictLog())
        using (var app = new App(Options))
        {
            bool isAsked = false;
            // The callback sees one start task after another. The flag is joined with |= because a
            // plain assignment would lose it at the next task.
            ProjectAppInitializationPoint.InitializeApplication(
                new StartOptions(FirstContext.Menu) { Server = servers.Address }, task => isAsked |= task is WaitAcceptedGDPRTask);
            Assert.True(app.RunUntil(() => isAsked, limitSeconds: 600));
            // Another second with the question open gives early events time to leak to disk, which
            // they must not do.
            app.RunFor(1);
            Assert.False(File.Exists(FilePath));
            // Agreement is given by setting the preference directly, not through the window. In
            // the other case nothing is set and the question stays open.
            if (agrees)
                app.Preferences.SetInt(GDPRService.AcceptedGDPRKey, GDPRService.Number);
            app.Step(2);
        }

        // This test starts the app without BootedGame and the composition root is static, so it is
        // reset by hand before another game is composed.
        Quill.Composition.CompositionRoot.Reset();
        Assert.Equal(agrees, File.Exists(FilePath));
        Assert.Equal(agrees, Stored().Has(AnalyticsFirstSessionService.FIRST_SESSION_KEY));
        // Superset takes the required names first, so further events in the file do no harm.
        if (agrees)
            Assert.Superset(new HashSet<string> { "App_Install", "technical", "User_PolicyAccepted" }, Names(AppSink).ToHashSet());
    }

    [Fact]
    public void The_funnel_of_an_online_player_tells_the_first_start_from_the_next()
    {
        using var servers = new TestServers("--only", "web");
        BootedGame.Joining(servers.Address, _Folder).Dispose();
        var first = Values(AppSink, "technical");
        BootedGame.Joining(servers.Address, _Folder).Dispose();
        // The second run appends to the file of the first. With five steps from the first run, its
        // own records begin at index 5.
        var second = Values(AppSink, "technical")[first.Count..];

        // The names are sorted before the comparison, so the steps may finish in any order, but
        // each must be there exactly once.
        Assert.Equal(
            ["01_appInitialization", "02_authorizationComplete", "03_backendConnected", "04_manifestDownloaded", "05_gameReady"],
            first.Select(step => step.GetProperty("step_name").GetString()).Order());
        Assert.All(first, step => Assert.Equal(1, step.GetProperty("first_start").GetInt32()));
        // Five zeros check the number of steps in the second run as well as their flag.
        Assert.Equal([0, 0, 0, 0, 0], second.Select(step => step.GetProperty("first_start").GetInt32()));
        Assert.Single(Values(AppSink, "App_Install"));
        Assert.All(Values(AppSink, "tech_data"), data => Assert.Equal(Device.Cores, data.GetProperty("cpu_cores").GetInt32()));
        Assert.Equal("1", Values(AppSink, "player_lvl")[0].GetProperty("value").GetString());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_purchase_reaches_every_sink_that_counts_on_this_device(bool isInSample)
    {
        // Consent must come before the game starts, as it writes the preferences file that the
        // game opens.
        Consent(isInSample);
        using (var game = InPort())
        {
            game.CloseWindows();
            game.Get<IAPShopService>().Purchase("zeph.gold_2", "gold_2", callback: null);
            game.TellStore(TestStoreAnswer.Deliver);
            game.Wait(1);
        }

        string? price = Assert.Single(Values(AppSink, "payment_succeed")).GetProperty("price").GetString();
        Assert.Equal(price, Assert.Single(Values(AppsFlyerIntegrationService.Name, "af_purchase")).GetProperty("af_revenue").GetString());
        // The raw text of a JSON number is its digits, so it can equal the price text. A value
        // stored as a string would keep its quotes and fail.
        Assert.Equal(price, Assert.Single(Values(FacebookService.Name, "LogPurchase")).GetProperty("value").GetRawText());
        // Outside the sample the product sink must hold no record at all, not merely lack the
        // purchase.
        Assert.Equal(isInSample ? 1 : 0, Values(ProductSink, "zeph.gold_2").Count);
        Assert.Equal(isInSample, Names(ProductSink).Count > 0);
    }

    [Fact]
    public void A_battle_is_told_from_its_request_to_its_frame_rate()
    {
        Consent(isInSample: true);
        using (var battle = new TestBattle(new StartOptions(FirstContext.TeamBattle) { Map = Scenes.map_1_archipelago }, Options))
        {
            var players = battle.Get<PlayerConfigs>().Players;
            int enemy = players.FindIndex(player => player.Team != players[battle.OwnPlayer].Team);
            // The strike falls at the start and 10.5 seconds follow, so damage belongs to the
            // first performance window and not to the second. The last assertion checks that as
            // true, false.
            battle.Strike(dealer: battle.OwnPlayer, victim: enemy, share: 0.1f);
            battle.Wait(10.5);
        }

        string[] road = ["Match_MatchRequested", "Match_SceneLoadStarted", "Match_SceneLoadCompleted", "Match_MatchStarted"];
        // The filter keeps the order of the file, so a step that is missing, repeated or out of
        // place fails.
        Assert.Equal(road, Names(ProductSink).Where(road.Contains));
        var windows = Values(AppSink, "scene_performance");
        Assert.Equal(2, windows.Count);
        Assert.InRange(windows[1].GetProperty("avg_fps").GetInt32(), 58, 62);
        Assert.Equal([true, false], windows.Select(window => window.GetProperty("deal_dmg").GetInt32() > 0));
    }

    [Fact]
    public void A_battle_that_fails_to_load_reports_how_far_it_came()
    {
        using var game = InPort();
        var errors = game.Collect<ErrorLoadGameAnalyticsSignal>();
        var observer = game.Get<ConnectionObserverService>();

        // Observation starts before the search is signalled. The error then names
        // ReceiveMatchmakingResult, the stage at which the load is stuck.
        observer.StartObservingConnection();
        game.Get<SignalBus>().FireSignal(new SearchingForPlayersStatusSignal());
        observer.SendErrorLoadGameAnalyticsEvent();

        Assert.Equal([new ErrorLoadGameAnalyticsSignal(PotentialErrorStatus.ReceiveMatchmakingResult, "None")], errors);
    }

    [Fact]
    public void Play_time_goes_on_from_run_to_run_and_while_the_game_stands_still()
    {
        double first;
        using (var game = InPort())
        {
            var refreshes = game.Collect<RefreshPlayTimeSignal>();
            // With a time scale of zero, play time can grow only if it is counted in real time.
            game.App.Clock.TimeScale = 0;
            game.App.Preferences.Flush();
            game.Wait(10);
            Assert.Single(refreshes);
            first = game.Get<PlayTimeService>().PlayTimeSeconds;
        }

        using var again = InPort();
        // The second run must begin at no less than the first total and may add at most its own
        // real time: from 12 seconds, 3 seconds later, the range is 12 to 15.
        Assert.InRange(again.Get<PlayTimeService>().PlayTimeSeconds, first, first + again.App.Clock.RealTime);
    }

    [Fact]
    public void The_first_known_origin_stays_in_the_profile()
    {
        Consent(isInSample: false);
        foreach (string source in (string[])["poster", "radio"])
        {
            // The first run reports "poster" and the second "radio", yet both must show "poster".
            // The game is disposed at the end of each round, so the second run gets the origin
            // from the stored profile.
            var attribution = new KnownOrigin(new ConversionData(NonOrganic: true, source));
            using var game = InPort(_ => App.Current.Device.Attribution = attribution);
            var account = game.Get<AccountInfoService>();
            Assert.Equal((true, "poster", "unknown"), (account.NonOrganic, account.MediaSource, account.Campaign));
        }
    }

    [Fact]
    public void A_player_of_the_tested_group_is_offered_the_doubled_pack()
    {
        using var game = InPort();
        var shop = game.Get<ShopService>();
        Assert.Equal("gold_2", shop.GetActualShopItemId("gold_2"));

        // The feature is given the player's own group, so the test holds whichever group was
        // drawn. Single also demands exactly one tested feature.
        game.Get<TestedFeatureSettings>().TestedFeature.Single().ExtendedTestGroup = game.Get<ABTestingService>().ExtendedTestGroup;

        Assert.Equal("gold_2" + GenerateShopItemsDoubleRewardProcessor.Suffix, shop.GetActualShopItemId("gold_2"));
    }

    BootedGame InPort(Action<Task>? beforeTask = null) => new(new StartOptions(FirstContext.Menu), beforeTask, Options);

    Preferences Stored() => new(Path.Combine(_Folder, Preferences.FileName));

    void Consent(bool isInSample)
    {
        float share = new AnalyticsConfig().ProductSampleShare;
        var ids = Enumerable.Range(0, 1000).Select(number => $"{number} of the devices");
        var preferences = Stored();
        preferences.SetInt(GDPRService.AcceptedGDPRKey, GDPRService.Number);
        // Membership follows from the device id and the share, so the first of 1000 made-up ids
        // that falls on the wanted side is stored. First throws if none does.
        preferences.SetString("DeviceId", ids.First(id => AmplitudeIntegrationService.IsInSample(id, share) == isInSample));
        // The game reads the file and not this object, so the values must be flushed to disk.
        preferences.Flush();
    }

    IEnumerable<JsonElement> Records(string sink) =>
        File.ReadLines(FilePath).Select(line => JsonElement.Parse(line)).Where(record => record.GetProperty("sink").ValueEquals(sink));

    List<string> Names(string sink) => [.. Records(sink).Select(record => record.GetProperty("name").GetString()!)];

    List<JsonElement> Values(string sink, string name) =>
        [.. Records(sink).Where(record => record.GetProperty("name").ValueEquals(name)).Select(record => record.GetProperty("values"))];

    sealed class KnownOrigin(ConversionData origin) : IAttribution
    {
        public Operation<ConversionData?> RequestConversionData()
        {
            var answer = new Operation<ConversionData?>();
            answer.Complete(origin);
            return answer;
        }
    }
}
