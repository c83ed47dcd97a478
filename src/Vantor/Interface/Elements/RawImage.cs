using Vantor.Drawing;

namespace Vantor.Interface;

/// <summary>Shows a texture as it is, first row at the bottom: what a camera has drawn, for one.</summary>
public class RawImage : Graphic
{
    public Texture? Texture { get; set => Change(ref field, value); }
    public Rect Uv { get; set => Change(ref field, value); } = new(0, 0, 1, 1);

    protected internal override Texture? Picture => Texture;
    protected internal override bool KeepsSides => true;

    protected override void BuildMesh(UiMesh mesh)
    {
        if (Texture is not null)
            mesh.AddRect(RectTransform.Rect, Color, Uv);
    }
}
