using System.Collections.Concurrent;
using System.Threading.Tasks;

namespace TamberLib.State.SaveSystem;

/// <summary>
/// Runs jobs one after the other. It does not use the thread pool, which is busy for long periods while a battle is loaded.
/// </summary>
sealed class SaveThread : IDisposable
{
    readonly BlockingCollection<Task> _Jobs = [];
    readonly Thread _Thread;
    Task _Newest = Task.CompletedTask;

    public SaveThread()
    {
        _Thread = new Thread(Work) { IsBackground = true, Name = "Saves" };
        _Thread.Start();
    }

    public Task Run(Action job)
    {
        // What follows a job must not run on this thread, which could then never wait for another job nor end.
        _Newest = new Task(job, TaskCreationOptions.RunContinuationsAsynchronously);
        _Jobs.Add(_Newest);
        return _Newest;
    }

    /// <summary>Returns when all jobs have ended, successfully or not. Returns at once when a job itself calls it.</summary>
    public void Wait()
    {
        if (Thread.CurrentThread != _Thread)
            Task.WaitAny(_Newest);
    }

    public void Dispose()
    {
        _Jobs.CompleteAdding();
        _Thread.Join();
    }

    void Work()
    {
        foreach (var job in _Jobs.GetConsumingEnumerable())
            job.RunSynchronously();
    }
}
