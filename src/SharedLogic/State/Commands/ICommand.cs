namespace TamberLib.State.Commands;

/// <summary>
/// A command record: the arguments of one module method, keyed from 1, and the call of that method. It is named Module_Method, and its id
/// is computed from that name: renaming it breaks stored logs and older peers.
/// </summary>
public interface ICommand
{
    Type Module { get; }

    object? RunOn(object module);
}

/// <summary>A command without a result.</summary>
public interface ICommand<in TModule> : ICommand
{
    Type ICommand.Module => typeof(TModule);

    void Run(TModule module);

    object? ICommand.RunOn(object module)
    {
        Run((TModule)module);
        return null;
    }
}

/// <summary>A command with a result.</summary>
public interface ICommand<in TModule, out TResult> : ICommand
{
    Type ICommand.Module => typeof(TModule);

    TResult Run(TModule module);

    object? ICommand.RunOn(object module) => Run((TModule)module);
}

/// <summary>Delivers something paid with real money, so it is on the disk before anything shows it.</summary>
public interface IPaidCommand;

/// <summary>Marks a module method that only a command may call, and the wrapper that sends that command.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class SharedCommandAttribute : Attribute
{
    public string Description { get; init; } = "";
}
