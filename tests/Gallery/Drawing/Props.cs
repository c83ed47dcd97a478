using Vantor.Drawing;
using Zeph.Models.Land;

namespace Zeph.Gallery.Drawing;

/// <summary>Shapes and land for the scenes of this folder.</summary>
static class Props
{
    public static SceneObject AddAt(this SceneObject parent, string name, Vector3 position)
    {
        var child = new SceneObject(name, parent);
        child.Transform.LocalPosition = position;
        return child;
    }

    public static MeshRenderer AddShape(this SceneObject parent, Mesh mesh, Vector3 position, Vector3 scale, Color color)
    {
        var shape = parent.AddAt(mesh.Name, position).Add(new MeshRenderer { Mesh = mesh, Material = new Material("Lit") });
        shape.Transform.LocalScale = scale;
        shape.Values.Set("_Color", color);
        return shape;
    }

    public static void AddIslands(this SceneObject parent, params Island[] islands)
    {
        var map = new MapLayout { Name = "Gallery", Size = 1000, Depth = 30, Mood = "", Islands = islands };
        LandObjects.Build(map, parent, withBodies: false);
    }
}
