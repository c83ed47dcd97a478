using System.Diagnostics;
using System.Runtime.CompilerServices;
using Quill.Composition;
using Quill.Net;
using Quill.Signals;
using Quill.Tasks;
using TamberLib;
using TamberLib.Fleet.Inventory;
using TamberLib.Progress.Players;
using TamberLib.State.Commands;
using TamberLib.UI.Library;
using Vantor.Entities;
using Zeph.Contexts;
using Zeph.Online.Backend;
using Zeph.Profile.Inventory;
using Zeph.Startup;
using Zeph.UI;
using Zeph.UI.Parts;

namespace Zeph.Tests;

/// <summary>The whole game without a window, started through its real lists.</summary>
public class BootedGame : IDisposable
{
    const double SecondsToNoticeDate = 0.1;

    static readonly TimeSpan _FrameForServers = TimeSpan.FromMilliseconds(8), _PatienceWithServers = TimeSpan.FromMinutes(10);

    readonly bool _IsOnline;

    /// <summary>Runs until the first context has loaded, or a message explains why it has not.</summary>
    /// <param name="start">Null begins in port, after the lessons.</param>
    /// <param name="beforeTask">Receives every task just before it starts; if it throws, that task fails.</param>
    public BootedGame(StartOptions? start = null, Action<Task>? beforeTask = null, AppOptions? options = null)
    {
        Log = new StrictLog();
        App = new App(options);
        _IsOnline = start?.Server is not null;
        if (_IsOnline)
            App.Preferences.SetInt(GDPRService.AcceptedGDPRKey, GDPRService.Number);
        Initializer = ProjectAppInitializationPoint.InitializeApplication(
            start ?? new StartOptions(FirstContext.Menu), Timeline.Record + beforeTask);
        Settle();
    }

    public App App { get; }
    public RootAppInitializer Initializer { get; }
    public StrictLog Log { get; }
    public TaskTimeline Timeline { get; } = new();
    public World World => Get<World>();
    public MessageScreen? Message => App.Stage.Find<MessageScreen>();

    /// <summary>The loaded scene; during a switch there may be several, joined by a plus.</summary>
    public string Scene => string.Join(" + ", App.Stage.Loaded);

    static bool IsStoppedByBackend => CompositionRoot.GlobalContainer.IsRegistred<BackendEventProcessor>()
        && CompositionRoot.GlobalContainer.Require<BackendEventProcessor>()
            is { CriticalError: true } or { ConnectionProblemWindowOpened: true };

    /// <summary>On the test range, with the battle world running.</summary>
    public static BootedGame InTestDrive(string? ship = null)
    {
        var start = new StartOptions(FirstContext.TestDrive);
        var game = new BootedGame(ship is null ? start : start with { Ship = ship });
        Findings.AssertNone(game.Log.Errors);
        return game;
    }

    /// <summary>In port, started as with <c>--date</c>. With a folder, a later game in the same folder finds this one's profile.</summary>
    public static BootedGame At(DateTime date, string? dataPath = null) =>
        new(new StartOptions(FirstContext.Menu), options: new AppOptions { Date = date, DataPath = dataPath });

    /// <summary>In port as a player of these servers, or stopped by a window of the backend's.</summary>
    public static BootedGame Joining(ServerAddress server, string? dataPath = null) =>
        new(new StartOptions(FirstContext.Menu) { Server = server }, options: new AppOptions { DataPath = dataPath });

    /// <summary>Runs frames until the condition holds, and fails if it does not within the limit.</summary>
    public void RunUntil(Func<bool> done, double limitSeconds = 60, [CallerArgumentExpression(nameof(done))] string awaited = "") =>
        Assert.True(App.RunUntil(done, limitSeconds), $"Still waiting for {awaited} after {limitSeconds} s");

    /// <summary>Runs frames slowly enough for real servers to answer before the game's time-outs.</summary>
    public void WaitFor(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string awaited = "")
    {
        var waited = Stopwatch.StartNew();
        while (!condition())
        {
            Assert.True(waited.Elapsed < _PatienceWithServers, $"Still waiting for {awaited}, after {Timeline.Entries[^1].Name}");
            Thread.Sleep(_FrameForServers);
            App.Step();
        }
    }

    /// <summary>Sets the date forward or back in one step, and gives the game a few frames to notice.</summary>
    public void SetDate(DateTime date)
    {
        App.Clock.SetDate(date);
        App.RunFor(SecondsToNoticeDate);
    }

    public void AdvanceDate(TimeSpan time) => SetDate(App.Clock.UtcNow + time);

    /// <summary>A service or scene setting of the current context, or a global one.</summary>
    public T Get<T>() where T : class => CompositionRoot.Container.Require<T>();

    /// <summary>Collects the signals of a type from now on.</summary>
    public List<T> Collect<T>()
    {
        List<T> signals = [];
        Get<SignalBus>().Subscribe<T>(signals.Add, signals);
        return signals;
    }

    /// <summary>Puts something into the player's stores without opening a window, and returns the id of its newest instance.</summary>
    public string Give(string templateId, int count = 1)
    {
        // Only a command makes the game save the state and tell of its changes.
        SharedLogicCommand.PlayerInfoModule.LogIn(DevicePlatformType.Android);
        Get<InventoryModule>().AddItem(new AddItemRequest(templateId, count));
        App.Step(2);
        return Get<InventoryService>().GetItemIds(templateId)[^1];
    }

    /// <summary>Shows the line that counts down to a maintenance, for which every screen must have room.</summary>
    public void TellOfMaintenance()
    {
        var line = Get<Gui>().Get<GenericStatusMessage>() ?? Get<Gui>().Show<GenericStatusMessage>(GuiScreenType.ConnectionStatusOverlay)!;
        line.Message = Get<ILocalization>().Format("SystemMaintenanceBeginsIn", "71:59:59");
    }

    /// <summary>Runs until no list of tasks is running any more.</summary>
    public void Settle()
    {
        if (_IsOnline)
        {
            WaitFor(() => Initializer.Failure is not null || Initializer.IsSettled || IsStoppedByBackend);
            return;
        }

        bool settled = App.RunUntil(() => Initializer.Failure is not null || Initializer.IsSettled);
        Assert.True(settled, $"Still waiting for {Timeline.Entries[^1].Name}");
    }

    public void ReturnToPort()
    {
        Get<ToMenuSwitchContextService>().ReturnToPort();
        Settle();
    }

    /// <summary>Presses the button of the message that is shown.</summary>
    public void Choose(string label)
    {
        Message!.Buttons.Single(button => button.Caption!.Value == label).Click();
        Settle();
    }

    public void Dispose()
    {
        App.Dispose();
        CompositionRoot.Reset();
        Log.Dispose();
    }
}
