namespace Vantor.Interface;

/// <summary>
/// Finds elements that are cut off or overlap on the screen as last laid out. Anything behind a window's shade does not count.
/// </summary>
static class LayoutCheck
{
    /// <summary>Fewer pixels than this are rounding, or the space around letters.</summary>
    const float Slack = 3;

    /// <summary>The share of a line's height that letters leave empty above and below.</summary>
    const float Leading = 0.18f;

    /// <summary>Text cannot be read through a plate of this opacity.</summary>
    const float Opaque = 0.7f;

    /// <param name="keysNavigate">If true, controls that the focus skips are shades and backgrounds, which may lie behind others.</param>
    [UnusedByGame]
    public static List<string> Faults(CanvasStack stack, Vector2 screenSize, bool keysNavigate)
    {
        var screen = new Rect(Vector2.Zero, screenSize);
        var shown = Shown(stack, screen);
        var texts = shown.FindAll(each => each.Rect.Graphic is Text { Enabled: true, Value.Length: > 0 });
        var controls = shown.FindAll(each => each.Blocks
            && each.Rect.Object.Get<Selectable>() is { } control && (control.Navigable || !keysNavigate));
        return
        [
            .. texts.Concat(controls).Select(each => Cut(each, screen)).OfType<string>(),
            .. texts.Select(Spilled).OfType<string>(),
            .. Overlaps([.. texts, .. controls]),
            .. texts.Select(each => Covered(each, shown)).OfType<string>(),
        ];
    }

    static List<Placed> Shown(CanvasStack stack, Rect screen)
    {
        List<Placed> shown = [];
        foreach (var canvas in stack.Canvases)
        {
            // Dropdown lists and tooltips are meant to cover things.
            if (canvas.Order is >= Ui.MenuOrder and <= Ui.TooltipOrder)
                continue;
            foreach (var placed in canvas.Placed)
            {
                if (placed.Blocks && placed.Rect.CatchesPointer && Holds(placed.Rect.WorldRect, screen))
                    shown.Clear();
                else if (placed.Opacity > 0.5f && Area(placed).Overlaps(placed.Clip.Area))
                    shown.Add(placed);
            }
        }
        return shown;
    }

    static string? Cut(Placed placed, Rect screen)
    {
        var area = Area(placed);
        var list = placed.Rect.Object.Find<ScrollView>(Scope.Ancestors);
        if (!Holds(screen, area.Intersect(placed.Clip.Area)))
            return $"{Name(placed)} leaves the window";
        if (list is null && placed.Rect.Object.Find<TextField>(Scope.Ancestors) is null && !Holds(placed.Clip.Area, area))
            return $"{Name(placed)} is cut by a mask";
        return placed.Rect.Graphic switch
        {
            Text { IsShortened: true } => $"{Name(placed)} is shortened",
            Text { SplitsWord: true } => $"{Name(placed)} splits a word",
            Text { HasScrap: true } => $"{Name(placed)} has a scrap of a word on its last line",
            _ => null,
        };
    }

    static string? Spilled(Placed text)
    {
        var holder = text.Rect.Object.FindAll<Shape>(Scope.Ancestors).FirstOrDefault();
        bool hangsOnIt = text.Rect.IgnoresLayout || text.Rect.Object.Find<ScrollView>(Scope.Ancestors) is not null;
        return holder is null || hangsOnIt || Holds(holder.RectTransform.WorldRect, Area(text)) ? null : $"{Name(text)} leaves its plate";
    }

    static IEnumerable<string> Overlaps(List<Placed> things) =>
        from index in Enumerable.Range(0, things.Count)
        from other in things.Take(index)
        let one = things[index]
        where !one.Rect.Object.IsWithin(other.Rect.Object) && !other.Rect.Object.IsWithin(one.Rect.Object)
        let common = Seen(one).Intersect(Seen(other))
        where common is { Width: > Slack, Height: > Slack } && Fills(one, common.Center) && Fills(other, common.Center)
        where !IsLabelOf(other, one)
        select $"{Name(one)} overlaps {Name(other)}";

    /// <summary>Whatever is drawn later lies on top. Notices that are above even the tooltips are meant to cover things.</summary>
    static string? Covered(Placed text, List<Placed> shown)
    {
        var plate = shown.Skip(shown.IndexOf(text) + 1).FirstOrDefault(each => each.Rect.Graphic is Shape { Color.A: > Opaque }
            && each.Rect.Canvas?.Root.Order < Ui.TooltipOrder
            && Seen(each).Intersect(Seen(text)) is { Width: > Slack, Height: > Slack } common && Fills(each, common.Center));
        return plate == default ? null : $"{Name(text)} is covered by {plate.Rect.Object.Path}";
    }

    /// <summary>A text that lies wholly on a control is its label, unless it belongs to something else.</summary>
    static bool IsLabelOf(Placed text, Placed control) =>
        text.Rect.Graphic is Text && control.Rect.Graphic is not Text && Holds(Area(control), Area(text))
        && control.Rect.Object.Parent is { } holder && text.Rect.Object.IsWithin(holder);

    /// <summary>The corners around a round control are free.</summary>
    static bool Fills(Placed placed, Vector2 pixel) => !placed.Rect.IsRound || placed.Rect.Covers(pixel);

    static Rect Seen(Placed placed) => Area(placed).Intersect(placed.Clip.Area);

    static Rect Area(Placed placed)
    {
        if (placed.Rect.Graphic is not Text text)
            return Placed.Around(placed.Rect.Rect, placed.Matrix);
        var block = text.Block;
        float air = text.Size * Leading;
        return Placed.Around(block with { Y = block.Y + air, Height = block.Height - 2 * air }, placed.Matrix);
    }

    static bool Holds(Rect outer, Rect inner)
    {
        var room = outer.Grown(Slack);
        return room.Contains(inner.Min) && room.Contains(inner.Max);
    }

    /// <summary>Includes the path, since the text may be in any language.</summary>
    static string Name(Placed placed)
    {
        var thing = placed.Rect.Object;
        var words = thing.FindAll<Text>(Scope.Descendants).FirstOrDefault(text => text.Value.Length > 0);
        string kind = placed.Rect.Graphic is Text ? "" : "the control ";
        return $"{kind}\"{words?.Value}\" ({thing.Path})";
    }
}
