using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Vantor;

/// <summary>Work that ends in some later frame. Routines yield it, methods await it, and callbacks use <see cref="Then"/>.</summary>
public class Operation
{
    Action? _Ended;

    public bool IsDone { get; private set; }

    /// <summary>Why the operation failed, if it did.</summary>
    public Exception? Error { get; private set; }

    public void Complete() => End(null);
    public void Fail(Exception error) => End(error);

    /// <summary>Calls back when the operation is done, whether or not it succeeded; at once if it already is.</summary>
    public void Then(Action callback)
    {
        if (IsDone)
            callback();
        else
            _Ended += callback;
    }

    public Awaiter GetAwaiter() => new(this);

    protected void ThrowIfFailed()
    {
        if (Error is not null)
            ExceptionDispatchInfo.Throw(Error);
    }

    void End(Exception? error)
    {
        if (IsDone)
            return;
        IsDone = true;
        Error = error;
        _Ended.RaiseEach();
        _Ended = null;
    }

    public readonly struct Awaiter(Operation operation) : INotifyCompletion
    {
        public bool IsCompleted => operation.IsDone;

        public void OnCompleted(Action continuation) => operation.Then(continuation);
        public void GetResult() => operation.ThrowIfFailed();
    }
}

/// <summary>An operation with a result.</summary>
public class Operation<T> : Operation
{
    T _Result = default!;

    /// <summary>Throws the operation's error if it failed.</summary>
    public T Result
    {
        get
        {
            ThrowIfFailed();
            return IsDone ? _Result : throw new InvalidOperationException("The operation is not done yet.");
        }
    }

    public static Operation<T> Failed(Exception error)
    {
        var operation = new Operation<T>();
        operation.Fail(error);
        return operation;
    }

    public void Complete(T result)
    {
        if (!IsDone)
            _Result = result;
        Complete();
    }

    public new ResultAwaiter GetAwaiter() => new(this);

    public readonly struct ResultAwaiter(Operation<T> operation) : INotifyCompletion
    {
        public bool IsCompleted => operation.IsDone;

        public void OnCompleted(Action continuation) => operation.Then(continuation);
        public T GetResult() => operation.Result;
    }
}
