using System.Collections;
using Vantor.Interface;

namespace Zeph.UI.Texts;

/// <summary>
/// Scrolls a line that is wider than its parent through it like a ticker, with a pause after each round. The parent has the mask.
/// </summary>
public sealed class RunningTextComponent : Widget
{
    public enum Side { Right, Left }

    /// <summary>The length of the pause in seconds.</summary>
    public float TimeStop { get; init; } = 1;

    /// <summary>Units a second.</summary>
    public float SpeedText { get; init => field = Math.Max(0, value); } = 60;
    public Side MoveTextDirection { get; init; } = Side.Left;

    /// <summary>A line that does not fit starts at the left, whatever its alignment.</summary>
    public bool ForceLeftAligmentOverflow { get; init; }

    Text Text => field ??= Object.Require<Text>();
    float AvailableWidth => ((RectTransform)Transform.Parent!).Size.X;
    bool Overflows => Text.PreferredWidth > AvailableWidth;

    /// <summary>The distance from the parent's left edge to that of the line at rest.</summary>
    float RestingPlace => Text.Alignment is TextAlign.Left or TextAlign.Start || (ForceLeftAligmentOverflow && Overflows)
        ? 0
        : AvailableWidth - Text.PreferredWidth;

    protected override void OnEnabled() => Start(Run());

    IEnumerator Run()
    {
        while (true)
        {
            // The line or its room may change during the rest.
            for (float rested = 0; rested < TimeStop || !Overflows; rested += FrameSeconds)
            {
                Place(RestingPlace);
                ShortenTo(Overflows && RestingPlace == 0 ? AvailableWidth : 0);
                yield return Wait.NextFrame;
            }

            ShortenTo(0);
            string line = Text.Value;
            bool leftwards = MoveTextDirection == Side.Left;
            float outLeft = -Text.PreferredWidth, outRight = AvailableWidth;
            yield return Scroll(line, RestingPlace, leftwards ? outLeft : outRight);
            yield return Scroll(line, leftwards ? outRight : outLeft, RestingPlace);
        }
    }

    /// <summary>Ends early when the line is replaced, since the next one starts at rest.</summary>
    IEnumerator Scroll(string line, float from, float to)
    {
        float place = from;
        while (place != to && Text.Value == line)
        {
            Place(place);
            yield return Wait.NextFrame;
            place = Maths.MoveTowards(place, to, SpeedText * FrameSeconds);
        }
    }

    /// <summary>A line that rests at its beginning ends in "…", not in half a letter.</summary>
    void ShortenTo(float width)
    {
        if (Text.RectTransform.OwnSize.X == width)
            return;
        Text.Sized(width, 0);
        Text.Overflow = width > 0 ? TextOverflow.Ellipsis : TextOverflow.Spill;
    }

    void Place(float left) => Text.At(Anchor.Left, left);
}
