namespace Quill.Initialization;

/// <summary>Which processor starts the application.</summary>
public class AppInitializationParameters
{
    public Type? InitializationProcessorType { get; set; }

    /// <summary>If set, the only argument of the processor's constructor.</summary>
    public object? InitializationProcessorData { get; set; }
}

public interface IAppInitializationParametersProvider
{
    AppInitializationParameters? GetInitializationParameters();
}

/// <summary>Parameters that are fixed in code.</summary>
public class StaticParametersProvider(AppInitializationParameters appInitializationParameters) : IAppInitializationParametersProvider
{
    public AppInitializationParameters GetInitializationParameters() => appInitializationParameters;
}
