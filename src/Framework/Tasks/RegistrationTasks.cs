using Quill.Services;
using VantorDI;

namespace Quill.Tasks;

/// <summary>Registers a service as a singleton, in the current container or the one given, then creates, injects and loads it.</summary>
public class RegisterAndLoadService<TBase, TDerived>(Container? overrideContainer = null) : AutoCompletedTask
    where TBase : class
    where TDerived : class, TBase, new()
{
    [Dependency] readonly Container _Container = null!;

    public Container Container => overrideContainer ?? _Container;

    protected override void AutoCompletedRun()
    {
        var service = Container.RegisterSingleton<TBase, TDerived>().Require<TBase>();
        (service as ILoadableService)?.Load();
    }
}

/// <summary>Registers and loads a service under its own class.</summary>
public class RegisterAndLoadService<T>(Container? overrideContainer = null) : RegisterAndLoadService<T, T>(overrideContainer)
    where T : class, new();

/// <summary>Makes a registered service available under a second type.</summary>
public class MapRegisteredServiceTo<TService, TTargetType> : AutoCompletedTask
    where TService : class
    where TTargetType : class
{
    [Dependency] readonly Container _Container = null!;

    protected override void AutoCompletedRun() => _Container.RegisterInstance((TTargetType)(object)_Container.Require<TService>());
}

public class RegisterConfigInstance<TConfig>(TConfig config) : AutoCompletedTask where TConfig : class
{
    [Dependency] readonly Container _Container = null!;

    protected override void AutoCompletedRun() => _Container.RegisterInstance(config);
}
