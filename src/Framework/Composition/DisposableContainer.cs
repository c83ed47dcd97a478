using Quill.Services;
using VantorDI;

namespace Quill.Composition;

/// <summary>A container that remembers the objects it has returned, and unloads and disposes them in that order.</summary>
/// <remarks>Objects that <c>ResolveAll</c> gets from a parent count as returned by this container, and so are disposed with it.</remarks>
public class DisposableContainer : Container, IDisposable
{
    OrderedDictionary<object, ContainerKey> _ResolvedObjects = [];

    /// <summary>Raised with the text of every exception thrown while releasing.</summary>
    public event Action<string>? OnDisposeErrorLog;

    public override void ReportToLog()
    {
        base.ReportToLog();
        OnDisposeErrorLog += Log.Error;
    }

    public override Container RegisterInstance<TBase, TDerived>(TDerived obj, string? name = null)
    {
        Record(obj, new ContainerKey(typeof(TBase), name));
        return base.RegisterInstance<TBase, TDerived>(obj, name);
    }

    /// <summary>Also forgets the objects recorded under the key, without releasing them.</summary>
    public override bool Unregister(Type type, string? name = null)
    {
        var key = new ContainerKey(type, name);
        ReplaceRecords(new(_ResolvedObjects.Where(record => record.Value != key)));
        return base.Unregister(type, name);
    }

    /// <summary>The registrations remain usable. Objects that are returned during the disposal wait for the next call.</summary>
    public void Dispose()
    {
        var records = _ResolvedObjects.Keys.ToArray();
        foreach (var recorded in records)
        {
            try
            {
                (recorded as IUnloadableService)?.Unload();
                (recorded as IDisposable)?.Dispose();
            }
            catch (Exception exception)
            {
                OnDisposeErrorLog?.Invoke(exception.ToString());
            }
        }

        ReplaceRecords(new(_ResolvedObjects.ExceptBy(records, record => record.Key)));
    }

    private protected override object? GetObject(Container holder, Registration registration)
    {
        var result = base.GetObject(holder, registration);
        if (holder == this)
        {
            if (result == registration.Considered)
                return result;
            registration.Considered = result;
        }

        Record(result, registration.Key);
        return result;
    }

    void Record(object? candidate, ContainerKey key)
    {
        if (candidate is IUnloadableService or IDisposable && candidate != this)
            _ResolvedObjects.TryAdd(candidate, key);
    }

    void ReplaceRecords(OrderedDictionary<object, ContainerKey> records)
    {
        _ResolvedObjects = records;
        foreach (var registration in Registrations)
            registration.Considered = null;
    }
}
