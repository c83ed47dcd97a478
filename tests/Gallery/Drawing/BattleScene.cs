using Vantor.Drawing;
using Vantor.Drawing.Effects;
using Zeph.Gallery.Models;
using Zeph.Items;
using Zeph.Models;
using Zeph.Models.Land;
using Zeph.Models.Shapes;
using Zeph.Rendering.Effects;

namespace Zeph.Gallery.Drawing;

[GalleryScene("battle-clear", "a staged battle at noon; its best moment comes after 18 seconds")]
[GalleryScene("battle-dusk", "the same at dusk")]
[GalleryScene("battle-storm", "the same in a storm")]
[GalleryScene("battle-night", "the same under the moon, where fires light the water")]
[GalleryScene("battle-clear-finest", "the first, always at the highest graphics level, so that checks cover its shaders too")]
sealed class BattleScene : ActionScene
{
    const float Moment = 3 * Round;

    readonly List<Transform> _Jets = [];
    Camera _Camera = null!;
    ShipModel _Player = null!;

    bool IsStorm => SceneName.EndsWith("storm");
    Vector3 PlayersPlace => _Player.Transform.Position.WithY(0);

    protected override void OnCreated()
    {
        if (SceneName.EndsWith("finest"))
            App.Graphics.Quality = Quality.Of(Quality.MaxLevel);
        _Camera = Open(Vector3.Zero, Vectors.Forward, 46, SceneName.Split('-')[1]);
        Object.AddIslands(new Island(new Vector2(-78, 158), 47, 21, 3), new Island(new Vector2(129, 214), 60, 27, 8));
        _Player = Arriving("kessivar", Vector3.Zero, heading: -3, speed: 4);
        var enemy = Arriving("drakmoor", IsStorm ? new Vector3(38, 0, 46) : new Vector3(15, 0, 54), heading: -112, speed: 0.6f);
        var distant = Arriving("vorgrimm", new Vector3(-44, 0, 88), heading: 69, speed: 2);

        Scorch(enemy, 0.35f);
        Effects.PlayOn(EffectNames.Fire, enemy.Object.AddAt("Fire", new Vector3(0, 2.2f, -4)).Transform, 2.2f);
        var hit = enemy.Object.AddAt("Hit", new Vector3(-1.4f, 2, 4.5f)).Transform;
        Before(0.55f, () => Effects.PlayAt(EffectNames.Explosion, hit.Position, scale: 1.5f));
        Before(2.1f, () => FireMissile(_Player.Transform.TransformPoint(new Vector3(0, 1.5f, 12)), new Vector3(2, 9.5f, 17)));
        KeepFiring(_Player, yaw: IsStorm ? -45 : 42);
        KeepFiring(distant, yaw: 70);
        foreach (var (seconds, x, z) in (ReadOnlySpan<(float, float, float)>)[(1.0f, 5, 17), (1.4f, -7, 38), (0.7f, -17, 12)])
            Before(seconds, () => Effects.PlayAt(EffectNames.WaterColumn, PlayersPlace + new Vector3(x, 0, z + 4 * seconds)));

        for (int i = 0; i < 2 && !IsStorm; i++)
            _Jets.Add(Jet());
    }

    protected override void OnLateFrame()
    {
        var ahead = Rotations.Euler(0, IsStorm ? 22 : -24, 0).Forward();
        var ship = PlayersPlace;
        _Camera.Transform.Position = ship - ahead * 23 + Vectors.Up * (IsStorm ? 4.7f : 6.5f);
        _Camera.Transform.LookAt(ship + ahead * 8.6f + new Vector3(2, 2.4f, 0));

        foreach (var (index, jet) in _Jets.Index())
        {
            float heading = -95 - ((float)App.Clock.GameTime - Moment) * 22 + index * 5;
            var outwards = Rotations.Euler(0, heading, 0).Right() * (50 + 3 * index);
            jet.SetPose(ship + new Vector3(-34, 13.5f + index, -28) + outwards, Rotations.Euler(0, heading, 48));
        }
    }

    /// <summary>A ship that reaches a place at the best moment.</summary>
    ShipModel Arriving(string name, Vector3 place, float heading, float speed)
    {
        var ship = Launch(ShipRoster.Require(name), place - Rotations.Euler(0, heading, 0).Forward() * speed * Moment, heading, speed);
        Effects.PlayOn(EffectNames.BowSpray, PointOn(ship, ship.Layout.Bow)).SetStrength(speed / 4);
        foreach (var funnel in ship.Layout.Funnels)
            Effects.PlayOn(EffectNames.FunnelSmoke, PointOn(ship, funnel));
        return ship;
    }

    /// <summary>Does something a number of seconds before the best moment of every round.</summary>
    void Before(float seconds, Action action) => Repeat(action, Round - seconds, Round);

    /// <summary>One flash comes at the best moment, with the tracers of a quick-firing gun before it.</summary>
    void KeepFiring(ShipModel ship, float yaw)
    {
        var gun = ship.Object.Find<WeaponModel>(Scope.Descendants)!;
        var muzzle = gun.Muzzles[0];
        gun.Aim(yaw, 5);
        Before(0.01f, () => Shoot(muzzle));
        foreach (float seconds in (ReadOnlySpan<float>)[0.14f, 0.3f])
            Before(seconds, () => Effects.PlayOn(EffectNames.Tracer, Shell()));

        Transform Shell() => Fly(ProjectileForm.Shell, muzzle.Position, muzzle.Forward * 70, 9.81f);
    }

    Transform Jet()
    {
        var jet = ModelObjects.Unit(new UnitShape(UnitForm.Fighter, 2.6f, 1.8f), Object).Object;
        var vapour = Gradient.Of(new Color(0.8f, 0.8f, 0.8f, 0.6f), new Color(0.8f, 0.8f, 0.8f, 0));
        foreach (float side in (ReadOnlySpan<float>)[-0.9f, 0.9f])
            jet.AddAt("Wing tip", new Vector3(side, 0, -0.6f))
                .Add(new TrailRenderer { Look = RibbonLook.Smoke, Width = 0.09f, Colors = vapour });
        return jet.Transform;
    }
}
