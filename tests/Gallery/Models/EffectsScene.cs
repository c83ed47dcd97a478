using Zeph.Items;
using Zeph.Models;
using Zeph.Models.Shapes;
using Zeph.Rendering.Effects;

namespace Zeph.Gallery.Models;

[GalleryScene("explosions", "five explosions, and behind them three of a ship; 6 seconds after the start they show from young to old")]
sealed class ExplosionsScene : ActionScene
{
    protected override void OnCreated()
    {
        Open(new Vector3(0, 5, -30), new Vector3(0, 6, 10), 40);
        foreach (var (index, age) in ((float[])[0.12f, 0.35f, 0.7f, 1.3f, 2.6f]).Index())
            Every(Round - age, EffectNames.Explosion, new Vector3(7.5f * index - 15, 0.6f, -2));
        foreach (var (index, age) in ((float[])[0.4f, 1.2f, 3]).Index())
            Every(Round - age, EffectNames.ShipDestroy, new Vector3(36 * index - 36, 1, 70), Rotations.Euler(0, 90, 0));
    }
}

[GalleryScene("effects", "every effect on and around three ships; all of them are in the air 6 seconds after the start")]
sealed class EffectsScene : ActionScene
{
    protected override void OnCreated()
    {
        Open(new Vector3(0, 7, -30), new Vector3(0, 3.4f, 10), 40);

        var gunner = Launch(ShipRoster.Require("tarrick"), new Vector3(-22, 0, 2), 112, 2.4f);
        var burning = Launch(ShipRoster.Require("halvgard"), new Vector3(14, 0, 24), -100, 0);
        var doomed = Launch(ShipRoster.Require("velnar"), new Vector3(-26, 0, 62), 80, 0);
        Effects.PlayOn(EffectNames.BowSpray, PointOn(gunner, gunner.Layout.Bow));
        Effects.PlayOn(EffectNames.FunnelSmoke, PointOn(gunner, gunner.Layout.Funnels[0]));
        Scorch(burning, 0.45f);
        Effects.PlayAt(EffectNames.Fire, new Vector3(19, 2.4f, 25), scale: 1.2f);

        var gun = gunner.Object.Find<WeaponModel>(Scope.Descendants)!;
        gun.Aim(-50, 14);
        Repeat(() => Shoot(gun.Muzzles[0]), Round - 2.05f, 2);
        Repeat(() => FireMissile(gunner.Transform.Position + Vector3.UnitY * 2, new(9, 10, 9)), Round - 2.2f, Round);
        Every(Round - 1.2f, EffectNames.WaterColumn, new Vector3(9, 0, 2));
        Every(Round - 0.45f, EffectNames.WaterColumn, new Vector3(14, 0, 0));
        Every(Round - 2.2f, EffectNames.WaterColumn, new Vector3(20, 0, 9));
        Every(Round - 0.4f, EffectNames.Explosion, new Vector3(10, 2, 22));
        Every(Round - 0.5f, EffectNames.RamBurst, new Vector3(7, 0, -9));
        Every(Round - 1.1f, EffectNames.ShipDestroy, doomed.Transform.Position + Vector3.UnitY, doomed.Transform.Rotation);
        Repeat(() => Effects.PlayOn(EffectNames.Bubbles, Fly(ProjectileForm.Torpedo, new(-12, -0.8f, -12), new(3, 0, 0), 0)), 1, Round);
    }
}
