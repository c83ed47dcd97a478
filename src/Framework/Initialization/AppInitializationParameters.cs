namespace Quill.Initialization;

/// <summary>Which processor starts the application.</summary>
public class AppInitializationParameters
{
    public Type? InitializationProcessorType { get; set; }

    /// <summary>When present, the one argument of the processor's constructor.</summary>
    public object? InitializationProcessorData { get; set; }
}

/// <summary>Where the entry gets its parameters.</summary>
public interface IAppInitializationParametersProvider
{
    AppInitializationParameters? GetInitializationParameters();
}

/// <summary>Parameters that code fixes.</summary>
public class StaticParametersProvider(AppInitializationParameters appInitializationParameters) : IAppInitializationParametersProvider
{
    public AppInitializationParameters GetInitializationParameters() => appInitializationParameters;
}
