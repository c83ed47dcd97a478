using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using System.Threading.Tasks;
using Quill.Composition;
using Quill.Net;
using Quill.Tests;
using Quill.UI.Windows;
using TamberLib;
using TamberLib.Remote.Matchmaking;
using Vantor.Drawing.Outdoors;
using Vantor.Interface;
using Zeph.Bundles;
using Zeph.Contexts;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Matchmaking;
using Zeph.Models.Land;
using Zeph.Models.Shapes;
using Zeph.Online.Backend;
using Zeph.Online.Matchmaking;
using Zeph.Shell.Port;
using Zeph.Shop;
using Zeph.Startup;
using Zeph.UI.Windows;

namespace Zeph.Tests.Online;

/// <summary>A game and a server whose content is newer than its own.</summary>
public sealed class BundleTests : IDisposable
{
    const string Fjords = "map_3_nordic", Renamed = "Far Harbour";
    const float Patient = 60;

    readonly TestServers _Servers = new("--only", "web");
    readonly ContentCopy _Newer = new();
    readonly DirectoryInfo _Folder = Directory.CreateTempSubdirectory();

    public enum Fault { Missing, Cut, Wrong, Silent }

    string Bundles => Path.Combine(_Folder.FullName, "Bundles");

    public void Dispose()
    {
        _Servers.Dispose();
        _Newer.Dispose();
        _Folder.Delete(recursive: true);
    }

    [Fact]
    public void Shipped_content_is_not_fetched_and_a_newer_map_is_fetched_once_and_used()
    {
        using (Join())
            Assert.False(Directory.Exists(Bundles));

        Renew("port");
        using (var game = Join())
        {
            Assert.Equal(Renamed, MapLayout.Load("port").Name);
            Assert.StartsWith("port.", Path.GetFileName(Assert.Single(Directory.GetDirectories(Bundles))));
        }

        var stored = Directory.GetLastWriteTimeUtc(Bundles);
        using (Join())
            Assert.Equal((Renamed, stored), (MapLayout.Load("port").Name, Directory.GetLastWriteTimeUtc(Bundles)));
        using (BootedGame.At(new DateTime(2027, 1, 9), _Folder.FullName))
            Assert.NotEqual(Renamed, MapLayout.Load("port").Name);
    }

    [Fact]
    public void A_game_that_is_started_before_its_server_fetches_the_manifest_without_asking_the_player()
    {
        _Servers.Stop();
        using var game = Join();
        game.WaitFor(() => game.Get<AssetBundleService>().ManifestFailed);
        _Servers.Start();
        game.WaitFor(() => game.Initializer.IsSettled);
    }

    [Fact]
    public void A_bundle_that_comes_badly_leaves_nothing_behind_and_is_asked_for_again_by_the_player()
    {
        Renew(Fjords);
        byte[] bundle = BundleBuilder.PackAll(_Newer.Files)[Fjords];
        using var bad = new BadServer(bundle);
        using var game = Join(beforeMaps: routing => routing.Servers[0] = bad.Address);
        var speeds = game.Get<DynamicAssetBundleServersSettings>();
        game.CloseWindows();

        bool arrived = false;
        game.Get<MenuBundleLoadService>().LoadBundle(Fjords, () => arrived = true);
        Assert.NotNull(game.Window<CommonAssetDownloadScreenWindow>());
        foreach (var fault in Enum.GetValues<Fault>())
        {
            bad.Fault = fault;
            speeds.MinDownloadTime = fault == Fault.Silent ? 0.1f : Patient;
            game.WaitFor(() => game.Window<ForceWarningWindow>() is { Button.IsReachable: true });
            Assert.False(arrived || Directory.Exists(Bundles) || game.Get<AssetBundleService>().HasCurrentVersionCached(Fjords));
            if (fault == Fault.Silent)
                game.Get<StaticRoutingData>().Servers[0] = _Servers.Address.Web + "content";
            game.Click(game.InFront<ForceWarningWindow>().Button, thenWait: 0);
            game.RunUntil(() => game.Window<ForceWarningWindow>() is null);
        }

        speeds.MinDownloadTime = Patient;
        game.WaitFor(() => arrived);
        Assert.Equal(Renamed, MapLayout.Load(Fjords).Name);
        foreach (string reason in new[] { "HttpError", "NetworkError", "does not match its hash", "CriticalDownloadSpeed" })
            Assert.Contains(game.Log.Warnings, warning => warning.Contains(reason));
    }

    [Fact]
    public void A_necessary_bundle_that_nobody_waits_for_is_tried_again_without_a_window_even_if_it_has_changed()
    {
        Renew(Fjords);
        using var bad = new BadServer(BundleBuilder.PackAll(_Newer.Files)[Fjords]);
        using var game = Join(beforeMaps: routing => routing.Servers[0] = bad.Address).CloseWindows();

        var loader = game.Get<LoadNecessaryAssetsService>();
        loader.LoadAssets([Fjords]);
        game.WaitFor(() => game.Log.Warnings.Any(warning => warning.Contains("HttpError")));
        game.Get<StaticRoutingData>().Servers[0] = _Servers.Address.Web + "content";
        Renew($"{MapLayout.Folder}/{Fjords}", "}", "} ");
        game.Wait(30);
        game.WaitFor(() => game.Log.Warnings.Any(warning => warning.Contains("too long")));
        game.Wait(30);
        game.WaitFor(() => loader.AllLoaded);
        Assert.Null(game.Window<ForceWarningWindow>());
        Assert.True(game.Get<AssetBundleService>().HasCurrentVersionCached(Fjords));
    }

    [Fact]
    public void A_bundle_that_came_during_a_long_frame_did_not_come_slowly()
    {
        const string Fighter = "pawn_fighter_varrin";
        const float FrameSeconds = 0.3f;
        Renew($"{ShipLook.Folder}/{Fighter}", "}", "} ");
        using var game = Join();
        game.Get<DynamicAssetBundleServersSettings>().MinDownloadTime = FrameSeconds / 2;

        var operation = game.Get<AssetBundleService>().CacheBundle(BundleBuilder.ModelOf(Fighter));
        Assert.NotEqual(0, operation.BundleSize);
        Assert.True(SpinWait.SpinUntil(() => operation.DownloadedBytes == operation.BundleSize, TimeSpan.FromSeconds(30)));
        Thread.Sleep(TimeSpan.FromSeconds(FrameSeconds));
        game.WaitFor(() => operation.Finished);

        Assert.DoesNotContain(game.Log.Warnings, warning => warning.Contains("DownloadSpeed"));
    }

    [Fact]
    public void A_game_that_is_too_old_for_a_map_says_so_and_goes_on_with_its_own()
    {
        Renew($"{MapLayout.Folder}/port", "\"islands\"", "\"lands\"");
        HashSet<string> told = [];
        using var game = Join(beforeMaps: _ => App.Current.Frame += Answer);
        Assert.Contains(game.Get<ILocalization>().Get("Window/GameIsOlder"), told);
        Assert.NotNull(game.App.Stage.Find<MainPanel>());
        Assert.NotEmpty(MapLayout.Load("port").Islands);
        Assert.False(game.Get<AssetBundleService>().HasCurrentVersionCached("port"));
        Assert.Empty(Directory.GetDirectories(Bundles));

        void Answer()
        {
            if (CompositionRoot.Container.Require<IWindowsService>().GetActiveWindow() is not ForceWarningWindow { Button.IsReachable: true } window)
                return;
            told.UnionWith(window.Object.FindAll<Text>(Scope.Descendants).Select(text => text.Value));
            window.Button.Click();
        }
    }

    [Fact]
    public void A_cached_bundle_that_the_game_can_no_longer_read_is_fetched_again()
    {
        Renew("port");
        using (Join())
            Assert.Equal(Renamed, MapLayout.Load("port").Name);
        string cached = Assert.Single(Directory.GetFiles(Bundles, "port.json", SearchOption.AllDirectories));
        File.WriteAllText(cached, File.ReadAllText(cached).Replace("\"islands\"", "\"lands\""));

        using var game = Join();
        Assert.NotNull(game.App.Stage.Find<MainPanel>());
        Assert.Equal(Renamed, MapLayout.Load("port").Name);
        Assert.Empty(game.Log.Errors);
    }

    [Fact]
    public void Decorations_and_weathers_for_newer_games_keep_nobody_from_battle()
    {
        const string Holiday = "HolidayEvents/Christmas", Weather = "Weather/rain", Other = "Weather/clear";
        Renew(Holiday, "\"weather\"", "\"wether\"");
        Renew(Weather, "\"waves\"", "\"billows\"");
        Renew(Other, "}", "} ");
        for (int start = 0; start < 2; start++)
        {
            using var game = Join();
            Assert.All(GameStartService.GameMaps, map => Assert.True(game.Get<AssetBundleService>().HasCurrentVersionCached(map)));
            Assert.Equal([true, true, false], new[] { Holiday, Weather, Other }.Select(game.Get<AssetBundleService>().IsLeftOut));
            Assert.NotNull(Resources.Load<HolidayEventResources>(Holiday)?.Weather);
            Assert.NotEmpty(Mood.Load("rain").Waves);
        }

        using var servers = new TestServers("--gather", "0");
        servers.Restart(setup => setup with { Content = _Newer.Files });
        List<AvailableMapData> offered = [];
        var battle = new StartOptions(FirstContext.TeamBattle) { Server = servers.Address, Map = Scenes.map_1_archipelago };
        using var player = new BootedGame(battle, task =>
        {
            if (task is RunMatchmakerRequest)
                offered = CompositionRoot.Container.Require<MatchmakerDataToolService>().GetLocalPlayerAvailableEnvironment(false, rank: 1);
        });
        var weathers = Assert.Single(offered).AvailableEnvironments;
        Assert.Equal((true, false), (weathers.Contains("weather_clear"), weathers.Contains("weather_rain")));
        Assert.Equal(nameof(Scenes.map_1_archipelago), player.Scene);
    }

    [Fact]
    public void A_game_that_was_open_while_a_map_changed_never_shares_it_with_one_that_has_the_new()
    {
        const string Map = nameof(Scenes.map_1_archipelago);
        using var servers = new TestServers("--gather", "3");
        using var party = new Barrier(2);
        using var old = new OnlinePlayer(servers.Address, new StartOptions(FirstContext.Menu), party);
        old.Await("it was in port", () => App.Current.Stage.Find<MainPanel>() is not null);
        Renew(Map);
        servers.Restart(setup => setup with { Content = _Newer.Files });

        using var fresh = new OnlinePlayer(servers.Address, new StartOptions(FirstContext.TeamBattle) { Map = Scenes.map_1_archipelago }, party);
        old.Await("it could leave the port", () => OnlinePlayer.Get<GameStartService>()
            .StartGame(GameStartParameters.AnyTeam, Map, forceScene: true, botOnly: false, default));
        OnlinePlayer[] players = [old, fresh];
        Array.ForEach(players, player => player.AwaitBattle());

        Assert.Equal([false, true], players.Select(player => player.Ask(() => MapLayout.Load(Map).Name == Renamed)));
        Assert.All(players, player => Assert.Equal(1, player.Ask(() => OnlinePlayer.Get<MatchmakerMatchInfo>().RealPlayersCount)));
    }

    [Fact]
    public void A_ship_wears_newer_looks_on_her_own_hull_and_her_old_ones_when_those_cannot_be_had()
    {
        const string Own = "pawn_ship_destroyer_tarrick", Foreign = "pawn_ship_frigate_perrenax", Lost = "pawn_ship_frigate_velnar";
        Renew(LooksOf(Own), "\"pennant\": 11", "\"pennant\": 77");
        Renew(LooksOf(Foreign), "\"pennant\": ", "\"pennant\": 9");
        Renew(LooksOf(Lost), "\"pennant\"", "\"penant\"");
        using var game = Join();
        var own = ShipOf(Own).Model;
        var renewed = ItemModels.ShapeOf(ShipOf(Own));
        Assert.Equal((77, own.Length), (renewed.Pennant, renewed.Length));
        Assert.Equal(new ShipLayout(own).Seats, new ShipLayout(renewed).Seats);

        // A fast server has answered the first request before the second is made. The second then waits its turn until a later frame.
        int answers = 0;
        Ask(Lost);
        Ask(Foreign).Dispose();
        Ask(Foreign);
        Assert.Same(ShipOf(Foreign).Model, ItemModels.ShapeOf(ShipOf(Foreign)));
        game.WaitFor(() => answers == 2);
        Assert.NotSame(ShipOf(Foreign).Model, ItemModels.ShapeOf(ShipOf(Foreign)));
        Assert.Same(ShipOf(Lost).Model, ItemModels.ShapeOf(ShipOf(Lost)));
        Assert.Contains(game.Log.Warnings, warning => warning.Contains("penant"));
        Assert.Equal(2, Directory.GetDirectories(Bundles).Length);

        IDisposable Ask(string id) => game.Get<AssetBundleResourcesService>()
            .GetAssetBundle(BundleBuilder.ModelOf(id), CachingPriority.Medium, () => answers++);

        static string LooksOf(string ship) => $"{ShipLook.Folder}/{ship}";
        static ShipItem ShipOf(string id) => ItemCatalogue.Shipped.Get<ShipItem>(id);
    }

    [Fact]
    public void The_looks_of_a_carriers_aircraft_are_fetched_when_she_is_offered()
    {
        const string Fighter = "pawn_fighter_varrin";
        Renew($"{ShipLook.Folder}/{Fighter}", "}", "} ");
        using var game = Join();
        string looks = BundleBuilder.ModelOf(Fighter);
        Assert.False(game.Get<AssetBundleService>().HasCurrentVersionCached(looks));
        game.Get<OfferFeatureResourceLoadService>().StartCachingOfferContent("offer_wings_over_water");
        game.WaitFor(() => game.Get<AssetBundleService>().HasCurrentVersionCached(looks));
    }

    [Fact]
    public void Files_have_the_same_hash_on_every_system_until_one_of_them_changes()
    {
        const string Map = $"{MapLayout.Folder}/{Fjords}", Weather = "Weather/snow";
        string snow = ContentFiles.Shipped.ReadText(Weather + ContentFiles.DataEnding);
        string own = BundleBuilder.HashOf(ContentFiles.Shipped, [Map, Weather]);

        _Newer.With(Weather, snow.ReplaceLineEndings("\r\n"));
        Assert.Equal(own, BundleBuilder.HashOf(_Newer.Files, [Weather, Map, "Maps/none"]));
        _Newer.With(Weather, snow + " ");
        Assert.NotEqual(own, BundleBuilder.HashOf(_Newer.Files, [Map, Weather]));
    }

    [Theory]
    [InlineData("Maps/../../escape.json")]
    [InlineData(@"Maps/..\..\port.json")]
    [InlineData("Maps/other.json")]
    [InlineData("Items/port.json")]
    [InlineData("Maps/port.dll")]
    public void A_bundle_may_hold_only_its_own_data_files(string path)
    {
        byte[] bytes = JsonSerializer.SerializeToUtf8Bytes(new Dictionary<string, string> { [path] = "{}" });
        Assert.Throws<InvalidDataException>(() =>
            BundleBuilder.Unpack(new BundleInfo("port", BundleBuilder.HashOf(bytes), bytes.Length), bytes));
    }

    [Theory]
    [InlineData("""[{"Name":"../port","Hash":"0123456789abcdef0123456789abcdef","Size":9}]""")]
    [InlineData("""[{"Name":"port","Hash":"../3456789abcdef0123456789abcdef","Size":9}]""")]
    [InlineData("""[{"Name":"port","Hash":"0123456789abcdef0123456789abcdef","Size":2000000000}]""")]
    [InlineData("""[{"Name":null},null]""")]
    [InlineData("<html>")]
    public void A_manifest_is_not_believed(string text) =>
        Assert.Throws<InvalidDataException>(() => BundleBuilder.ReadManifest(Encoding.UTF8.GetBytes(text)));

    BootedGame Join() => BootedGame.Joining(_Servers.Address, _Folder.FullName);

    /// <param name="beforeMaps">Runs once, when the manifest is there and before the port asks for maps.</param>
    BootedGame Join(Action<StaticRoutingData> beforeMaps) => new(
        new StartOptions(FirstContext.Menu) { Server = _Servers.Address },
        task =>
        {
            if (task is LoadAllNecessaryAssetsTask)
                beforeMaps(CompositionRoot.Container.Require<StaticRoutingData>());
        },
        new AppOptions { DataPath = _Folder.FullName });

    void Renew(string map)
    {
        string path = $"{MapLayout.Folder}/{map}";
        Renew(path, $"\"{ContentFiles.Shipped.Read<MapLayout>(path).Name}\"", $"\"{Renamed}\"");
    }

    void Renew(string path, string text, string replacement)
    {
        _Newer.With(path, ContentFiles.Shipped.ReadText(path + ContentFiles.DataEnding).Replace(text, replacement));
        _Servers.Restart(setup => setup with { Content = _Newer.Files });
    }

    /// <summary>Answers every request for the bundle in the wrong way that the test has chosen.</summary>
    sealed class BadServer : IDisposable
    {
        readonly TcpListener _Listener = new(IPAddress.Loopback, 0);
        readonly CancellationTokenSource _Stop = new();
        readonly byte[] _Bundle;

        public BadServer(byte[] bundle)
        {
            _Bundle = bundle;
            _Listener.Start();
            _ = Task.Run(async () =>
            {
                while (true)
                    _ = Answer(await _Listener.AcceptTcpClientAsync(_Stop.Token));
            });
        }

        public Fault Fault { get; set; }
        public string Address => $"http://{_Listener.LocalEndpoint}";

        public void Dispose()
        {
            _Stop.Cancel();
            _Listener.Dispose();
        }

        async Task Answer(TcpClient client)
        {
            using var stream = client.GetStream();
            _ = await stream.ReadAsync(new byte[4096]);
            var fault = Fault;
            string status = fault == Fault.Missing ? "404 Not Found" : "200 OK";
            await stream.WriteAsync(
                Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nConnection: close\r\nContent-Length: {_Bundle.Length}\r\n\r\n"));
            await stream.WriteAsync(fault is Fault.Cut or Fault.Silent ? _Bundle[..^10] : new byte[_Bundle.Length]);
            if (fault == Fault.Silent)
                await Task.Delay(Timeout.Infinite, _Stop.Token);
        }
    }
}
