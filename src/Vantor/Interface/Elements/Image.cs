using Vantor.Drawing;

namespace Vantor.Interface;

/// <summary>A picture, or a part of one, with the edges that keep their size when it is stretched.</summary>
/// <param name="Uv">The part, 0 to 1, from its lower left corner.</param>
/// <param name="Border">In pixels of the picture.</param>
public sealed record Sprite(Texture Texture, Rect Uv, Insets Border = default)
{
    /// <summary>A whole picture.</summary>
    public Sprite(Texture texture, Insets border = default) : this(texture, new Rect(0, 0, 1, 1), border) { }

    public Vector2 Size => Vector2.Abs(new Vector2(Texture.Width, Texture.Height) * Uv.Size);
}

/// <summary>The side from which an image fills.</summary>
public enum FillOrigin
{
    Left,
    Right,
    Bottom,
    Top,
}

/// <summary>A tinted sprite, stretched, nine-sliced or partly filled; without a sprite a plain rectangle.</summary>
public class Image : Graphic, IFillable
{
    public Sprite? Sprite { get; set => Change(ref field, value); }
    public float Fill { get; set => Change(ref field, Maths.Clamp01(value)); } = 1;
    public FillOrigin FillOrigin { get; set => Change(ref field, value); }
    public bool KeepsProportions { get; set => Change(ref field, value); }

    /// <summary>Pixels of the sprite's border for each unit of the canvas.</summary>
    public float PixelsPerUnit { get; set => Change(ref field, value); } = 1;

    protected internal override Texture? Picture => Sprite?.Texture;
    protected internal override bool KeepsSides => true;

    protected override void BuildMesh(UiMesh mesh)
    {
        var place = Place();
        var shown = FilledPart(place);
        var whole = Sprite?.Uv ?? new Rect(0, 0, 1, 1);
        var border = Sprite?.Border ?? default;
        var texel = Sprite is null ? default : whole.Size / Sprite.Size;
        float needed = Math.Max((border.Left + border.Right) / place.Width, (border.Top + border.Bottom) / place.Height);
        float units = 1 / Maths.AtLeast(needed, PixelsPerUnit);
        var (low, high) = (new Vector2(border.Left, border.Bottom), new Vector2(border.Right, border.Top));
        ReadOnlySpan<Vector2> lines = [place.Min, place.Min + low * units, place.Max - high * units, place.Max];
        ReadOnlySpan<Vector2> uvs = [whole.Min, whole.Min + low * texel, whole.Max - high * texel, whole.Max];

        for (int slice = 0; slice < 9; slice++)
        {
            var cell = Cell(lines, slice);
            var part = cell.Intersect(shown);
            if (part.Width <= 0 || part.Height <= 0)
                continue;

            var uv = Cell(uvs, slice);
            var uvPerUnit = uv.Size / cell.Size;
            mesh.AddRect(part, Color, new Rect(uv.Min + (part.Min - cell.Min) * uvPerUnit, part.Size * uvPerUnit));
        }
    }

    static Rect Cell(ReadOnlySpan<Vector2> lines, int slice)
    {
        var (row, column) = Math.DivRem(slice, 3);
        return Rect.FromCorners(new Vector2(lines[column].X, lines[row].Y), new Vector2(lines[column + 1].X, lines[row + 1].Y));
    }

    Rect Place()
    {
        var rect = RectTransform.Rect;
        if (!KeepsProportions || Sprite is null)
            return rect;

        var size = Sprite.Size * Math.Min(rect.Width / Sprite.Size.X, rect.Height / Sprite.Size.Y);
        return new Rect(rect.Center - size / 2, size);
    }

    Rect FilledPart(Rect place) => FillOrigin switch
    {
        FillOrigin.Left => place with { Width = place.Width * Fill },
        FillOrigin.Right => place with { X = place.X + place.Width * (1 - Fill), Width = place.Width * Fill },
        FillOrigin.Bottom => place with { Height = place.Height * Fill },
        _ => place with { Y = place.Y + place.Height * (1 - Fill), Height = place.Height * Fill },
    };
}
