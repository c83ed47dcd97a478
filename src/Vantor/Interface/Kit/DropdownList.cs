namespace Vantor.Interface;

/// <summary>The open list of a dropdown, over a sheet that closes it when anything else is pressed.</summary>
static class DropdownList
{
    const float RowHeight = 40;
    const float Padding = 6;
    const float MaxRows = 10.5f;
    const float LargerThanAnyWindow = 20_000;

    public static RectTransform Build(Dropdown dropdown)
    {
        var root = dropdown.Box("list").Stretch();
        root.Object.Add(new Canvas { Order = Ui.MenuOrder });
        root.Box("sheet").Sized(LargerThanAnyWindow).Object.Add<PointerArea>().Pressed += _ => dropdown.Close();

        float height = Math.Min(dropdown.Options.Count, MaxRows) * RowHeight + 2 * Padding;
        bool fitsBelow = root.WorldRect.Y >= (height + Padding) * root.LossyScale.Y;
        var plate = root.Plate(Color.Lerp(Palette.Ink700, Palette.Ink800, 0.4f), Metrics.IconButtonCorner)
            .Bordered(Palette.Line.WithAlpha(0.3f)).Shadowed(Shadow.Menu)
            .Along(fitsBelow ? Anchor.Bottom : Anchor.Top, height, -height - Padding);
        var view = plate.Scroll().Stretch(Padding);
        view.Content.AsColumn(padding: new Insets(0, 0, dropdown.Options.Count > MaxRows ? 12 : 0, 0));

        var rows = dropdown.Options.Select((_, index) => AddRow(view.Content, dropdown, index)).ToList();
        rows[dropdown.Value].Select();
        view.Reveal(rows[dropdown.Value].RectTransform, atOnce: true);
        return root;
    }

    static Button AddRow(RectTransform list, Dropdown dropdown, int index)
    {
        bool chosen = index == dropdown.Value;
        var plate = list.Plate(Color.Clear, 7).Sized(0, RowHeight).AsRow(8, new Insets(12, 0));
        var style = new TextStyle(18, chosen ? FontWeight.SemiBold : FontWeight.Medium);
        plate.Label(dropdown.Options[index], style, chosen ? Palette.Signal : null).Aligned(TextAlign.Left).Shortened().Grow();
        if (chosen)
            plate.Icon("check", 20, Palette.Signal);

        var row = plate.Object.Add(
            new Button { Look = state => plate.Color = Palette.Line.WithAlpha(0.16f * Math.Max(state.Hover, state.Focus)) });
        row.MarksFocus = true;
        row.Clicked += () =>
        {
            dropdown.Close();
            dropdown.Value = index;
        };
        return row;
    }
}
