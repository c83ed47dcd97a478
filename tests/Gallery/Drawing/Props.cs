using Vantor.Drawing;

namespace Zeph.Gallery.Drawing;

/// <summary>Plain shapes and cameras for the scenes of this folder.</summary>
static class Props
{
    public static Camera AddCamera(this SceneObject parent, Vector3 position, Vector3 lookAt, float fieldOfView = 46)
    {
        var camera = new SceneObject("Camera", parent).Add(new Camera { FieldOfView = fieldOfView });
        camera.Transform.Position = position;
        camera.Transform.LookAt(lookAt);
        return camera;
    }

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
}
