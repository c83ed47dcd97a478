namespace TamberLib.State.Modules;

/// <summary>Hosts several modules of one class, each with its own name and container, and stores their states in its own.</summary>
/// <remarks>The hosted modules are not loaded, and are reached only through their host.</remarks>
[UnusedByGame]
public abstract class CompositeModule<T>(ISharedLogic logic) : SharedLogicModule<CompositeModuleState>(logic), IDependent
    where T : class, ISharedLogicModule
{
    public SortedMap<T> Modules { get; } = [];

    /// <summary>A stored state whose module is no longer hosted is kept as it is.</summary>
    public override byte[] SerializedState
    {
        get
        {
            foreach (var (name, module) in Modules)
                State.ModulesDict[name] = module.SerializedState;
            return base.SerializedState;
        }
        set
        {
            base.SerializedState = value;
            foreach (var (name, module) in Modules)
            {
                if (State.ModulesDict.TryGetValue(name, out byte[]? stored))
                    module.SerializedState = stored;
                else
                    module.MakeDefaultState();
            }
        }
    }

    public override void MakeDefaultState()
    {
        base.MakeDefaultState();
        foreach (var module in Modules.Values)
            module.MakeDefaultState();
    }

    public virtual void OnInjected()
    {
        foreach (string name in GetModuleNames())
        {
            var provider = new ModuleProvider(typeof(T), SharedLogic);
            Modules[name] = provider.GetObject(GetDependencyInjectionContainer(name)) as T
                ?? throw new ContainerException($"Can't create module '{name}' of {GetType().Name}", provider.Failure);
        }
    }

    protected virtual string[] GetModuleNames() => [];

    protected virtual Container GetDependencyInjectionContainer(string moduleName)
    {
        var container = new Container { ParentContainer = Container };
        CustomizeDependencyInjectionContainer(moduleName, container);
        return container;
    }

    /// <summary>Registers the services that only this hosted module gets.</summary>
    protected virtual void CustomizeDependencyInjectionContainer(string moduleName, Container container) { }
}
