namespace Vantor.Entities;

/// <summary>Anything that an entity can carry and a query can ask for.</summary>
public interface IEntityData;

/// <summary>One value per entity: a structure, an empty structure (a tag) or a class (a managed component).</summary>
/// <remarks>
/// An instance of a prototype gets a copy of each structure and of the arrays in it, with entity references remapped.
/// Every other object (a text, a curve, a managed component) is shared with the prototype.
/// </remarks>
public interface IComponent : IEntityData;

/// <summary>An element of an ordered <see cref="Buffer{T}"/> that an entity carries.</summary>
public interface IBufferElement : IEntityData;

/// <summary>Gives a component or buffer a switch: while it is off, queries treat it as absent.</summary>
public interface IEnableable : IEntityData;

/// <summary>A component that outlives its entity's destruction and keeps it addressable until it is removed.</summary>
public interface ICleanup : IComponent;

/// <summary>A component with a key by which <see cref="World.Find{T}"/> finds its entity.</summary>
public interface IKeyed : IComponent
{
    uint Key { get; }
}
