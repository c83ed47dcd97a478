namespace Zeph.Core;

/// <summary>Marks the entity that lists all entity templates.</summary>
public struct ResourceDatabase : IComponent;

/// <summary>One template of the database and the path that it is asked for by.</summary>
public struct ResourceDatabaseReference : IBufferElement
{
    public string PathToResource;
    public Entity Resource;
}
