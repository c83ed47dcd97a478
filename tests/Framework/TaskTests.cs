/*
 * Follows tasks from a plain queue through features and services up to the start-up and the
 * switching of contexts. Tasks, callbacks and services all write words into one shared list, so
 * each test can compare the complete order of events. A second record, the log, shows which
 * failures were reported and how often. The constructor resets the static composition root and
 * registers the list for injection, so each test begins with fresh containers.
 */
using Quill.Composition;
using Quill.Initialization;
using Quill.Services;
using Quill.Tasks;
using VantorDI;

namespace Quill;

public sealed class TaskTests : IDisposable
{
    readonly List<string> _Said = [];
    readonly StrictLog _Log = new();
    readonly CompositionRoot _Root;

    public TaskTests()
    {
        // The containers are reached through static members, so the reset must come before the new
        // root and the registration; otherwise a test would meet what the last one left.
        CompositionRoot.Reset();
        _Root = new CompositionRoot();
        CompositionRoot.GlobalContainer.RegisterInstance(_Said);
    }

    public void Dispose() => _Log.Dispose();

    [Fact]
    public void A_queue_waits_for_each_task_and_hands_its_hook_down()
    {
        var waiting = new Waiting();
        waiting.OnComplete += _ => _Said.Add("own callback");
        TaskQueue queue = [Say("a"), new TaskQueue { waiting, Say("b") }];

        // The hook runs before each task, nested ones included. The run then returns with the
        // inner queue still waiting.
        queue.Run(_ => _Said.Add("done"), null, task => _Said.Add($"[{task}]"));
        Assert.Equal(["[CustomTask]", "a", "[TaskQueue]", "[Waiting]"], _Said);

        _Said.Clear();
        waiting.OnComplete(waiting);
        // The task has already completed, so this late failure changes nothing.
        waiting.OnFailed(waiting, new IOException());
        Assert.Equal(["own callback", "[CustomTask]", "b", "done"], _Said);
    }

    [Fact]
    public void A_long_run_of_tasks_needs_no_stack()
    {
        // These tasks complete inside Run. If each completion started the next task by a nested
        // call, the stack would grow with the length of the queue.
        Run(new TaskQueue([.. Enumerable.Range(0, 20_000).Select(_ => new CustomTask(() => { }))]));
        Assert.Equal(["done"], _Said);
    }

    [Fact]
    public void What_a_task_throws_is_its_failure_at_every_level_and_is_logged_once()
    {
        // The failure passes through two queues and a feature yet still names the innermost task,
        // and none of the three words behind it is said.
        Run([new LoadFeature([new TaskQueue { Throw(), Say("inner") }, Say("feature")]), Say("outer")]);

        Assert.Equal(["CustomTask: broken"], _Said);
        Assert.Equal(["Task CustomTask failed: broken"], _Log.Errors);
    }

    [Fact]
    public void What_an_owners_callback_throws_is_not_blamed_on_a_task()
    {
        TaskQueue completing = [new TaskQueue { Say("a") }];
        TaskQueue failing = [new TaskQueue { Throw() }];

        // The exception comes out of Run and isn't passed to Failed, which would have added a line
        // to the list.
        Assert.Throws<IOException>(() => completing.Run(_ => throw new IOException(), Failed, null));
        Assert.Throws<IOException>(() => failing.Run(null, (_, _) => throw new IOException(), null));
        Assert.Equal(["a"], _Said);
        Assert.Single(_Log.Errors);
    }

    [Fact]
    public void A_service_that_cannot_be_built_fails_its_task()
    {
        Run([new RegisterAndLoadService<Unbuildable>(), Say("after")]);

        // The failure says that the service can't be resolved; the constructor's own message is
        // found in the log.
        Assert.StartsWith("RegisterAndLoadService<Unbuildable>: Cannot resolve", Assert.Single(_Said));
        Assert.Contains(_Log.Errors, error => error.Contains("no steel"));
    }

    [Fact]
    public void The_start_up_goes_on_after_a_background_failure_and_stops_at_any_other()
    {
        Waiting background = new(), front = new();
        // The parallel feature lets the queue go on to front while background still waits. Its
        // failure skips the word behind it but leaves the start-up running, whereas Throw stops it
        // for good.
        TaskQueue tasks = [new LoadFeatureParallel([background, Say("never")]), front, Say("a"), Throw(), Say("never")];
        var processor = AppInitialization.InitializeApplication(
            new AppInitializationParameters { InitializationProcessorType = typeof(Processor), InitializationProcessorData = tasks })!;

        background.OnFailed(background, new IOException());
        Assert.Null(processor.Failure);
        front.OnComplete(front);
        Assert.Equal(["a"], _Said);
        Assert.Equal("broken", processor.Failure?.Exception.Message);
        Assert.StartsWith("The start-up stopped at CustomTask", _Log.Errors[^1]);
    }

    [Fact]
    public void A_switch_unloads_in_the_old_container_releases_it_and_loads_in_a_new_one()
    {
        Task Probe() => new ConditionalTask(container => container.IsRegistred<Service>(), [Say("sees it")], [Say("sees none")]);
        var port = new Context(() => [new RegisterAndLoadService<Service>()], () => [Probe()]);

        // The second switch starts from the success callback, when the first one counts as
        // finished. The unload probe still sees the service, then the container is released, which
        // unloads it, and the new context's probe finds none.
        _Root.SwitchContext(port, loadSuccess: () => _Root.SwitchContext(new Context(() => [Probe()])));

        Assert.Equal(["load", "sees it", "unload", "sees none"], _Said);
        Assert.Same(CompositionRoot.Container, ContainerHolder.Container);
        Assert.Same(CompositionRoot.GlobalContainer, CompositionRoot.Container.ParentContainer);
    }

    [Fact]
    public void A_failed_load_releases_its_services_and_leaves_the_way_open()
    {
        // A switch asked for by a loading task fails, because the load itself is still part of a
        // switch.
        var battle = new Context(
            () => [new RegisterAndLoadService<Service>(), new SwitchContextTask(new Context(() => []))], () => [Say("leave")]);

        _Root.SwitchContext(battle, loadFailed: Failed);
        // The list itself can't be made here, which is reported like a failing task.
        _Root.SwitchContext(new Context(() => throw new IOException("no list")), loadFailed: Failed);
        _Root.SwitchContext(new Context(() => [Say("port")]));

        // The service is unloaded before the failure is reported. The failed context stays
        // current, so its own unload task says "leave" at the next switch.
        Assert.Equal(
            ["load", "unload", "SwitchContextTask: context switch already in progress", "leave", "CustomTask: no list", "port"], _Said);
        Assert.Equal(2, _Log.Errors.Count);
    }

    [Fact]
    public void A_failed_unload_keeps_the_old_context()
    {
        _Root.SwitchContext(new Context(() => [new RegisterAndLoadService<Service>()], () => [Throw()]));
        _Root.SwitchContext(new Context(() => [Say("never")]), unloadFailed: Failed);

        Assert.Equal(["load", "CustomTask: broken"], _Said);
        // The container survives with its service, and "unload" is not among the words.
        Assert.True(CompositionRoot.Container.IsRegistred<Service>());
        Assert.Single(_Log.Errors);
    }

    static CustomTask Throw() => new(() => throw new InvalidOperationException("broken"));

    CustomTask Say(string word) => new(() => _Said.Add(word));

    void Failed(Task task, Exception exception) => _Said.Add($"{task}: {exception.Message}");

    void Run(TaskQueue queue) => queue.Run(_ => _Said.Add("done"), Failed, TaskPreparation.PrepareTask);

    sealed class Waiting : Task
    {
        /// <summary>
        /// Returns without raising a callback, so the task stays open until a test completes or
        /// fails it.
        /// </summary>
        public override void Run() { }
    }

    sealed class Unbuildable
    {
        public Unbuildable() => throw new InvalidOperationException("no steel");
    }

    sealed class Service : ILoadableService, IUnloadableService
    {
        /// <summary>
        /// Filled from the global container, where the constructor registered the list.
        /// </summary>
        [Dependency] readonly List<string> _Said = null!;

        public void Load() => _Said.Add("load");
        public void Unload() => _Said.Add("unload");
    }

    /// <summary>
    /// The lists are made when the properties are read, so an error in making one arises during the
    /// switch.
    /// </summary>
    sealed class Context(Func<TaskQueue> load, Func<TaskQueue>? unload = null) : CompositionRootContext
    {
        protected override TaskQueue LoadTasks => load();
        protected override TaskQueue UnloadTasks => unload?.Invoke() ?? [];
        protected override void PrepareTaskBeforeRun(Task task) => TaskPreparation.PrepareTask(task);
    }

    sealed class Processor(TaskQueue tasks) : AppInitializationProcessor
    {
        protected override TaskQueue InitializationTasks => tasks;
    }
}
