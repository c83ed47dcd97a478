namespace Quill.Toolbox;

/// <summary>Searches its tree, inactive objects included, when it is created.</summary>
[ExecutionOrder(Order)]
[UnusedByGame]
public sealed class RuntimeSceneSettingsContainer : SceneSettingsContainer
{
    protected override List<ISceneSetting> GatherSceneSettings() => Object.FindAll<ISceneSetting>(Scope.Descendants, inactiveToo: true);
}
