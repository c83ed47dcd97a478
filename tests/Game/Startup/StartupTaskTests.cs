using Quill.Composition;
using Quill.Hosting;
using Quill.Messaging;
using Quill.Online.Rooms;
using Quill.Protocol.Messages;
using Quill.Services;
using Quill.Stats;
using Quill.Tasks;
using TamberLib.Progress.HolidayEvents;
using Vantor.Drawing;
using Vantor.Drawing.Rigs;
using Vantor.Interface;
using Zeph.Analytics.Sinks;
using Zeph.Bundles;
using Zeph.Contexts;
using Zeph.Contexts.Transitions;
using Zeph.Online.Backend;
using Zeph.Signals;
using Zeph.Startup;
using Zeph.UI.Windows;

namespace Zeph.Tests.Startup;

public class StartupTaskTests
{
    [Fact]
    public void The_timeline_holds_every_step_of_the_start_and_how_it_ended()
    {
        using var game = new BootedGame();

        var entries = game.Timeline.Entries;
        Assert.Equal(("SetDefaultCultureInfoTask", "SendSignalTask<GameReadySignal>"), (entries[0].Name, entries[^1].Name));
        Assert.All(entries, entry => Assert.Equal(TaskOutcome.Done, entry.Outcome));
    }

    [Fact]
    public void Every_service_is_in_a_list()
    {
        var program = typeof(ProjectAppInitializationPoint).Assembly;
        Type[] unused = [typeof(BuffsService), typeof(GameAnalyticsIntegrationService)];
        var listed = program.GetTypes().SelectMany(TypeUse.Of).Concat(unused).ToHashSet();

        Findings.AssertNone(
        [
            .. from service in GameTypes.Implementing<ILoadableService>()
               where program.GetReferencedAssemblies().Any(each => each.Name == service.Assembly.GetName().Name) && !listed.Contains(service)
               select $"{service.Name} is never loaded: it needs a line in a list of src/Game/Startup or src/Game/Contexts",
        ]);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(GDPRService.Number - 1)]
    public void Consent_is_asked_for_once_and_again_when_more_is_sent(int acceptedBefore)
    {
        using var game = new BootedGame();
        game.App.Preferences.SetInt(GDPRService.AcceptedGDPRKey, acceptedBefore);
        var accepted = game.Collect<GDPRAcceptedSignal>();
        int completed = 0;

        Run(new WaitAcceptedGDPRTask(), () => completed++);
        game.App.Step(3);
        Assert.Equal(0, completed);
        game.Click("Accept");
        Run(new WaitAcceptedGDPRTask(), () => completed++);

        Assert.Equal((2, 1), (completed, accepted.Count));
        Assert.Null(game.Window<GdprWindow>());
    }

    [Theory]
    [InlineData(true, "done")]
    [InlineData(false, nameof(TimeoutTask.TimeoutException))]
    public void The_wait_for_the_rooms_numbering_ends_once(bool roomAnswersInTime, string expected)
    {
        using var game = new BootedGame();
        var messages = new ClientMessagePreprocessor();
        CompositionRoot.Container.RegisterInstance(messages);
        List<string> outcomes = [];

        new TaskQueue([new WaitPlayerCommandSynchronizeTask(seconds: 1)])
            .Run(_ => outcomes.Add("done"), (_, error) => outcomes.Add(error.GetType().Name), TaskPreparation.PrepareTask);
        game.Wait(roomAnswersInTime ? 0.5 : 1.5);
        messages.InitializeAllocatedId(7);
        game.Wait(1);

        Assert.Equal([expected], outcomes);
    }

    [Theory]
    [InlineData(0, "Christmas")]
    [InlineData(80, null)]
    public void The_loading_screen_shows_the_holiday_that_the_last_run_has_seen_while_it_lasts(int daysLater, string? expected)
    {
        var folder = Directory.CreateTempSubdirectory("holiday-");
        var christmas = new DateTime(2027, 12, 25, 12, 0, 0, DateTimeKind.Utc);
        using (BootedGame.At(christmas, folder.FullName)) { }

        string? shown = null;
        using (new BootedGame(
            beforeTask: task => shown ??= task is SetSleepTimeoutTask ? App.Current.Stage.Find<Image>()?.Texture?.Name : null,
            options: new AppOptions { Date = christmas.AddDays(daysLater), DataPath = folder.FullName }))
        {
            Assert.Equal(expected, shown);
            Assert.All(Enum.GetNames<HolidayType>(), type =>
                Assert.NotNull(Resources.Load<Texture>(Resources.Require<HolidayEventResources>($"HolidayEvents/{type}").LoadingScreen!)));
        }

        folder.Delete(recursive: true);
    }

    [Fact]
    public void A_broken_stored_holiday_is_dropped()
    {
        using var game = new BootedGame(beforeTask: task =>
        {
            if (task is SetLoadingScreenTask)
                App.Current.Preferences.SetString(SetLoadingScreenTask.EventKey, "{ not json");
        });

        Assert.Equal("Menu", game.Scene);
        Assert.False(game.App.Preferences.Has(SetLoadingScreenTask.EventKey));
    }

    [Theory]
    [InlineData(false, "staging", 0)]
    [InlineData(true, "staging", 2)]
    [InlineData(true, "Staging", null)]
    public void Connection_settings_are_chosen_by_platform_or_by_a_forced_name(bool force, string name, int? expected)
    {
        var container = new ZephConfigurationContainer
        {
            ForceConfigurationOverride = force,
            OverrideConfigurationName = name,
            PlatformConfigurations =
            [
                new("live", RuntimePlatform.Linux, new()),
                new("spare", RuntimePlatform.Linux, new()),
                new("staging", RuntimePlatform.Windows, new()),
            ],
        };

        if (expected is { } index)
            Assert.Same(container.PlatformConfigurations[index].Configuration, container.Choose(RuntimePlatform.Linux));
        else
            Assert.Throws<PlainException>(() => container.Choose(RuntimePlatform.Linux));
    }

    [Fact]
    public void The_flight_into_a_battle_watches_the_ship_until_its_last_moments()
    {
        using var app = new App();
        var ship = new SceneObject("Ship").Transform;
        var high = new SceneObject("High").Add(new RigCamera { LookAt = ship });
        var behind = new SceneObject("Behind").Add(new RigCamera());
        high.Transform.Position = new Vector3(0, 200, -50);
        behind.Transform.SetPose(new Vector3(0, 10, -20), Rotations.Euler(0, 40, 0));

        var late = new LookAtBlendA().GetIntermediateState(high, behind, 0.95f);
        var last = new LookAtBlendA().GetIntermediateState(high, behind, 1);
        var rising = new LookDown().GetIntermediateState(behind, high, 0.1f);

        Assert.InRange(Vectors.Angle(late.RawOrientation.Forward(), -late.RawPosition), 0, 0.1f);
        Assert.InRange(Rotations.Angle(last.RawOrientation, behind.Transform.Rotation), 0, 0.1f);
        Assert.InRange(Rotations.Angle(rising.RawOrientation, Rotations.Euler(90, 40, 0)), 0, 0.1f);
    }

    [Theory]
    [InlineData("", null)]
    [InlineData("--context first-ship", FirstContext.FirstShip)]
    [InlineData("--test-sail --quality 0", FirstContext.TestDrive)]
    public void The_command_line_names_the_first_context(string line, FirstContext? expected) =>
        Assert.Equal(new StartOptions(expected), StartOptions.From(new CommandLine(line.Split(' '))));

    [Fact]
    public void The_room_hears_who_has_loaded()
    {
        using var game = new BootedGame();
        var room = new Outbox();
        var player = game.Get<AccountInfoService>().PlayerIdGuid;
        CompositionRoot.Container.RegisterInstance<IMessageSender>(room);

        Run(new SendGameLoadedMessageTask());

        var (message, reliable) = Assert.Single(room.Sent);
        Assert.Equal((player.ToString(), true), (Assert.IsType<PlayerLoaded>(message).PlayerId, reliable));
    }

    [Fact]
    public void A_component_of_the_scene_is_registered_or_missed_by_name()
    {
        using var game = new BootedGame();
        string? failure = null;

        Run(new LoadSceneSettings<RigBrain>());
        new TaskQueue([new LoadSceneSettings<MMCameraManager>()])
            .Run(null, (_, error) => failure = error.Message, TaskPreparation.PrepareTask);

        Assert.Same(game.App.Stage.Find<RigBrain>(), game.Get<RigBrain>());
        Assert.Equal("The scene 'Menu' has no MMCameraManager.", failure);
        Assert.All(game.Log.Errors, error => Assert.Contains("has no MMCameraManager", error));
    }

    static void Run(Task task, Action? completed = null) =>
        new TaskQueue([task]).Run(_ => completed?.Invoke(), (_, error) => Assert.Fail(error.Message), TaskPreparation.PrepareTask);

    sealed class Outbox : IMessageSender
    {
        public List<(object Message, bool Reliable)> Sent { get; } = [];

        public void SendMessage<T>(T message, bool reliable) where T : class => Sent.Add((message, reliable));
    }
}
