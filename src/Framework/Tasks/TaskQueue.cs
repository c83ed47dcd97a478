using System.Collections;

namespace Quill.Tasks;

/// <summary>Runs tasks strictly one after another and stops at the first failure. It is a task itself, so queues can be nested.</summary>
/// <remarks> A task leaves the list when it starts. An exception from the task or the hook before a result is reported counts as the task's
/// failure. Write a queue as a collection: <c>TaskQueue tasks = [new CustomTask(...), ...];</c>
/// </remarks>
public class TaskQueue(List<Task> tasks) : Task, IEnumerable<Task>
{
    /// <summary>Called with each task just before it starts, and handed down to nested queues.</summary>
    public Action<Task>? OnBeforeTaskStart;

    public TaskQueue() : this([]) { }

    public static implicit operator TaskQueue(List<Task> tasks) => new(tasks);

    public void Add(Task task) => tasks.Add(task);

    [UnusedByGame]
    public TaskQueue AddTask(Task task)
    {
        Add(task);
        return this;
    }

    /// <summary>Runs the queue. The three callbacks replace any earlier ones.</summary>
    public void Run(Action<Task>? completeCallback, Action<Task, Exception>? failedCallback, Action<Task>? beforeTaskStart)
    {
        OnComplete = completeCallback ?? Unheard;
        OnFailed = failedCallback ?? UnheardFailure;
        OnBeforeTaskStart = beforeTaskStart;
        Run();
    }

    public override void Run()
    {
        while (tasks.Count > 0)
        {
            var task = tasks[0];
            tasks.RemoveAt(0);
            if (!new Turn(this, task).TryComplete())
                return;
        }

        OnComplete(this);
    }

    /// <summary>The tasks that have not started yet.</summary>
    public IEnumerator<Task> GetEnumerator() => tasks.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Observes one task of the queue, from its start to its result.</summary>
    sealed class Turn(TaskQueue queue, Task task)
    {
        bool _Starting = true;
        bool _Listening;
        bool _Completed;
        bool _Failed;

        /// <summary>Runs the task. Returns false if it is not complete yet; the queue goes on when it is.</summary>
        public bool TryComplete()
        {
            try
            {
                if (task is TaskQueue nested)
                    nested.OnBeforeTaskStart = queue.OnBeforeTaskStart;
                queue.OnBeforeTaskStart?.Invoke(task);
                Listen();
                task.Run();
            }
            catch (Exception exception) when (_Completed)
            {
                Log.Error($"Task {task} threw after it had completed", exception);
            }
            // Once a failure has been passed on, an exception comes from the owner's own code and must reach the caller.
            catch (Exception exception) when (!_Failed)
            {
                Listen();
                task.FailWith(exception);
            }

            _Starting = false;
            return _Completed;
        }

        void Listen()
        {
            if (_Listening)
                return;
            _Listening = true;
            task.OnComplete += Completed;
            task.OnFailed += Failed;
        }

        void StopListening()
        {
            task.OnComplete = task.OnComplete - Completed ?? Unheard;
            task.OnFailed = task.OnFailed - Failed ?? UnheardFailure;
        }

        void Completed(Task _)
        {
            StopListening();
            _Completed = true;
            if (!_Starting)
                queue.Run();
        }

        void Failed(Task failed, Exception exception)
        {
            if (!failed.FailedInBackground)
                StopListening();
            _Failed = true;
            queue.OnFailed(failed, exception);
        }
    }
}
