namespace Zeph.Gallery;

/// <summary>Names a <see cref="GalleryScene"/> for <c>./play --gallery NAME</c>. One class can have several names.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true, Inherited = false)]
public sealed class GallerySceneAttribute(string name, string summary) : Attribute
{
    public string Name => name;
    public string Summary => summary;
}

/// <summary>
/// Shows one visible thing. It is the only component of a new scene and builds the rest below its object when it is created.
/// </summary>
public abstract class GalleryScene : Component
{
    /// <summary>The name under which it was opened.</summary>
    public string SceneName => Object.Name;
}
