namespace Quill.Initialization;

/// <summary>The entry point of an application: creates its processor and runs the processor's queue.</summary>
public static class AppInitialization
{
    public static AppInitializationProcessor? InitializeApplication(IAppInitializationParametersProvider provider) =>
        InitializeApplication(provider.GetInitializationParameters());

    /// <summary>Returns when the first task waits; the rest follows over the next frames. Without parameters nothing starts.</summary>
    public static AppInitializationProcessor? InitializeApplication(AppInitializationParameters? parameters)
    {
        if (parameters is null)
            return null;

        var type = parameters.InitializationProcessorType;
        if (type?.IsAssignableTo(typeof(AppInitializationProcessor)) != true)
            throw new ArgumentException($"'{type}' is not derived from {nameof(AppInitializationProcessor)}.", nameof(parameters));

        object[] arguments = parameters.InitializationProcessorData is { } data ? [data] : [];
        var processor = (AppInitializationProcessor)Activator.CreateInstance(type, arguments)!;
        processor.InitializeApplication();
        return processor;
    }
}
