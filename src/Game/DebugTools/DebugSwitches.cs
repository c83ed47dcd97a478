using Vantor.Drawing;

namespace Zeph.DebugTools;

/// <summary>Something of the running game that developers switch off and on.</summary>
interface IDebugSwitch
{
    string Name { get; }

    /// <summary>Null while there is nothing to switch.</summary>
    bool? IsOn { get; }

    void ChangeState();
}

sealed class AIChanger : IDebugSwitch
{
    AIService? _Disabled;

    public string Name => "Bots think";
    public bool? IsOn => Service is { } service ? service != _Disabled : null;

    static AIService? Service => ContainerHolder.Container.Resolve<AIService>();

    public void ChangeState()
    {
        if (IsOn == true)
            (_Disabled = Service!).DisableAI();
        else
            Service?.EnableAI();
        if (IsOn == false)
            _Disabled = null;
    }
}

/// <summary>The lens of the main camera: bloom, blur and vignette.</summary>
sealed class PostProcessEnabler : IDebugSwitch
{
    public string Name => "Lens effects";
    public bool? IsOn => Camera.Main?.PostProcessing;
    public void ChangeState() => Camera.Main?.PostProcessing = !Camera.Main.PostProcessing;
}

sealed class ShadowsEnabler : IDebugSwitch
{
    public string Name => "Shadows";
    public bool? IsOn => Camera.Main?.Shadows;
    public void ChangeState() => Camera.Main?.Shadows = !Camera.Main.Shadows;
}

/// <summary>Shows and hides objects together; the first of them says which it will be.</summary>
sealed class SceneObjectsEnabler(string name, Func<List<SceneObject>> objects) : IDebugSwitch
{
    public static SceneObjectsEnabler Land { get; } = new("Islands", () =>
        [.. App.Current.Stage.Active.Roots.SelectMany(root => root.FindAll<IslandView>(Scope.Descendants, inactiveToo: true))
            .Select(island => island.Object)]);

    public string Name => name;
    public bool? IsOn => objects().FirstOrDefault()?.ActiveInHierarchy;

    public void ChangeState()
    {
        bool on = IsOn == false;
        objects().ForEach(each => each.Active = on);
    }
}
