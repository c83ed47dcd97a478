namespace Vantor.Entities;

/// <summary>Designer values on a scene object, with the converter that turns them into components of its entity.</summary>
/// <remarks>
/// In a template it is converted when a world asks for the prototype. In a scene it is converted into the current world
/// when the scene loads, and the entity goes with the object; while there is no current world it does nothing.
/// </remarks>
public abstract class Authoring : Component
{
    internal bool IsInWorld { get; set; }

    /// <summary>The converter; that of a derived class calls its base first.</summary>
    public abstract void Bake(Baker baker);

    protected sealed override void OnCreated()
    {
        if (!IsInWorld && World.Current is { } world)
            Baker.BakeScene(world, this);
    }
}
