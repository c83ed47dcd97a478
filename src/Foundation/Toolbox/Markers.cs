using Vantor.Drawing;

namespace Zeph.Toolbox;

/// <summary>What stands before the name of the item that this object shows.</summary>
public sealed class ItemNamePrefix : Component
{
    public string Prefix = "";
}

/// <summary>A mesh for an attached effect to emit from, such as the hull of a diving submarine.</summary>
public sealed class MeshContainer : Component
{
    public Mesh? Mesh;
}
