using System.Globalization;
using System.Runtime.InteropServices;

namespace Vantor.Interface;

/// <summary>Text in any script. Without a size of its own, its rectangle takes the size of the text.</summary>
public class Text : Graphic, ILayoutContent
{
    const float MinShrunkSize = 12;
    const float MaxSmallSize = 14;

    readonly ShapedText _Shaped = new();
    readonly TextLines _Lines = new();
    Source _ShapedFrom;
    Vector2 _BrokenFor = new(float.NaN);
    float _FullWidth;

    /// <summary>The text with the tags of <see cref="Markup"/>. Text from outside goes into <see cref="Literal"/>.</summary>
    public string Value
    {
        get => Content.Text;
        set => Content = (value ?? "", true);
    }

    /// <summary>The text, shown as it is, without markup: for names, chat and everything else that comes from outside.</summary>
    public string Literal
    {
        get => Content.Text;
        set => Content = (value ?? "", false);
    }

    public TextStyle Style { get; set => ChangeAndLayOut(ref field, value); } = TextStyle.Body;

    public float Size
    {
        get => Style.Size;
        set => Style = Style with { Size = value };
    }

    public TextAlign Alignment { get; set => Change(ref field, value); }
    public VerticalAlign VerticalAlignment { get; set => Change(ref field, value); }
    public TextOverflow Overflow { get; set => ChangeAndLayOut(ref field, value); }
    public Rim Rim { get; set => Change(ref field, value); }

    /// <summary>Letters beyond this number take up room but are not drawn.</summary>
    public int VisibleLetters { get; set => Change(ref field, value); } = int.MaxValue;

    /// <summary>Width of the longest paragraph on one line, at its full size even while it is shrunk.</summary>
    public float PreferredWidth
    {
        get
        {
            Shaped();
            return _FullWidth;
        }
    }

    /// <summary>Height of the lines at the rectangle's present width.</summary>
    public float PreferredHeight => BreakLines().Height;

    public int LineCount => BreakLines().Lines.Count;

    /// <summary>Whether the text ends in "…" for lack of room.</summary>
    public bool IsShortened => Overflow == TextOverflow.Ellipsis && PreferredWidth > RectTransform.Size.X + 0.5f;

    /// <summary>Whether the first line is read from the right, which its first letter decides.</summary>
    internal bool IsRightToLeft => BreakLines().Lines[0].RightToLeft;

    /// <summary>
    /// Whether one of the game's own words has to be split, because it is longer than a line even in the smallest letters.
    /// </summary>
    internal bool SplitsWord => _Lines.SplitsWord && Content.HasMarkup;

    /// <summary>Whether one of the game's own texts ends in a line with hardly a letter.</summary>
    internal bool HasScrap => _Lines.HasScrap && Content.HasMarkup;

    /// <summary>What the lines take up, in pixels.</summary>
    public Rect WorldBlock => Placed.Around(Block, RectTransform.Matrix);

    /// <summary>What the lines take up, in the rectangle's coordinates.</summary>
    internal Rect Block
    {
        get
        {
            var widest = BreakLines().Lines.MaxBy(line => line.Width);
            float indent = RectTransform.IsMirrored ? RectTransform.Size.X - Indent(widest) - widest.Width : Indent(widest);
            return new Rect(RectTransform.Rect.Min + new Vector2(indent, Foot), new Vector2(widest.Width, _Lines.Height));
        }
    }

    /// <summary>The room below the last line.</summary>
    float Foot => (RectTransform.Size.Y - _Lines.Height) * VerticalAlignment switch
    {
        VerticalAlign.Top => 1,
        VerticalAlign.Middle => 0.5f,
        _ => 0,
    };

    (string Text, bool HasMarkup) Content { get; set => ChangeAndLayOut(ref field, value); } = ("", true);

    /// <summary>Sets <see cref="Value"/>, for numbers written every frame: it creates a string only when they have changed.</summary>
    public void Write(ref StackStringHandler text) => Value = text.ToString(known: Value);

    protected internal override bool KeepsSides => true;

    /// <summary>Where, in the rectangle's coordinates, the caret before a letter of the first line stands.</summary>
    public float CaretAt(int letter)
    {
        float inwards = Indent(BreakLines().Lines[0]) + _Lines.CaretAt(letter);
        return RectTransform.IsMirrored ? RectTransform.Rect.Max.X - inwards : RectTransform.Rect.X + inwards;
    }

    /// <summary>The letter whose caret position is nearest to a place; a caret never separates a letter from its accents.</summary>
    public int LetterAt(float x) =>
        StringInfo.ParseCombiningCharacters(Shaped().Letters).Append(_Shaped.Letters.Length)
            .MinBy(letter => MathF.Abs(CaretAt(letter) - x));

    float ILayoutContent.Measure(Axis axis) => axis == Axis.Horizontal ? PreferredWidth : PreferredHeight;

    internal TextLines BreakLines()
    {
        Shaped();
        var room = Overflow switch
        {
            TextOverflow.Spill => default,
            TextOverflow.Shrink => RectTransform.Size,
            _ => RectTransform.Size with { Y = 0 },
        };
        if (room == _BrokenFor)
            return _Lines;

        _BrokenFor = room;
        if (_Shaped.Style != _ShapedFrom.Style)
            Shape(_ShapedFrom.Style);
        _Lines.Break(_Shaped, room.X, Overflow);
        while (IsTooLargeFor(room) && _Shaped.Style.Size > MinShrunkSize)
        {
            Shape(_Shaped.Style with { Size = Math.Max(MinShrunkSize, MathF.Floor(_Shaped.Style.Size * 0.9f)) });
            _Lines.Break(_Shaped, room.X, Overflow);
        }

        return _Lines;
    }

    bool IsTooLargeFor(Vector2 room) => (room.Y > 0 && _Lines.Height > room.Y + 0.5f) || (room.X > 0 && SplitsWord);

    protected override void BuildMesh(UiMesh mesh)
    {
        BreakLines();
        if (Rim != Rim.None)
            AddLines(mesh, Rim);
        AddLines(mesh, Rim.None);
    }

    /// <summary>Sets a field that the text's size depends on.</summary>
    void ChangeAndLayOut<T>(ref T stored, T value)
    {
        if (Change(ref stored, value) && IsRunning)
            RectTransform.MarkForLayout();
    }

    ShapedText Shaped()
    {
        bool enlarged = Size <= MaxSmallSize && Layer.IsSmallWindow;
        var source = new Source(Content, enlarged ? Style with { Size = Size + 2 } : Style, Overflow, Layer.Language);
        if (source == _ShapedFrom)
            return _Shaped;

        _ShapedFrom = source;
        _BrokenFor = new Vector2(float.NaN);
        Shape(source.Style);
        _FullWidth = _Shaped.Width;
        return _Shaped;
    }

    void Shape(TextStyle style)
    {
        _Shaped.Shape(Content.Text, style, Content.HasMarkup, _ShapedFrom.Language);
        MarkDirty();
    }

    /// <summary>
    /// The room to the left of a line as the player sees it; on a mirrored screen, text aligned to the left stands on the right.
    /// </summary>
    float Indent(TextLine line) => (RectTransform.Size.X - line.Width) * (Alignment, RectTransform.IsMirrored) switch
    {
        (TextAlign.Center, _) => 0.5f,
        (TextAlign.Right, var mirrored) => mirrored ? 0 : 1,
        (TextAlign.Start, false) => line.RightToLeft ? 1 : 0,
        (_, var mirrored) => mirrored ? 1 : 0,
    };

    void AddLines(UiMesh mesh, Rim rim)
    {
        float top = _Lines.Height + Foot;
        foreach (var line in _Lines.Lines)
        {
            var pen = new Vector2(Indent(line), top - line.Baseline);
            foreach (ref readonly var glyph in CollectionsMarshal.AsSpan(_Lines.Glyphs)[line.FirstGlyph..line.EndGlyph])
            {
                if (glyph.Letter < VisibleLetters)
                    AddGlyph(mesh, glyph, pen, rim);
                pen.X += glyph.Advance;
            }
        }
    }

    /// <summary>Baselines lie on pixels; along the line each letter is painted for its quarter-pixel position.</summary>
    void AddGlyph(UiMesh mesh, in Glyph glyph, Vector2 pen, Rim rim)
    {
        var lettering = _Shaped.LetteringOf(glyph);
        var color = lettering.Color is { } own ? own.WithAlpha(own.A * Color.A) : Color;
        var outline = glyph.Face?.OutlineOf(glyph.Id);
        float size = lettering.Size;
        var offset = glyph.Offset;
        if (outline is null)
        {
            outline = lettering.Icon!;
            size = lettering.Size * ShapedText.IconSize;
            offset = new Vector2(glyph.Advance - size, lettering.Size * ShapedText.CapHeight + size) / 2;
        }

        int quarters = Maths.RoundToInt((pen.X + offset.X) * mesh.PixelsPerUnit * GlyphAtlas.Subpixels);
        int subpixel = quarters & (GlyphAtlas.Subpixels - 1);
        var origin = new Vector2(
            (quarters - subpixel) / (GlyphAtlas.Subpixels * mesh.PixelsPerUnit),
            mesh.RoundToPixels(pen.Y) + mesh.RoundToPixels(offset.Y));

        // Letters lean in the reading direction.
        int forward = glyph.Level % 2 == 0 ? 1 : -1;
        int lean = lettering.Raked && glyph.Face is not null ? forward : 0;
        float rimWidth = Math.Max(1, size * 0.05f) * (rim == Rim.Hard ? 1.5f : 1);
        mesh.AddGlyph(
            outline, RectTransform.Rect.Min + origin, size, color, subpixel, lean, rim, rimWidth);
    }

    readonly record struct Source((string, bool) Content, TextStyle Style, TextOverflow Overflow, string Language);
}
