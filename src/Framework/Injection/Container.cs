namespace VantorDI;

/// <summary>Maps a type and an optional name to a provider, and fills the <see cref="DependencyAttribute"/> fields of objects.</summary>
/// <remarks>
/// An unresolvable request returns null and is reported to <see cref="OnErrorLog"/>; it never throws. After a call of
/// <see cref="ReportToLog"/>, a field that stays empty although it is not declared nullable is logged as an error.
/// </remarks>
public partial class Container
{
    [ThreadStatic] static Exception? _LastFailure;

    readonly List<Registration> _Registrations = [];
    Registration?[] _BySlot = [];
    bool _LogsMisses;

    /// <summary>Receives the requests that this container cannot resolve.</summary>
    public Container? ParentContainer { get; set; }

    /// <summary>If true, requests that reach this container last and cannot be resolved are not reported.</summary>
    public bool IgnoreResolveErrors { get; set; }

    public event Action<string>? OnErrorLog;

    /// <summary>Raised with exceptions from <see cref="IDependent.OnInjected"/>, before they reach the caller.</summary>
    public event Action<Exception>? OnInjectedException;

    /// <summary>Sends failures to the log. An unresolved request may be for something optional, so only debug builds log those.</summary>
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

    /// <summary>Resolves something that the caller needs, and throws with the reason if that fails.</summary>
    public T Require<T>(string? name = null) where T : class
    {
        _LastFailure = null;
        if (Resolve<T>(name) is { } found)
            return found;
        string reason = _LastFailure is null ? "" : $"\n{_LastFailure.Message}";
        throw new ContainerException(CannotResolve(typeof(T).FullName) + reason, _LastFailure);
    }

    public List<T> ResolveAll<T>() where T : class => [.. ResolveAll(typeof(T)).Cast<T>()];

    /// <summary>
    /// Every object registered under the type or a derived one, each once: those of this container first, then the parents'.
    /// </summary>
    public List<object> ResolveAll(Type type)
    {
        List<object> found = [];
        for (var holder = this; holder is not null; holder = holder.ParentContainer)
        {
            // Iterates over a copy, since providers may register while they run.
            foreach (var registration in holder._Registrations.FindAll(entry => type.IsAssignableFrom(entry.Key.Type)))
            {
                if (holder.GetObject(registration) is { } result && !found.Contains(result))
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

    /// <summary>Fills the fields of <typeparamref name="T"/> and its base classes, but not those of derived classes.</summary>
    public void BuildUp<T>(T obj) where T : class => BuildUp(typeof(T), obj);

    /// <summary>
    /// Fills the fields of one class after the other, from <paramref name="type"/> to its base classes, and notifies the object after each.
    /// </summary>
    public void BuildUp(Type type, object obj)
    {
        if (!type.IsInstanceOfType(obj))
            throw new ArgumentException($"The object to build up is not of the type {type.FullName}.", nameof(obj));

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
                NotifyInjected((IDependent)obj);
        }
    }

    /// <summary>Fills every dependency field of the object, whatever its class.</summary>
    public void Inject(object obj) => BuildUp(obj.GetType(), obj);

    /// <summary>Does the reflection in advance that the first injection into these classes would need.</summary>
    [UnusedByGame]
    public void PrepareCache(params IEnumerable<Type> types)
    {
        foreach (var type in types)
            TypesCache.GetFromCache(type);
    }

    private protected IReadOnlyList<Registration> Registrations => _Registrations;

    /// <summary>The only place where providers are called, and always on the container that holds the registration.</summary>
    private protected virtual object? GetObject(Registration registration)
    {
        try
        {
            return registration.Provider.GetObject(this);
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
                return holder.GetObject(registration);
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

    void NotifyInjected(IDependent dependent)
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
