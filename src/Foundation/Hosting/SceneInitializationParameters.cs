using Quill.Extensions;
using Quill.Initialization;
using Quill.Inspector;

namespace Quill.Hosting;

/// <summary>Lets the first scene name the processor that starts the application.</summary>
public class SceneInitializationParameters : Component
{
    /// <summary>The full name of its class.</summary>
    [TypeSelector(typeof(AppInitializationProcessor))]
    public string? InitializationProcessor { get; init; }

    public object? AppInitializationProcessorData { get; init; }

    public Type? InitializationProcessorType => InitializationProcessor is { } name ? ReflectionExtensions.GetTypeByName(name) : null;

    public virtual AppInitializationParameters GetParameters() => new()
    {
        InitializationProcessorType = InitializationProcessorType,
        InitializationProcessorData = AppInitializationProcessorData,
    };
}

/// <summary>Takes the parameters from the loaded scenes, if one of them has any.</summary>
public class SceneParametersProvider : IAppInitializationParametersProvider
{
    public AppInitializationParameters? GetInitializationParameters() =>
        App.Current.Stage.Find<SceneInitializationParameters>()?.GetParameters();
}
