namespace Quill.Toolbox;

/// <summary>Registers the settings of its tree in the current container before any ordinary component of the tree is created.</summary>
/// <remarks>Scenes loaded by the scene manager do not need this; it is for templates that are instantiated later.</remarks>
[ExecutionOrder(Order)]
public abstract class SceneSettingsContainer : Component
{
    protected const int Order = -1488;

    /// <summary>Registers a setting under its class, replacing an earlier one of the same class.</summary>
    public static void Register(ISceneSetting setting) => ContainerHolder.Container.RegisterInstance(setting, setting.GetType());

    protected override void OnCreated() => GatherSceneSettings().ForEach(Register);

    protected abstract List<ISceneSetting> GatherSceneSettings();
}
