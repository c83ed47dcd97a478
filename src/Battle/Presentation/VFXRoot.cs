namespace Zeph.Presentation;

/// <summary>Lets the components inside a model find the object that carries the view parts.</summary>
public sealed class VFXRoot : Component
{
    public required SceneObject Root;
}
