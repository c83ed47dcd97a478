using Vantor.Drawing;

namespace Vantor.Interface;

/// <summary>Shows a texture, first row at the bottom: a picture from a file, or what a camera has drawn.</summary>
public sealed class Image : Graphic
{
    public Texture? Texture { get; set => Change(ref field, value); }

    /// <summary>Off, the picture is stretched over the whole rectangle.</summary>
    public bool KeepsProportions { get; set => Change(ref field, value); }

    protected internal override Texture? Picture => Texture;
    protected internal override bool KeepsSides => true;

    protected override void BuildMesh(UiMesh mesh)
    {
        if (Texture is not null)
            mesh.AddRect(KeepsProportions ? Fitted(Texture) : RectTransform.Rect, Color);
    }

    Rect Fitted(Texture texture)
    {
        var rect = RectTransform.Rect;
        var size = new Vector2(texture.Width, texture.Height);
        size *= Math.Min(rect.Width / size.X, rect.Height / size.Y);
        return new Rect(rect.Center - size / 2, size);
    }
}
