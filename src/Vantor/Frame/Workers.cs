using System.Collections.Concurrent;
using System.Threading.Tasks;

namespace Vantor;

/// <summary>The bridge between other threads and the frame: work goes out, results and <c>await</c>s come back.</summary>
public sealed class Workers : SynchronizationContext
{
    static readonly TimeSpan _MaxWaitForJobs = TimeSpan.FromSeconds(10);

    readonly ConcurrentQueue<Action> _Posted = new();
    readonly List<(Task Work, Action Finish)> _Jobs = [];
    readonly bool _FramesWait;

    /// <param name="framesWait">Whether a frame waits for the jobs of the previous frame, which makes a run repeatable.</param>
    internal Workers(bool framesWait) => _FramesWait = framesWait;

    public bool IsBusy => _Jobs.Count > 0;

    /// <summary>Runs on a worker thread; the result is done at the start of a later frame. A failure is logged as well.</summary>
    public Operation<T> Run<T>(Func<T> work)
    {
        var operation = new Operation<T>();
        var task = Task.Run(work);
        _Jobs.Add((task, Finish));
        return operation;

        void Finish()
        {
            if (task.Exception?.InnerException is { } failure)
            {
                Log.Error("Background work", failure);
                operation.Fail(failure);
            }
            else
            {
                operation.Complete(task.Result);
            }
        }
    }

    /// <inheritdoc cref="Run{T}"/>
    public Operation Run(Action work) => Run(() =>
    {
        work();
        return true;
    });

    /// <summary>Runs the callback on the frame's thread, after the component updates. Can be called from any thread.</summary>
    public void Post(Action callback) => _Posted.Enqueue(callback);

    public override void Post(SendOrPostCallback callback, object? state) => Post(() => callback(state));
    public override SynchronizationContext CreateCopy() => this;

    internal void FinishJobs()
    {
        for (int i = 0, left = _Jobs.Count; left > 0; left--)
        {
            var (work, finish) = _Jobs[i];
            if (_FramesWait)
                Task.WaitAny(work);
            if (!work.IsCompleted)
            {
                i++;
                continue;
            }

            _Jobs.RemoveAt(i);
            finish();
        }
    }

    /// <summary>
    /// Waits for a limited time until the jobs end, before a temporary folder is deleted into which they may be writing. Their results are
    /// dropped.
    /// </summary>
    internal void AwaitJobs() => Task.WhenAll(_Jobs.Select(job => job.Work)).ContinueWith(static _ => { }).Wait(_MaxWaitForJobs);

    internal void RunPosted()
    {
        for (int left = _Posted.Count; left > 0 && _Posted.TryDequeue(out var callback); left--)
            callback.RaiseEach();
    }
}
