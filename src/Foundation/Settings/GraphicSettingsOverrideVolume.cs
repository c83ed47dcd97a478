namespace Zeph.Settings;

/// <summary>Switches post-processing according to the graphics level.</summary>
[NotBuilt]
public sealed class GraphicSettingsOverrideVolume : Component
{
    [Template("Prefabs/GraphicSettingsOverrideVolume")]
    static SceneObject Build() => new SceneObject("GraphicSettingsOverrideVolume").Add(new GraphicSettingsOverrideVolume()).Object;
}
