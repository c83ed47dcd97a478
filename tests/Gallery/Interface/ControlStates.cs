/*
 * Draws a table with a row per kind of button and a column per state, and beside it samples of the
 * small signs and the rarity colours. Build lays out the names, then the columns, and leaves the
 * rest to BuildSigns. The states are not brought about by input: each button's look is wrapped so
 * that it receives a fixed state.
 */
using Vantor.Interface;

namespace Zeph.Gallery.Interface;

/// <summary>A sheet of buttons in each of their states, and of the small signs.</summary>
static class ControlStates
{
    /// <summary>
    /// Each state sets one value of ControlState to 1 and leaves the rest at 0; the normal one is
    /// all zeros.
    /// </summary>
    static readonly (string Name, ControlState State)[] _States =
    [
        ("Normal", default), ("Hover", new(1, 0, 0, 0, 0)), ("Pressed", new(0, 1, 0, 0, 0)), ("Focus", new(0, 0, 1, 0, 0)),
        ("Disabled", new(0, 0, 0, 1, 0)),
    ];

    static readonly (ButtonKind Kind, string Label, string? Icon)[] _Kinds =
        [(ButtonKind.Primary, "Upgrade", null), (ButtonKind.Secondary, "Replace", "swap"), (ButtonKind.Danger, "Leave", null)];

    public static void Build(Shape panel)
    {
        // The inset of 36 is the height of a column's head, 24, plus the spacing of 12, so each
        // name stands beside its row of buttons. The labels have the buttons' height of 46 for the
        // same reason.
        var names = panel.AsRow(34, new Insets(24, 10, 24, 0), across: Align.Start).Column(12, new Insets(0, 36, 0, 0)).Sized(112, 0);
        foreach (var (kind, _, _) in _Kinds)
            names.Label($"{kind}", color: Palette.TextMid).Sized(0, 46);

        foreach (var (name, state) in _States)
        {
            var column = panel.Column(12).Sized(188, 0);
            Head(column, name).Aligned(TextAlign.Center);
            foreach (var (kind, label, icon) in _Kinds)
            {
                var button = column.Button(label, kind: kind, icon: icon, height: 46);
                // The look must be kept in a local before it is replaced. If the lambda read
                // button.Look itself, it would call itself without end.
                var look = button.Look!;
                button.Look = _ => look(state);
                button.Navigable = false;
            }
        }

        BuildSigns(panel.Column(12).Grow());
    }

    static Text Head(IElement column, string name) => column.Label(name, TextStyle.Small, Palette.TextLow).Sized(0, 24);

    static void BuildSigns(RectTransform column)
    {
        Head(column, "Toggle, badge, keys, waiting");
        var signs = column.Row(14).Sized(0, 40);
        signs.Toggle(true);
        signs.Toggle();
        signs.Toggle(true).Interactable = false;
        // Badges are put back into the layout here, so that the row gives them places beside the
        // other signs.
        foreach (int? count in new int?[] { null, 3, 120 })
            signs.Badge(count).RectTransform.IgnoresLayout = false;
        signs.KeyCap("R", 26);
        signs.KeyCap("Space", 26);
        signs.Spinner(28);

        Head(column, "Rarity");
        var rarities = column.Row(8);
        foreach (var (index, name) in new[] { "Common", "Uncommon", "Rare", "Mythical", "Legendary" }.Index())
        {
            var color = Palette.OfRarity(name);
            var chip = rarities.Column(6).Sized(96, 0);
            chip.Plate(color, 2).Sized(0, 8);
            chip.Label(name, TextStyle.SmallLabel, Color.Lerp(color, Color.White, 0.25f));
            var pips = chip.Row(1);
            // The number of pips is the position plus one: "Common" at index 0 gets one,
            // "Legendary" at index 4 gets five.
            for (int pip = 0; pip <= index; pip++)
                pips.Plate(color, Contour.Raked(1)).Sized(9, 6);
        }
    }
}
