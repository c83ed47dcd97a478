using Zeph.Hud.Desk;
using Zeph.Hud.Widgets;
using Zeph.Hud.Zooming;

namespace Zeph.Hud.Weapons;

/// <summary>The corner at the bottom right: the fire button, the weapon groups around it and the aiming tools above.</summary>
public sealed class WeaponPanelSettings : Widget, ISceneSetting
{
    public required IReadOnlyList<WeaponGroupButton> WeaponGroupButtons { get; init; }
    public required RectTransform WeaponGroupContainer { get; init; }
    public required FireButton FireButton { get; init; }
    public required Button RechargingButton { get; init; }
    public required Button ChangeSectorAngleButton { get; init; }
    public required ZoomButton ZoomButton { get; init; }

    public static WeaponPanelSettings Build(IElement panel)
    {
        var tools = panel.Row(12).At(Anchor.BottomRight, 42, 442);
        var hub = panel.Box("weapons").At(Anchor.BottomRight, 152, 160);
        var groups = hub.Box("groups");
        return panel.Add(new WeaponPanelSettings
        {
            ChangeSectorAngleButton = tools.ActionButton("firing_arc", BattleActions.Sector, round: true).Shown(false),
            RechargingButton = tools.ActionButton("reload", BattleActions.Reload, round: true).Shown(false),
            ZoomButton = ZoomButton.Build(tools),
            FireButton = new FireButton(hub).Shown(false),
            WeaponGroupContainer = groups,
            WeaponGroupButtons = [.. Enumerable.Range(0, BattleActions.WeaponCount).Select(index => BuildGroupButton(groups, index))],
        });
    }

    /// <summary>The icon is a fan: a narrow one while the torpedoes leave close together.</summary>
    public void ShowSector(bool isNarrow) => ChangeSectorAngleButton.Symbol!.Transform.LocalScale = new Vector3(isNarrow ? 0.5f : 1, 1, 1);

    static WeaponGroupButton BuildGroupButton(IElement groups, int index)
    {
        var button = new WeaponGroupButton(groups, BattleActions.Weapon(index)).Shown(false);
        button.RectTransform.AnchoredPosition = WeaponGroupButton.PlaceAroundFire(index);
        button.Button.ClickedBy(BattleActions.Weapon(index));
        return button;
    }
}
