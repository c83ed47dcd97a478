/*
 * Fills two scrolling panels with a running record, one of service life steps and one of fired
 * signals. Both build on a shared base that appends a shaded line, drops the oldest once the limit
 * is reached and scrolls to the end. The derived lists add their own columns to the line they get
 * back, with small coloured chips for the step or the number of subscribers.
 */
using Quill.Signals;
using Vantor.Interface;

namespace Zeph.Gallery.Framework;

enum ServiceStep { Loaded, Unloaded, Disposed }

/// <summary>A panel of lines, the newest at the bottom; it scrolls along with them.</summary>
abstract class SideList
{
    const int MaxLines = 60;
    const float LineHeight = 38;

    readonly ScrollView _View;
    int _Count;

    protected SideList(Shape panel, string icon, string title, string lastColumn)
    {
        panel.AsColumn(12, new Insets(12, 20, 4, 12));
        var head = panel.Row(12, new Insets(12, 0, 20, 0));
        head.Icon(icon, 22, Palette.TextMid);
        head.Label(title, TextStyle.PanelTitle).Grow();
        head.Label(lastColumn, TextStyle.Small, Palette.TextLow);
        _View = panel.Scroll().Grow();
        _View.Content.AsColumn(padding: new Insets(0, 0, 12, 0));
    }

    protected Shape AddLine()
    {
        // Matches a count of exactly MaxLines, which suffices because lines are added one at a
        // time. The oldest goes immediately, so the count is 59 before the new line makes it 60
        // again.
        if (_View.Content.Object.Children is [var oldest, ..] and { Count: MaxLines })
            oldest.DestroyNow();
        // Shades alternate between 0 and 0.05 by a running count, not by position, so the
        // remaining lines keep their shade when the oldest is dropped.
        var line = _View.Content.Plate(Palette.Line.WithAlpha(_Count++ % 2 * 0.05f), Metrics.ButtonCorner)
            .Sized(0, LineHeight).AsRow(8, new Insets(12, 0, 8, 0));
        // The new line needs its place in the layout before Reveal can scroll to it.
        _View.Content.RebuildLayoutNow();
        _View.Reveal(line.RectTransform, atOnce: true);
        return line;
    }
}

/// <summary>Services as they are loaded, unloaded and disposed.</summary>
sealed class ServiceList(Shape panel) : SideList(panel, "settings", "Services", "Container")
{
    public void Add(object service, ServiceStep step, bool isGlobal)
    {
        var line = AddLine();
        var color = step switch
        {
            ServiceStep.Loaded => Palette.Good,
            ServiceStep.Unloaded => Palette.Warn,
            _ => Palette.TextLow,
        };
        line.Chip(step.ToString(), color, 88);
        line.Label(service.GetType().Name, color: step == ServiceStep.Loaded ? Palette.TextHi : Palette.TextMid).Shortened().Grow();
        line.Label(isGlobal ? "global" : "context", TextStyle.Small, isGlobal ? Palette.Info : Palette.TextLow);
    }
}

/// <summary>Signals as they are fired, each indented below the one during whose delivery it was fired.</summary>
sealed class SignalLog(Shape panel) : SideList(panel, "radar", "Signals", "Subscribers")
{
    public void Add(SignalTrace trace)
    {
        var line = AddLine();
        // Adds one narrow box with a vertical rule per level, so a signal at depth 2 stands behind
        // two rules and one at depth 0 behind none.
        for (var level = 0; level < trace.Depth; level++)
            line.Box().Sized(8, 38).Plate(Palette.Line.WithAlpha(0.3f)).Along(Anchor.Left, 1, 2);
        line.Label(trace.Type.Name, color: trace.Depth == 0 ? Palette.TextHi : Palette.TextMid);
        // Reads the signal's public properties by reflection, so new signal types need no code
        // here: a HitSignal of 450 reads "damage 450", and CastOffSignal, without properties,
        // gives an empty text.
        var fields = trace.Type.GetProperties().Select(field => $"{field.Name.ToLowerInvariant()} {field.GetValue(trace.Payload)}");
        line.Label(string.Join(", ", fields), TextStyle.Small, Palette.TextLow).Shortened().Grow();
        // A signal that nobody received gets a dim 0, as BerthFreeSignal does in port.
        line.Chip($"{trace.Subscribers}", trace.Subscribers > 0 ? Palette.Info : Palette.TextLow, 32);
    }
}

static class Chips
{
    /// <summary>A word or a number on a plate of its own colour.</summary>
    public static Shape Chip(this IElement parent, string text, Color color, float width)
    {
        var chip = parent.Plate(color.WithAlpha(0.16f), Metrics.KeyCorner).Sized(width, 26);
        chip.Label(text, TextStyle.Figure(14), color);
        return chip;
    }
}
