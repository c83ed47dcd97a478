using Vantor.Interface;

namespace Zeph.Hud;

/// <summary>The icon of one status effect on the controlled unit.</summary>
[NotBuilt]
public sealed class StatusEffectUIView : Widget;

/// <summary>The icons that the panel of status effects can use, in their order, and the object that holds them.</summary>
public sealed class StatusEffectsPanelSettings : Component, ISceneSetting
{
    public required IReadOnlyList<StatusEffectUIView> Views { get; init; }
    public required SceneObject Container { get; init; }
}
