/*
 * Runs numbered commands against one profile and keeps the modules, tables and services they need
 * in one container. The constructor fills the container, creates the modules and then gives them
 * their stored or new states. A packet of commands goes through ApplyCommands, Process and
 * ProcessAutoCommand, which check the serial numbers, set the time and run each command on its
 * module. The live states stay in the modules and reach a profile's ModulesDict only when
 * SerializeWithModules writes them there. Events raised by commands wait until the owner invokes
 * OnExecuteScheduled and then ExecuteOrderedScheduledActions.
 */
using System.Reflection;
using TamberLib.Serialization;
using TamberLib.State.Commands;
using TamberLib.State.Formats;
using TamberLib.State.Numbers;

namespace TamberLib.State.Modules;

/// <summary>Holds a profile, the definitions and one instance of every module, and is the only place where commands are run.</summary>
/// <typeparam name="TDef">The class of the definitions. The modules are those of its library.</typeparam>
public class SharedLogicDefault<TDef> : ISharedLogic where TDef : class
{
    readonly UserProfile _State;
    readonly OrderedScheduledActionCaller _OrderedEvents = new();
    readonly List<ISharedLogicModule> _Modules = [];

    bool _IsCommandRunning;

    /// <summary>How far the clock that stamps the commands, which is the backend's, is ahead of this device's.</summary>
    TimeSpan _ClockLead;

    /// <param name="state">Not copied: the caller sees the changes.</param>
    /// <param name="features">Additional services for the modules.</param>
    public SharedLogicDefault(UserProfile state, TDef defs, IFeature? features = null)
    {
        _State = state;
        Defs = defs;
        Container.ReportToLog();
        features?.Visit(Container);
        InitDependencyInjection(state.ModulesDict, defs);
    }

    public event Action<string>? OnLogMessage;

    public TDef Defs { get; set; }

    public Container Container { get; } = new();

    public ISerializer Serializer { get; set; } = Serialization.Serializer.Implementation;

    /// <summary>
    /// Plain events add their Execute here when they are created. Nothing in this class invokes it,
    /// so the owner must do so after the commands.
    /// </summary>
    public Action? OnExecuteScheduled { get; set; }

    /// <summary>
    /// Keeps the time of the last command after it ends. Before the first one it is the default
    /// DateTime, so modules cannot take a real time from it while they get their states.
    /// </summary>
    public DateTime CommandTimestamp { get; set; }

    /// <summary>
    /// Inside a command this is the command's stamp, however late it runs. Outside, the device
    /// clock is shifted by the last lead: if a stamp of 12:00:05 was processed at 12:00:00, device
    /// time 12:00:10 reads as 12:00:15.
    /// </summary>
    public DateTime Now => _IsCommandRunning ? CommandTimestamp : Clock.ThreadUtcNow + _ClockLead;

    public virtual IReadOnlyList<Type> SerializableModules => SharedLogicUtils<TDef>.SerializableModules;

    public virtual string PlayerName => "";

    public Guid PlayerId
    {
        get => new(_State.UserId!);
        set => _State.UserId = value.ToByteArray();
    }

    public int CommandSerialNumber
    {
        get => _State.CommandSerialNumber;
        set => _State.CommandSerialNumber = value;
    }

    public uint SharedLogicVersion
    {
        get => _State.SharedLogicVersion;
        set => _State.SharedLogicVersion = value;
    }

    public byte[] SerializedState => SerializeWithModules(_State);

    /// <summary>Makes every table injectable: by type, and by type and page name.</summary>
    public static void RegisterDefsInContainer(TDef definitions, Container container)
    {
        foreach (var field in typeof(TDef).GetFields(BindingFlags.Instance | BindingFlags.Public))
        {
            var table = new VantorDI.InstanceProviderNonGeneric(field.GetValue(definitions)!);
            container.RegisterTypeProviderWithInheritance(field.FieldType, table);
            if (field.GetCustomAttribute<GooglePageRefAttribute>() is { } page)
                container.RegisterTypeProviderWithInheritance(field.FieldType, table, page.PageName);
        }
    }

    public void RegisterModulesInContainer(Container clientContainer)
    {
        foreach (var type in SerializableModules)
            clientContainer.RegisterInstance(Container.Resolve(type)!, type);
    }

    public int GetStateControlHash() => HashUtils.ComputeHash(SerializeWithModules(_State.ComparedPart()));

    public virtual T? Process<T>(Command command)
    {
        // Read before the number is checked, because the message about lost commands names the
        // type. If reading throws, the serial number has not moved.
        var envelope = Serializer.Deserialize<CommandContainer?>(command.SerializedCommandData!);
        // With 7 as the last number, 7 or less is a repeat and is skipped without an error, 8
        // runs, and 9 throws because 8 is missing.
        if (command.SerialNumber <= CommandSerialNumber)
            return default;
        if (command.SerialNumber != CommandSerialNumber + 1)
        {
            throw new SharedLogicException(SharedLogicException.SharedLogicExceptionType.LOST_COMMANDS,
                $"Some commands were lost. State command serial number: {CommandSerialNumber} "
                + $"current command serial number: {command.SerialNumber} command type: {CommandTable.Find(envelope)?.Type.FullName}");
        }

        // Counted before it runs: a command that throws has used up its number, a repeat of it is
        // skipped, and changes it made before throwing are not rolled back here.
        CommandSerialNumber = command.SerialNumber;
        CommandTimestamp = new DateTime(command.Timestamp, DateTimeKind.Utc);
        _ClockLead = CommandTimestamp - Clock.ThreadUtcNow;
        _IsCommandRunning = true;
        try
        {
            // A null envelope still uses up its number. A null result becomes the default of T,
            // since casting null to a value type would throw.
            return envelope is not null && ProcessAutoCommand(envelope) is { } result ? (T)result : default;
        }
        finally
        {
            _IsCommandRunning = false;
        }
    }

    /// <summary>Runs the module method that belongs to the envelope's id.</summary>
    public virtual object? ProcessAutoCommand(CommandContainer envelope)
    {
        var row = CommandTable.Find(envelope)
            ?? throw new InvalidOperationException("Wrong command id. dump=" + StateJson.Compact(envelope));
        var command = row.Decode(Serializer, envelope.CommandData!);
        if (Container.Resolve(command.Module) is not { } module)
            throw new InvalidOperationException($"Module {command.Module.Name} not found. dump={StateJson.Compact(envelope)}");
        return command.RunOn(module);
    }

    public virtual void ApplyCommands(IReadOnlyList<Command> commands)
    {
        for (var i = 0; i < commands.Count; i++)
        {
            // For the numbers 5, 6, 8 the third should be 7, so this throws after 5 and 6 have
            // gone through Process. A packet may start with numbers the state already has, which
            // Process skips.
            int expected = commands[0].SerialNumber + i;
            if (commands[i].SerialNumber != expected)
            {
                throw new SharedLogicException(SharedLogicException.SharedLogicExceptionType.WRONG_COMMANDS_ORDER,
                    $"Wrong commands order. Commands in packet: {commands.Count} 'for loop' index: {expected} "
                    + $"actual serial number: {commands[i].SerialNumber}");
            }

            Process<object>(commands[i]);
        }
    }

    public virtual T GetModule<T>() where T : class => Container.Require<T>();

    public void ExecuteOrderedScheduledActions() => _OrderedEvents.Execute();

    void IOrderedScheduledActionCaller.Schedule(Action? action) => _OrderedEvents.Schedule(action);

    void IOrderedScheduledActionCaller.Execute() => _OrderedEvents.Execute();

    /// <summary>Without a listener, for example while the modules load, messages go to the program's log.</summary>
    public void Log(string message) => (OnLogMessage ?? Vantor.Log.Error).Invoke(message);

    public virtual string StateInJson() => StateJson.Indented(new
    {
        header = _State,
        modules = _Modules.ToDictionary(module => module.GetType().Name, module => module.RawState),
    });

    /// <summary>
    /// Joined as text, because two commands of one type repeat a name, which a dictionary would
    /// refuse.
    /// </summary>
    public virtual string CommandsInJson(IReadOnlyList<Command> commands) =>
        commands.Count == 0 ? "" : $"{{\r\n{string.Join(",\r\n", commands.Select(InJson))}\r\n}}";

    public virtual string GetHumanReadableInfo(string format) => "Not implemented";

    /// <summary>
    /// Runs before the stored states are read and receives the profile's own dictionary, so an
    /// override can still change its entries.
    /// </summary>
    protected virtual void BeforeSharedLogicInitialization(Dictionary<string, byte[]> datas, TDef definitions) { }

    protected virtual void OnSharedLogicInitialized() { }

    /// <summary>
    /// Called from the constructor, so an override, like the two hooks and SerializableModules,
    /// runs before the body of a derived constructor.
    /// </summary>
    protected virtual void InitDependencyInjection(Dictionary<string, byte[]> datas, TDef definitions)
    {
        BeforeSharedLogicInitialization(datas, definitions);
        Container.RegisterInstance<ISharedLogic>(this);
        Container.RegisterInstance<IScheduledActionCaller>(this);
        Container.RegisterInstance<IOrderedScheduledActionCaller>(_OrderedEvents);
        RegisterDefsInContainer(definitions, Container);
        CreateModules();

        // Every module exists by now, so one that gets its state can already read the states of
        // those with higher priority.
        foreach (var module in this.ModulesByPriority())
        {
            if (datas.TryGetValue(module.GetType().Name, out byte[]? stored))
                module.SerializedState = stored;
            else
                module.MakeDefaultState();
        }

        OnSharedLogicInitialized();
    }

    void CreateModules()
    {
        // ToList fixes one provider for each type. A lazy query would make new ones in the second
        // loop, whose Failure would say nothing about the registered ones.
        var providers = SerializableModules.Select(type => (type, new ModuleProvider(type, this))).ToList();
        foreach (var (type, provider) in providers)
            Container.RegisterTypeProviderWithInheritance(type, provider);

        // Starts only after all types are registered, so a module can depend on any other,
        // whatever their order. The loop over the states comes later, so OnDependenciesResolved
        // must not rely on them.
        foreach (var (type, provider) in providers)
        {
            if (Container.Resolve(type) is not ISharedLogicModule module)
                throw new ContainerException("Can't resolve module: " + type.FullName, provider.Failure);
            module.OnDependenciesResolved();
            _Modules.Add(module);
        }
    }

    byte[] SerializeWithModules(UserProfile profile)
    {
        // Threads that serialise take turns, since each writes into a profile's dictionary.
        lock (_Modules)
        {
            foreach (var module in _Modules)
                profile.ModulesDict[module.GetType().Name] = module.SerializedState;
            return Serializer.Serialize(profile);
        }
    }

    string InJson(Command command)
    {
        var envelope = Serializer.Deserialize<CommandContainer>(command.SerializedCommandData!);
        var row = CommandTable.Find(envelope) ?? throw new KeyNotFoundException($"No command has the id {envelope.CommandId}.");
        return $"\"{row.Type.FullName}\" : {StateJson.Compact(row.Decode(Serializer, envelope.CommandData!))}";
    }
}
