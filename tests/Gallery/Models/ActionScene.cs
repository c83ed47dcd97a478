using Quill.Rendering.Effects;
using Quill.Toolbox;
using VantorDI;
using Zeph.Models;
using Zeph.Models.Shapes;
using Zeph.Rendering.Effects;

namespace Zeph.Gallery.Models;

/// <summary>A scene at sea with effects and flying things, which repeats every six seconds.</summary>
abstract class ActionScene : SeaScene
{
    protected const float Round = 6;

    readonly List<(Transform Body, Vector3 Velocity, float Fall)> _Flying = [];

    protected VisualEffectService Effects => field ??= LoadEffects();

    protected override void OnFrame()
    {
        _Flying.RemoveAll(thing => !thing.Body.IsAlive());
        for (int i = 0; i < _Flying.Count; i++)
        {
            var (body, velocity, fall) = _Flying[i];
            _Flying[i] = (body, velocity - Vector3.UnitY * fall * App.Clock.DeltaTime, fall);
            body.SetPose(body.Position + velocity * App.Clock.DeltaTime, Rotations.Look(velocity));
        }
    }

    protected void Every(float first, string name, Vector3 place, Quaternion? rotation = null) =>
        Repeat(() => Effects.PlayAt(name, place, rotation), first, Round);

    protected void Shoot(Transform muzzle)
    {
        Effects.PlayOn(EffectNames.GunShot, muzzle);
        Effects.PlayOn(EffectNames.Tracer, Fly(ProjectileForm.Shell, muzzle.Position, muzzle.Forward * 80, 9.81f));
    }

    protected void FireMissile(Vector3 from, Vector3 velocity) =>
        Effects.PlayOn(EffectNames.MissileTrail, Fly(ProjectileForm.Missile, from, velocity, 4.5f));

    protected Transform Fly(ProjectileForm form, Vector3 from, Vector3 velocity, float fall)
    {
        var body = ModelObjects.Projectile(form, Object);
        body.Transform.SetPose(from, Rotations.Look(velocity));
        body.Repeat(body.Object.Destroy, Round, Round);
        _Flying.Add((body.Transform, velocity, fall));
        return body.Transform;
    }

    static VisualEffectService LoadEffects()
    {
        var (container, effects) = (new Container(), new VisualEffectService());
        container.RegisterInstance(new SceneObjectHierarchyService());
        container.Inject(effects);
        effects.Load();
        return effects;
    }
}
