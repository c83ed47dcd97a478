using Vantor.Drawing.Outdoors;

namespace Zeph.Rendering.Weather;

/// <summary>Gives its scene the weather that the context's <see cref="IEnvironmentService"/> chooses.</summary>
[ExecutionOrder(50)]
public sealed class EnvironmentSettingsInitializer : Component, ISceneSetting
{
    [Dependency] readonly IEnvironmentService? _EnvironmentService;

    public required Seascape Seascape { get; init; }
    public IReadOnlyList<EnvironmentSettingsData> EnvironmentWhiteList { get; init; } = [];

    /// <summary>Overrules every choice.</summary>
    public EnvironmentSettingsData? PreviewEnvironment { get; init; }

    public bool Loaded { get; private set; }

    /// <summary>Without a service to choose, the scene keeps the weather with which it was built.</summary>
    public void LoadResource()
    {
        if ((PreviewEnvironment ?? _EnvironmentService?.ChooseEnvironment(EnvironmentWhiteList)) is { } chosen)
        {
            Log.Info($"weather of {Object.Scene?.Name}: {chosen.Environment}");
            Seascape.Mood = chosen.Load();
        }

        Loaded = true;
    }

    protected override void OnCreated() => ContainerHolder.Container.Inject(this);
}
