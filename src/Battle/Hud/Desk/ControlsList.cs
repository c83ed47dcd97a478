using Vantor.Interface;
using Zeph.Hud.Widgets;
using Zeph.Localization;

namespace Zeph.Hud.Desk;

/// <summary>Says which key does what, as the action map has them now.</summary>
public static class ControlsList
{
    /// <summary>All of them, in two columns.</summary>
    public static void Build(IElement parent)
    {
        var columns = parent.Row(40, across: Align.Start);
        var left = columns.Column(12).Grow();
        Add(left, "Engine", BattleActions.Forward, BattleActions.Back);
        Add(left, "Rudder", BattleActions.Left, BattleActions.Right);
        Add(left, "Fire", "LMB", BattleActions.Shoot);
        Add(left, "Zoom", "RMB", BattleActions.Zoom);
        Add(left, "Weapons", [.. Enumerable.Range(0, BattleActions.WeaponCount).Select(BattleActions.Weapon)]);
        Add(left, "Abilities", [.. Enumerable.Range(0, BattleActions.AbilityCount).Select(BattleActions.Ability)]);
        Add(left, "Reload", BattleActions.Reload);

        var right = columns.Column(12).Grow();
        Add(right, "Sector", BattleActions.Sector);
        Add(right, "Dive", BattleActions.Dive);
        Add(right, "Groups", BattleActions.Group(0), BattleActions.Group(1), BattleActions.Group(2));
        Add(right, "Distance", "ScrollY");
        Add(right, "Teams", BattleActions.Teams);
        Add(right, "Hide", BattleActions.HideInterface);
        Add(right, "Pointer", BattleActions.FreePointer);
    }

    /// <summary>The few that the screen's own buttons do not show, in one line.</summary>
    public static void BuildShort(IElement parent)
    {
        var line = parent.HudPlate(Contour.Round).At(Anchor.Bottom, 0, 64).Sized(0, 56).AsRow(32, new Insets(28, 0));
        var look = line.Row(10);
        look.Icon("mouse", 24);
        look.Label("").Says("Game/Controls/Look");
        foreach (var (name, key) in new[] { ("Fire", "LMB"), ("Zoom", "RMB"), ("Pointer", BattleActions.FreePointer) })
        {
            var hint = line.Row(10);
            hint.KeyCap(key, 24);
            hint.Label("").Says("Game/Controls/" + name);
        }
    }

    static void Add(IElement column, string name, params string[] keys)
    {
        var row = column.Row(4).Sized(0, 26);
        row.Label("", TextStyle.Body, Palette.TextMid).Says("Game/Controls/" + name).Grow();
        foreach (string key in keys)
            row.KeyCap(key, 24);
    }
}
