using System.Collections;
using Quill.Composition;
using Vantor.Controls;
using Vantor.Interface;
using Zeph.Models.Land;
using Zeph.Profile.Tutorials;
using Zeph.Signals;
using Zeph.Tutorials;

namespace Zeph.Tests.Lessons;

public sealed class StepMachineTests : IDisposable
{
    const string Greeting = "FirstTutorialPWWelcomeStep", FullAhead = "FirstTutorialPWMoveForwardHintStep";

    readonly BootedGame _Game = new();
    readonly List<string> _Events = [];

    public void Dispose() => _Game.Dispose();

    [Fact]
    public void Steps_run_in_order_a_failure_goes_back_by_one_and_a_step_that_throws_is_passed_over()
    {
        var reports = _Game.Collect<TutorialStepCompleteSignal>();
        var prop = new SceneObject("Prop of B");
        var view = new TutorialView()
            .Add(new Step(_Events) { StepId = "A", Failures = 1 })
            .Add(new Step(_Events) { StepId = "B", Failures = 1, Does = () => Assert.True(prop.Active) }, prop)
            .Add(new Step(_Events) { StepId = "" })
            .Add(new Step(_Events) { StepId = "C", Does = () => throw new InvalidOperationException("no such card") })
            .Add(new Step(_Events) { StepId = "D" });
        Start(view);
        _Game.Wait(3);

        Assert.Equal("+A -A +A -A +B -B +A -A +B -B + - +C -C +D -D", string.Join(' ', _Events));
        Assert.Equal([("A", 0), ("A", 0), ("B", 1), ("C", 3), ("D", 4)], reports.Select(report => (report.StepId, report.StepNumber)));
        Assert.False(prop.Active);
        Assert.Contains("no such card", Assert.Single(_Game.Log.Errors));
    }

    [Fact]
    public void Nothing_of_a_tutorial_outlives_its_context()
    {
        var service = Start(new TutorialView().Add(new Step(_Events) { StepId = "A" }).Add(new Step(_Events) { StepId = "B" }));
        service.Unload();
        _Game.Wait(3);

        Assert.Equal(["+A", "-A"], _Events);
    }

    [Fact]
    public void A_text_hint_names_the_key_or_the_gamepad_and_stays_while_an_announcement_goes_by_itself()
    {
        var hints = new TextHintService();
        var announcements = new AnnouncementService();
        hints.Load();
        announcements.Load();
        hints.ShowHint(FullAhead);
        announcements.ShowHint(Greeting, onShow: () => _Events.Add("printed"), onHide: () => _Events.Add("gone"));
        _Game.Wait(10);

        Assert.Equal(["printed", "gone"], _Events);
        Assert.DoesNotContain("Welcome aboard, Captain", _Game.Words);
        Assert.Contains("Press W twice for full speed ahead.", _Game.Words.Select(Markup.Strip));
        _Game.Tap(PadButton.LeftStickPress);
        Assert.Contains("Push the left stick up twice for full speed ahead.", _Game.Words.Select(Markup.Strip));
    }

    [Fact]
    public void A_dialog_types_and_holds_each_statement_and_a_skip_drops_the_rest()
    {
        var widget = new DialogWidget(Ui.Screen("Dialog"), new DialogAvatarConfig());
        var manager = widget.Add(new DialogManager { Widget = widget });
        string[] keys = ["Tutorial/Verdict", "Tutorial/Skip", "Tutorial/EnemyShip"];
        var dialog = new DialogConfig { DialogData = [.. keys.Select(key => new DialogStatement("Nobody", key))] };
        manager.StartDialog(dialog);
        manager.StartDialog(dialog);

        _Game.Wait(4);
        Assert.Equal(("Victory", true), (widget.Statement.Value, widget.ShowAnimationComplete));
        _Game.Wait(2);
        Assert.Equal("Skip the lesson", widget.Statement.Value);
        manager.SkipDialogs();
        _Game.Wait(10);
        Assert.Equal(("Skip the lesson", true), (widget.Statement.Value, manager.Hidden));
    }

    [Fact]
    public void A_bound_turns_with_its_place_and_includes_the_edge_of_a_circle()
    {
        var lane = new RectTutorialBound(new MapPlace(new Vector2(10, 10), 45), Width: 4, Deep: 40);
        Assert.True(lane.InsideBound(new Vector3(22, 9, 22)));
        Assert.False(lane.InsideBound(new Vector3(10, 0, 22)));
        Assert.True(new CircleTutorialBound(new Vector2(1, 1), Radius: 5).InsideBound(new Vector3(4, 99, 5)));
    }

    static BaseTutorialService<FirstTutorialController> Start(TutorialView view)
    {
        var service = new BaseTutorialService<FirstTutorialController>();
        CompositionRoot.Container.RegisterInstance(view).Inject(service);
        service.StartTutorial();
        return service;
    }

    sealed class Step(List<string> events) : TutorialStepBase
    {
        public int Failures { get; set; }
        public Action? Does { get; init; }

        public override void Initialize() => events.Add("+" + StepId);

        public override IEnumerator Run()
        {
            After(1, () => events.Add("too late"));
            yield return Wait.Seconds(0.1);
            Does?.Invoke();
            if (Failures > 0)
            {
                Failures--;
                Fail();
            }
        }

        public override void DeInitialize() => events.Add("-" + StepId);
    }
}
