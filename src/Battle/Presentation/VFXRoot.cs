namespace Zeph.Presentation;

/// <summary>Tells the components inside a model which object carries the view parts.</summary>
public sealed class VFXRoot : Component
{
    public required SceneObject Root;
}
