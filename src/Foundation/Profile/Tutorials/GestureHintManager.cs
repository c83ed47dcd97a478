namespace Zeph.Profile.Tutorials;

/// <summary>Shows a hand that makes the gesture asked for.</summary>
[NotBuilt]
public sealed class GestureHintManager : Component
{
    [Template("Prefabs/UI/GestureHintManager")]
    static SceneObject Build() => new SceneObject("GestureHintManager").Add(new GestureHintManager()).Object;
}
