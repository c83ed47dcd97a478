namespace Zeph.Core;

/// <summary>A child entity whose view follows this entity's view.</summary>
[UnusedByGame]
public struct ChildEntityViewElement : IBufferElement
{
    public Entity Entity;
}
