/*
 * Builds the weapon controls once and hands them out as properties, through which other code shows
 * and updates them. The tools stand in a row of their own, while the fire button and the box of
 * group buttons share one hub, around which the groups are spread. The sector, reload, fire and
 * group buttons start hidden.
 */
using Zeph.Hud.Desk;
using Zeph.Hud.Widgets;
using Zeph.Hud.Zooming;

namespace Zeph.Hud.Weapons;

/// <summary>The corner at the bottom right: the fire button, the weapon groups around it and the aiming tools above.</summary>
public sealed class WeaponPanelSettings : Widget, ISceneSetting
{
    public WeaponPanelSettings(IElement panel)
    {
        panel.Add(this);
        var tools = panel.Row(12).At(Anchor.BottomRight, 42, 442);
        var hub = panel.Box("weapons").At(Anchor.BottomRight, 152, 160);
        WeaponGroupContainer = hub.Box("groups");
        ChangeSectorAngleButton = tools.ActionButton("firing_arc", BattleActions.Sector, round: true).Shown(false);
        RechargingButton = tools.ActionButton("reload", BattleActions.Reload, round: true).Shown(false);
        ZoomButton = new ZoomButton(tools);
        FireButton = new FireButton(hub).Shown(false);
        // The list is filled at once and its lambda reads WeaponGroupContainer, so that must be
        // assigned before. A button's index is also that of its action and its place on the arc.
        WeaponGroupButtons =
            [.. Enumerable.Range(0, BattleActions.WeaponCount).Select(index => BuildGroupButton(WeaponGroupContainer, index))];
    }

    public IReadOnlyList<WeaponGroupButton> WeaponGroupButtons { get; }
    public RectTransform WeaponGroupContainer { get; }
    public FireButton FireButton { get; }
    public Button RechargingButton { get; }
    public Button ChangeSectorAngleButton { get; }
    public ZoomButton ZoomButton { get; }

    /// <summary>The icon is a fan: a narrow one while the torpedoes leave close together.</summary>
    public void ShowSector(bool isNarrow) => ChangeSectorAngleButton.Symbol!.Transform.LocalScale = new Vector3(isNarrow ? 0.5f : 1, 1, 1);

    static WeaponGroupButton BuildGroupButton(IElement groups, int index)
    {
        // The same action labels the key cap and triggers the click below, so both must change
        // together.
        var button = new WeaponGroupButton(groups, BattleActions.Weapon(index)).Shown(false);
        // The place is measured from the middle of the fire button, so it fits only while the
        // container is centred there.
        button.RectTransform.AnchoredPosition = WeaponGroupButton.PlaceAroundFire(index);
        button.Button.ClickedBy(BattleActions.Weapon(index));
        return button;
    }
}
