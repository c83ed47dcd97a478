namespace VantorDI;

/// <summary>Maps a type and an optional name to a provider, and fills the <see cref="DependencyAttribute"/> fields of objects.</summary>
/// <remarks>A request that nobody can answer yields null and a report to <see cref="OnErrorLog"/>; it never throws. A field that
/// stays empty although it is not declared nullable is logged as an error, once <see cref="ReportToLog"/> was called.</remarks>
public partial class Container
{
    [ThreadStatic] static Exception? _LastFailure;

    readonly List<Registration> _Registrations = [];
    Registration?[] _BySlot = [];
    bool _LogsMisses;

    /// <summary>Where the requests go that this container cannot answer.</summary>
    public Container? ParentContainer { get; set; }

    /// <summary>Keeps quiet about requests that end unanswered at this container.</summary>
    public bool IgnoreResolveErrors { get; set; }

    public event Action<string>? OnErrorLog;

    /// <summary>Sees what <see cref="IDependent.OnInjected"/> threw, before it goes on to the caller of the build-up.</summary>
    public event Action<Exception>? OnInjectedException;

    /// <summary>Sends failures to the log. A request may be for something optional, so only debug builds note its miss.</summary>
    public virtual void ReportToLog()
    {
        IgnoreResolveErrors = true;
        _LogsMisses = true;
        OnErrorLog += Log.Error;
        OnInjectedException += exception => Log.Error("Injection failed", exception);
    }

    public T? Resolve<T>(string? name = null) where T : class => (T?)Resolve(typeof(T), name);

    public object? Resolve(Type type, string? name = null)
    {
        var key = new ContainerKey(type, name);
        return Resolve(key, key.Slot());
    }

    /// <summary>Resolves what the caller cannot do without, and throws, with the reason, when it is not to be had.</summary>
    public T Require<T>(string? name = null) where T : class
    {
        _LastFailure = null;
        if (Resolve<T>(name) is { } found)
            return found;
        string reason = _LastFailure is null ? "" : $"\n{_LastFailure.Message}";
        throw new ContainerException(CannotResolve(typeof(T).FullName) + reason, _LastFailure);
    }

    public List<T> ResolveAll<T>() where T : class => [.. ResolveAll(typeof(T)).Cast<T>()];

    /// <summary>Every object registered under the type or one derived from it, each once: ours first, then the parents'.</summary>
    public List<object> ResolveAll(Type type)
    {
        List<object> found = [];
        for (var holder = this; holder is not null; holder = holder.ParentContainer)
        {
            // A copy, since providers may register while they run.
            foreach (var registration in holder._Registrations.FindAll(entry => type.IsAssignableFrom(entry.Key.Type)))
            {
                if (GetObject(holder, registration) is { } result && !found.Contains(result))
                    found.Add(result);
            }
        }

        return found;
    }

    /// <summary>Whether this container itself, not its parents, has the registration.</summary>
    public bool IsRegistred<T>(string? name = null) => Find(new ContainerKey(typeof(T), name).Slot()) is not null;

    public bool Unregister<T>(string? name = null) => Unregister(typeof(T), name);

    public virtual bool Unregister(Type type, string? name = null)
    {
        if (Find(new ContainerKey(type, name).Slot()) is not { } registration)
            return false;

        _BySlot[registration.Slot] = null;
        return _Registrations.Remove(registration);
    }

    /// <summary>Fills the fields of <typeparamref name="T"/> and its base classes; those of derived classes stay as they are.</summary>
    public void BuildUp<T>(T obj) where T : class => BuildUp(typeof(T), obj);

    /// <summary>Fills class level by class level from <paramref name="type"/> upwards, telling the object after each level.</summary>
    public void BuildUp(Type type, object obj)
    {
        if (!type.IsInstanceOfType(obj))
            throw new ArgumentException($"The object to build up is no {type.FullName}.", nameof(obj));

        for (var level = TypesCache.GetFromCache(type); level is not null; level = level.Base)
        {
            foreach (ref readonly var dependency in level.Dependencies.AsSpan())
            {
                object? found = Resolve(dependency.Key, dependency.Slot);
                dependency.Set(obj, found);
                if (found is null && _LogsMisses && dependency.MissMessage.Value is { } message)
                    Log.Once(LogLevel.Error, message);
            }

            if (level.IsDependent)
                TellInjected((IDependent)obj);
        }
    }

    /// <summary>Fills every dependency field of the object, whatever its class.</summary>
    public void Inject(object obj) => BuildUp(obj.GetType(), obj);

    /// <summary>Does ahead of time the reflection that the first build-up of these classes would do.</summary>
    public void PrepareCache(params IEnumerable<Type> types)
    {
        foreach (var type in types)
            TypesCache.GetFromCache(type);
    }

    private protected IReadOnlyList<Registration> Registrations => _Registrations;

    /// <summary>The one place where providers are called. They build against the container that holds their registration.</summary>
    private protected virtual object? GetObject(Container holder, Registration registration)
    {
        try
        {
            return registration.Provider.GetObject(holder);
        }
        catch (Exception exception)
        {
            _LastFailure = exception;
            ReportFailure(registration.Key, exception);
            return null;
        }
    }

    object? Resolve(in ContainerKey key, int slot)
    {
        var holder = this;
        while (true)
        {
            if (holder.Find(slot) is { } registration)
                return holder.GetObject(holder, registration);
            if (holder.ParentContainer is not { } parent)
                break;
            holder = parent;
        }

        holder.ReportMiss(key);
        return null;
    }

    Registration? Find(int slot) => (uint)slot < (uint)_BySlot.Length ? _BySlot[slot] : null;

    Container Register(ContainerKey key, IProviderWrapper provider)
    {
        var registration = new Registration(key, provider);
        if (Find(registration.Slot) is { } replaced)
            _Registrations[_Registrations.IndexOf(replaced)] = registration;
        else
            _Registrations.Add(registration);

        if (registration.Slot >= _BySlot.Length)
            Array.Resize(ref _BySlot, 2 * registration.Slot + 16);
        _BySlot[registration.Slot] = registration;
        return this;
    }

    void TellInjected(IDependent dependent)
    {
        try
        {
            dependent.OnInjected();
        }
        catch (Exception exception)
        {
            OnInjectedException?.Invoke(exception);
            throw;
        }
    }

    void ReportFailure(ContainerKey key, Exception exception) =>
        OnErrorLog?.Invoke(CannotResolve($"{key.Type.Name} {key.Name} {exception.Message}\n{exception.StackTrace}"));

    void ReportMiss(ContainerKey key)
    {
        if (!IgnoreResolveErrors)
            OnErrorLog?.Invoke(CannotResolve(key.Type.FullName));
        else if (_LogsMisses)
            LogMiss(key);
    }

    [System.Diagnostics.Conditional("DEBUG")]
    static void LogMiss(ContainerKey key) => Log.Once(LogLevel.Info, CannotResolve($"{key.Type.FullName} {key.Name}"));

    static string CannotResolve(string? what) => "Cannot resolve dependency for type " + what;
}
