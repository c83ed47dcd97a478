/*
 * Each late update looks up the selected weapon group of the controlled unit, reads its state into
 * one reused SightFace and passes that to the widget with the camera. Without a group or a main
 * camera the widget is hidden instead. Hits arrive separately, by signal.
 */
using Vantor.Drawing;
using Zeph.Core;
using Zeph.Hud;
using Zeph.Items;
using Zeph.UI;
using Zeph.Weapons;

namespace Zeph.Crosshairs;

/// <summary>Feeds the crosshair with the selected group of the controlled unit, once the camera has its pose for the frame.</summary>
public sealed class CrosshairService : HudService
{
    [Dependency] readonly CrosshairPanelSettings _CrosshairPanelSettings = null!;
    [Dependency] readonly DistanceService _DistanceService = null!;

    readonly SightFace _Face = new();
    Entity _SelectWeaponGroup;

    MainCrosshairWidget Widget => _CrosshairPanelSettings.MainCrosshairWidget;

    protected override void OnLoad() => Listen<TakenHitSignal>(_ => Widget.ShowHit());

    protected override void LateUpdate()
    {
        var group = World.SelectedGroupOf(Controlled);
        if (group.IsNull || Camera.Main is not { } camera)
        {
            // Forgetting the group makes its weapon name show again when the same group comes
            // back.
            _SelectWeaponGroup = Entity.Null;
            Widget.Hide();
            return;
        }

        if (group != _SelectWeaponGroup)
            Widget.ShowWeaponName(ItemCatalogue.Shipped.FindAnyTier(World.Get<SpriteData>(World.FirstWeaponOf(group)).ItemId));
        _SelectWeaponGroup = group;
        _Face.Read(World, Controlled, group, camera.Transform.Forward);
        Widget.Show(_Face, camera, _DistanceService.UsesMiles);
    }
}
