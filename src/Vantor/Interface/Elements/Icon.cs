namespace Vantor.Interface;

/// <summary>One of the game's <see cref="Icons"/>, or any other outline, as large as fits into its rectangle.</summary>
public class Icon : Graphic
{
    public Outline? Outline { get; set => Change(ref field, value); }

    /// <summary>Null or empty shows nothing.</summary>
    public string? IconName
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Outline = string.IsNullOrEmpty(value) ? null : Icons.Get(value);
        }
    }

    public Rim Rim { get; set => Change(ref field, value); }

    /// <summary>Only arrows point the other way on a mirrored screen.</summary>
    protected internal override bool KeepsSides =>
        IconName?.StartsWith("arrow", StringComparison.Ordinal) != true && IconName?.StartsWith("chevron", StringComparison.Ordinal) != true;

    protected override void BuildMesh(UiMesh mesh)
    {
        var rect = RectTransform.Rect;
        float size = Math.Min(rect.Width, rect.Height);
        if (Outline is null || size <= 0)
            return;

        // The icon's grid starts at its top left corner, which therefore must lie on a pixel.
        var topLeft = new Vector2(mesh.RoundToPixels((rect.Width - size) / 2), mesh.RoundToPixels((rect.Height + size) / 2));
        mesh.AddIcon(Outline, rect.Min + topLeft + new Vector2(size, -size) / 2, size, Color, Rim);
    }
}
