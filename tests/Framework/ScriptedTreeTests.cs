/*
 * Drives behaviour trees by hand on a clock of the test's own, so that waits pass without real
 * time. Each test builds its branches under one tree, changes a captured flag between runs and
 * compares the status that each run returns.
 */
using Quill.BehaviourTrees;

namespace Quill;

public sealed class ScriptedTreeTests : IDisposable
{
    /// <summary>
    /// Clock.Use returns the clock it replaces, and Dispose puts that one back.
    /// </summary>
    readonly Clock? _OuterClock = Clock.Use(new Clock());
    readonly BehaviourTree _Tree = new();

    public void Dispose() => Clock.Use(_OuterClock);

    [Fact]
    public void A_sequence_resumes_at_its_running_child_and_starts_again_after_an_interruption()
    {
        bool alarm = false;
        int begun = 0;
        var root = _Tree.AddChild<SelectorTask>();
        root.AddChild(new ConditionTask { Condition = () => alarm });
        var patrol = root.AddChild<SequenceTask>();
        // The condition holds at each call, so begun counts how often the sequence starts from its
        // first child.
        patrol.AddChild(new ConditionTask { Condition = () => ++begun > 0 });
        var wait = patrol.AddChild(new WaitTask { Delay = 2 });

        Assert.Equal([TaskStatus.Running, TaskStatus.Running], [RunAfterASecond(), RunAfterASecond()]);
        Assert.Equal(1, begun);

        // The selector asks the alarm first again, so its success cuts the running wait off and
        // sets it back to Idle.
        alarm = true;
        Assert.Equal(TaskStatus.Success, RunAfterASecond());
        Assert.Equal(TaskStatus.Idle, wait.Status);

        alarm = false;
        Assert.Equal(
            [TaskStatus.Running, TaskStatus.Running, TaskStatus.Success], [RunAfterASecond(), RunAfterASecond(), RunAfterASecond()]);
        Assert.Equal(2, begun);
    }

    [Fact]
    public void A_parallel_runs_until_a_child_fails_and_never_succeeds()
    {
        bool alarm = false;
        var root = _Tree.AddChild<ParallelTask>();
        root.AddChild(new WaitUntilTask { Condition = () => true });
        root.AddChild<InverterTask>().AddChild(new ConditionTask { Condition = () => alarm });

        Assert.Equal(TaskStatus.Running, _Tree.Run());
        alarm = true;
        Assert.Equal(TaskStatus.Failure, _Tree.Run());
    }

    TaskStatus RunAfterASecond()
    {
        Clock.Current.Advance(1);
        return _Tree.Run();
    }
}
