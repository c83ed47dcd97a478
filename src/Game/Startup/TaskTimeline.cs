using System.Diagnostics;

namespace Zeph.Startup;

/// <summary>The state or result of a task in the timeline.</summary>
public enum TaskOutcome { Running, Done, Failed }

/// <summary>Every task of the start-up and of the latest switches, with the time it took on the wall clock.</summary>
public sealed class TaskTimeline
{
    /// <summary>The start-up and its first context take about 400 entries, a battle and the return to port about as many.</summary>
    const int KeptOfTheStart = 500, KeptInAll = 1500;

    readonly List<Entry> _Entries = [];

    public IReadOnlyList<Entry> Entries => _Entries;

    /// <summary>From the start of the process until the first picture of the first context.</summary>
    public TimeSpan? FirstReady { get; set; }

    /// <summary>
    /// Called just before a task starts. Tasks that only run other tasks are left out, since those have their own entries.
    /// </summary>
    public void Record(Task task)
    {
        if (task is TaskQueue or LoadFeature or LoadFeatureParallel or ConditionalTask or LoadGameMode)
            return;
        if (_Entries.Count == KeptInAll)
            _Entries.RemoveAt(KeptOfTheStart);

        var entry = new Entry(task.ToString());
        _Entries.Add(entry);
        task.OnComplete += _ => entry.End(TaskOutcome.Done);
        task.OnFailed += (_, _) => entry.End(TaskOutcome.Failed);
    }

    /// <summary>One task. Its time includes the frames that it has waited for.</summary>
    public sealed class Entry(string name)
    {
        readonly long _Start = Stopwatch.GetTimestamp();
        TimeSpan? _Duration;

        public string Name => name;
        public TaskOutcome Outcome { get; private set; }
        public TimeSpan Duration => _Duration ?? Stopwatch.GetElapsedTime(_Start);

        internal void End(TaskOutcome outcome)
        {
            _Duration = Duration;
            Outcome = outcome;
        }
    }
}
