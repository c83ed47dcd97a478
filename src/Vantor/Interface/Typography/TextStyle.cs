namespace Vantor.Interface;

/// <summary>How letters are set; the named styles are the steps of the type scale.</summary>
/// <param name="Raked">Leans forward like a bow.</param>
/// <param name="Tabular">All digits are equally wide, so that a changing number does not jitter.</param>
/// <param name="LineHeight">In multiples of the size; 0 takes the style sheet's for text or for titles.</param>
public readonly record struct TextStyle(
    float Size, FontWeight Weight = FontWeight.Medium, bool Raked = false, bool Tabular = false, float LineHeight = 0)
{
    public static TextStyle Verdict => new(88, FontWeight.Bold, Raked: true);

    public static TextStyle Showpiece => new(68, FontWeight.Bold, Raked: true);

    public static TextStyle Headline => new(44, FontWeight.Bold, Raked: true);

    public static TextStyle ScreenTitle => new(32, FontWeight.Bold, Raked: true);

    public static TextStyle WindowTitle => new(28, FontWeight.Bold);

    public static TextStyle PanelTitle => new(20, FontWeight.Bold);

    public static TextStyle Row => new(18, FontWeight.SemiBold);

    public static TextStyle Label => new(16, FontWeight.SemiBold);

    public static TextStyle Body => new(16);

    public static TextStyle SmallLabel => new(14, FontWeight.SemiBold);

    public static TextStyle Small => new(14);

    public static TextStyle Tiny => new(12, FontWeight.SemiBold);

    /// <summary>For numbers that change while they are shown.</summary>
    public static TextStyle Figure(float size) => new(size, FontWeight.Bold, Tabular: true);
}

public enum TextAlign
{
    /// <summary>Left, or right for a paragraph that is read from the right.</summary>
    Start,
    Left,
    Center,
    Right,
}

public enum VerticalAlign
{
    Middle,
    Top,
    Bottom,
}

/// <summary>What a text does when it is wider than its rectangle.</summary>
public enum TextOverflow
{
    /// <summary>One line for each paragraph, however long.</summary>
    Spill,

    /// <summary>Wraps into as many lines as necessary, with smaller letters if one of the game's own words is longer than a line.</summary>
    Wrap,

    /// <summary>One line that ends in "…".</summary>
    Ellipsis,

    /// <summary>Wraps, and gets smaller while the lines are higher than the rectangle.</summary>
    Shrink,
}
