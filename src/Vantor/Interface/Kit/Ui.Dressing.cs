namespace Vantor.Interface;

public static partial class Ui
{
    /// <summary>Sets anything else without breaking the chain.</summary>
    public static T With<T>(this T element, Action<T> change) where T : IElement
    {
        change(element);
        return element;
    }

    public static T Named<T>(this T element, string name) where T : IElement => element.With(it => it.RectTransform.Object.Name = name);

    /// <summary>Makes the element catch the pointer.</summary>
    public static T CatchingPointer<T>(this T element) where T : IElement => element.With(it => it.RectTransform.CatchesPointer = true);

    /// <summary>Switches the element's object on or off.</summary>
    public static T Shown<T>(this T element, bool shown) where T : IElement
    {
        element.RectTransform.Object.Active = shown;
        return element;
    }

    /// <summary>Shows one element for each entry: builds missing ones and hides surplus ones.</summary>
    public static void ShowEach<TElement, TEntry>(
        this List<TElement> elements, IReadOnlyList<TEntry> entries, Func<TElement> build, Action<TElement, TEntry> show)
        where TElement : IElement
    {
        while (elements.Count < entries.Count)
            elements.Add(build());
        foreach (var (index, element) in elements.Index())
        {
            if (element.Shown(index < entries.Count).RectTransform.Object.Active)
                show(element, entries[index]);
        }
    }

    [UnusedByGame]
    public static T WithTooltip<T>(this T element, string sentence) where T : IElement =>
        element.With(it => it.Add(new Tooltip { Sentence = sentence }));

    /// <summary>Puts a key cap at the end of a row, such as a wide button; on anything else, half over its lower edge.</summary>
    /// <param name="key">See <see cref="KeyHint.Key"/>.</param>
    public static T WithKey<T>(this T element, string key) where T : IElement
    {
        var cap = element.KeyCap(key);
        if (element.RectTransform.Object.Get<StackLayout>() is not { Direction: Axis.Horizontal })
            cap.At(Anchor.Bottom, 0, -3, pivot: Anchor.Center);
        return element;
    }

    public static Shape BlendedTo(this Shape shape, Color end, Blend blend = Blend.Down)
    {
        shape.EndColor = end;
        shape.Blend = blend;
        return shape;
    }

    public static Shape Bordered(this Shape shape, Color color, float width = 1)
    {
        shape.BorderColor = color;
        shape.BorderWidth = width;
        return shape;
    }

    public static Shape Shadowed(this Shape shape, Shadow shadow) => shape.With(it => it.Shadow = shadow);

    public static Text Aligned(this Text text, TextAlign alignment) => text.With(it => it.Alignment = alignment);

    /// <summary>Makes the text end in "…" if it does not fit.</summary>
    public static Text Shortened(this Text text) => text.With(it => it.Overflow = TextOverflow.Ellipsis);

    /// <summary>For a title that must be read in full: it keeps the height of one line, in smaller letters where it is too long.</summary>
    public static Text Fitted(this Text title)
    {
        title.Style = title.Style with { LineHeight = Metrics.TitleLineHeight };
        title.Overflow = TextOverflow.Shrink;
        return title.Sized(0, title.Size * Metrics.TitleLineHeight);
    }

    /// <summary>Adds the dark rim that text needs directly over the sea.</summary>
    public static Text Rimmed(this Text text) => text.With(it => it.Rim = Rim.Soft);

    public static Icon Rimmed(this Icon icon, Rim rim = Rim.Soft) => icon.With(it => it.Rim = rim);
}
