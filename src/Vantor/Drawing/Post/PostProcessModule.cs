namespace Vantor.Drawing.Post;

/// <summary>One step that works on a whole picture, with the shader that does it.</summary>
public abstract class PostProcessModule(string shader)
{
    protected Material RenderMaterial => field ??= new Material(shader);
}
