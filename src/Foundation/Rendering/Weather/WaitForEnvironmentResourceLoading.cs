using Quill.Tasks;

namespace Zeph.Rendering.Weather;

/// <summary>Loads the scene's weather, if it has any.</summary>
public sealed class WaitForEnvironmentResourceLoading : AutoCompletedTask
{
    [Dependency] readonly EnvironmentSettingsInitializer? _EnvironmentSettingsInitializer;

    protected override void AutoCompletedRun() => _EnvironmentSettingsInitializer?.LoadResource();
}
