using Zeph.Hud.Widgets;
using Zeph.Localization;

namespace Zeph.Hud.Desk;

/// <summary>Says which key or button does what, as the action map has them now. What the device in use cannot do is left out.</summary>
public sealed class ControlsList : Widget
{
    readonly List<(IElement Line, KeyHint[] Keys)> _Lines = [];
    IElement? _Mouse;
    bool? _IsForGamepad;

    /// <summary>Lists all controls, in two columns.</summary>
    public static void Build(IElement parent)
    {
        var columns = parent.Row(40, across: Align.Start);
        var list = columns.Add(new ControlsList());
        var left = columns.Column(12).Grow();
        list.Add(left, "Engine", BattleActions.Forward, BattleActions.Back);
        list.Add(left, "Rudder", BattleActions.Left, BattleActions.Right);
        list.Add(left, "Fire", "LMB", BattleActions.Shoot);
        list.Add(left, "Zoom", "RMB", BattleActions.Zoom);
        var weapons = Enumerable.Range(0, BattleActions.WeaponCount).Select(BattleActions.Weapon);
        list.Add(left, "Weapons", [.. weapons, BattleActions.PreviousWeapon, BattleActions.NextWeapon]);
        list.Add(left, "Abilities", [.. Enumerable.Range(0, BattleActions.AbilityCount).Select(BattleActions.Ability)]);
        list.Add(left, "Reload", BattleActions.Reload);

        var right = columns.Column(12).Grow();
        list.Add(right, "Sector", BattleActions.Sector);
        list.Add(right, "Dive", BattleActions.Dive);
        list.Add(right, "Groups", BattleActions.Group(0), BattleActions.Group(1), BattleActions.Group(2), BattleActions.NextGroup);
        list.Add(right, "Distance", "ScrollY");
        list.Add(right, "Teams", BattleActions.Teams);
        list.Add(right, "Hide", BattleActions.HideInterface);
        list.Add(right, "Pointer", BattleActions.FreePointer);

        // On a Mac the system itself uses F11.
        list.Add(right, "FullScreen", OperatingSystem.IsMacOS() ? "Ctrl+Cmd+F" : "F11");
    }

    /// <summary>Lists, in one line, the few controls that the screen's own buttons do not show.</summary>
    public static void BuildShort(IElement parent)
    {
        var line = parent.HudPlate(Contour.Round).At(Anchor.Bottom, 0, 64).Sized(0, 56).AsRow(32, new Insets(28, 0));
        var list = line.Add(new ControlsList());
        var look = line.Row(10);
        list._Mouse = look.Icon("mouse", 24);
        look.KeyCap("", 24, BattleActions.StickLook);
        look.Label("").Says("Game/Controls/Look");
        list.AddShort(line, "Fire", "LMB", BattleActions.Shoot);
        list.AddShort(line, "Zoom", "RMB", BattleActions.Zoom);
        list.AddShort(line, "Pointer", BattleActions.FreePointer);
    }

    protected override void OnFrame()
    {
        if (_IsForGamepad == App.Input.UsesGamepad)
            return;
        _IsForGamepad = App.Input.UsesGamepad;
        _Mouse?.Shown(!App.Input.UsesGamepad);
        foreach (var (line, keys) in _Lines)
            line.Shown(keys.Any(key => key.Label.Length > 0));
    }

    void Add(IElement column, string name, params string[] keys)
    {
        var row = column.Row(4).Sized(0, 26);
        row.Label("", TextStyle.Body, Palette.TextMid).Says("Game/Controls/" + name).Grow();
        _Lines.Add((row, [.. keys.Select(key => row.KeyCap(key, 24))]));
    }

    void AddShort(IElement line, string name, string key, string? onGamepad = null)
    {
        var hint = line.Row(10);
        _Lines.Add((hint, [hint.KeyCap(key, 24, onGamepad)]));
        hint.Label("").Says("Game/Controls/" + name);
    }
}
