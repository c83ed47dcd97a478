/*
 * Launches a missile on a proving ground and follows its marker through three states: flying at
 * the player, high above, and without a target. The local Markers reads the stage anew on each
 * call.
 */
using Vantor.Entities;
using Vantor.Interface;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Markers.Projectiles;
using Zeph.Projectiles;
using Zeph.Tests.Gunnery;

namespace Zeph.Tests;

public sealed class ProjectileMarkerTests
{
    [Fact]
    public void An_enemy_missile_is_marked_on_the_screen_only_while_it_flies_at_the_player()
    {
        var gun = ItemCatalogue.Shipped.All<WeaponItem>().First(weapon => weapon.Definition.ItemPreviewType == ItemSubtype.Turret);
        using var ground = new ProvingGround(gun, ProvingGround.Visibility, framesASecond: 30);
        var rocket = ground.LaunchRocket();
        ground.Battle.RunUntil(() => Markers().Count > 0, limitSeconds: 3);
        var marker = Assert.Single(Markers());
        Assert.Equal(Palette.Enemy, marker.Symbol.Color);

        ground.World.Get<TransformData>(rocket).Position.Y = 120;
        ground.Battle.Run(0.2);
        // The raised missile's marker must stay within the screen, close to the end of its height.
        Assert.InRange(marker.RectTransform.WorldRect.Center.Y / ground.Battle.App.ScreenSize.Y, 0.9f, 0.97f);

        // The missile itself stays in the world; losing its target alone must hide the marker
        // within one step.
        ground.World.Get<ProjectileTrajectorySourceTargetData>(rocket).Target = Entity.Null;
        ground.Battle.App.Step();
        Assert.Empty(Markers());

        // Counts only visible widgets, as a hidden one may remain on the stage.
        List<ProjectileStatusMarkerWidget> Markers() =>
            [.. ground.Battle.App.Stage.FindAll<ProjectileStatusMarkerWidget>().Where(widget => widget.Visible)];
    }
}
