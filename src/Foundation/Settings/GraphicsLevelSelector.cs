using Quill.Settings;
using VantorDI;

namespace Zeph.Settings;

public enum GraphicsLevelRule { None, GreaterOrEqual, LessOrEqual, Equal }

/// <summary>On a child of a <see cref="GraphicsLevelSelector"/>: the graphics levels at which it is there.</summary>
public sealed class GraphicsLevelRoot : Component
{
    public int Level { get; init; }
    public GraphicsLevelRule Rule { get; init; } = GraphicsLevelRule.GreaterOrEqual;

    public bool CheckRule(int level) => Rule switch
    {
        GraphicsLevelRule.GreaterOrEqual => level >= Level,
        GraphicsLevelRule.LessOrEqual => level <= Level,
        GraphicsLevelRule.Equal => level == Level,
        _ => false,
    };

    public void RefreshLevel(int level) => Object.Active = CheckRule(level);
}

/// <summary>Switches its children on and off with the graphics level.</summary>
public sealed class GraphicsLevelSelector : Component
{
    [Dependency] readonly ISettingsService? _SettingsService;

    protected override void OnCreated()
    {
        ContainerHolder.Container.Inject(this);
        if (_SettingsService is null)
            Log.Error("Failed to resolve game settings");
        _SettingsService?.SetupAndSubscribe<int>(SettingNames.GraphicsLevel, Refresh);
    }

    protected override void OnDestroyed() => _SettingsService.Unsubscribe<int>(SettingNames.GraphicsLevel, Refresh);

    void Refresh(int level)
    {
        foreach (var child in Object.Children)
            child.Get<GraphicsLevelRoot>()?.RefreshLevel(level);
    }
}
