/*
 * Assembles the effects that combine particle layers from a recipe with a component that steers
 * them. Each builder takes a root from Root, fills it through AddLayers, which loads a recipe and
 * returns its layers for lookup by name, and then hands the layers, groups or objects its
 * component needs to that component. Root and AddLayers also serve the projectile templates in
 * ShotEffects. The builders leave the root inactive.
 */
using Quill.Rendering.Effects;
using Vantor.Drawing;
using Vantor.Drawing.Effects;
using Zeph.Presentation.SmokeScreens;
using Zeph.Rendering.Effects;

namespace Zeph.Presentation.VFX;

/// <summary>The templates of the effects whose layers an effect class drives.</summary>
public static class DrivenEffects
{
    /// <summary>
    /// Apart from MuzzleFire, whose layers come from two other recipes, these are names of recipes
    /// as well as of templates.
    /// </summary>
    public const string ShipTrail = "ShipTrail", EngineSmoke = "EngineSmoke", MuzzleFire = "MuzzleFire";
    public const string UnderwaterExplosion = "UnderwaterExplosion", Flares = "Flares";

    const string Folder = VisualEffectService.Folder + "/";

    [Template(Folder + ShipTrail)]
    static SceneObject BuildShipTrail()
    {
        var root = Root(ShipTrail);
        // Has to come before any call of Group, which looks its members up here.
        var layers = AddLayers(root, ShipTrail);
        var onWater = Group("OnWater", "Starboard", "Port", "PlungeStarboard", "PlungePort");
        var wave = Group("Wave", "FoamStarboard", "FoamPort");
        // Group puts each new object directly under the root. Moving the wave beneath the water
        // group makes the foam follow whatever is done to that group, while the foam can still be
        // moved on its own.
        wave.Object.SetParent(onWater.Object);
        root.Add(new ShipTrailEffect
        {
            Controller = root.Add<ShipTrailAttachmentController>(),
            _Layers = layers,
            _ShipTrailNose = Group("Nose"),
            _ShipTrailStem = Group("Stem", "Screws", "Flying"),
            _ShipWave = wave,
            _AttachedToOceanObjects = onWater,
            _ShipTrailNoseSplashR = layers["Starboard"],
            _ShipTrailNoseSplashl = layers["Port"],
            _ShipPropellersParticle = layers["Screws"],
            _NotFlyShipTrailParticle = [layers["FoamStarboard"], layers["FoamPort"]],
            _FlyShipTrailParticle = [layers["Flying"]],
            _PlungeParticle = [layers["PlungeStarboard"], layers["PlungePort"]],
        });
        return root;

        // Makes a child of the root and moves the named layers into it, so that they can be moved
        // as one. Without members it is a bare transform, as for the nose.
        Transform Group(string name, params string[] members)
        {
            var group = new SceneObject(name, root);
            foreach (string member in members)
                layers[member].Object.SetParent(group);
            return group.Transform;
        }
    }

    [Template(Folder + EngineSmoke)]
    static SceneObject BuildEngineSmoke()
    {
        var root = Root(EngineSmoke);
        AddLayers(root, EngineSmoke);
        root.Add(new VehicleEngineSmokeEffect
        {
            Controller = root.Add<AttachmentController>(),
            MinStartColor = new Color(1.8f, 1.8f, 1.8f, 0.4f),
            SootColor = new Color(0.5f, 0.5f, 0.5f, 1.9f),
            _MaxSpeed = 4,
            _LifeTimeMult = new Vector2(0.8f, 1),
            _StartSpeedMult = new Vector2(0.7f, 1.3f),
            _StartSizeMult = new Vector2(0.7f, 1),
        });
        return root;
    }

    [Template(Folder + MuzzleFire)]
    static SceneObject BuildMuzzleFire()
    {
        var root = Root(MuzzleFire);
        // Two versions of the shot, both inactive at first. They are passed to FireEffect in the
        // order near, far, with a single distance for the one step between them.
        SceneObject near = new("Near", root) { Active = false }, far = new("Far", root) { Active = false };
        AddLayers(far, "GunShotFar");
        root.Add<InheriteVelocity>();
        // Only the near version has its flame handed over as the core system; the far one is known
        // to the effect just as an object.
        var flame = AddLayers(near, EffectNames.GunShot)["Flame"];
        root.Add(new FireEffect { EffectLods = [near, far], LodDistance = [110], _CoreParticleSystem = flame });
        return root;
    }

    [Template(Folder + UnderwaterExplosion)]
    static SceneObject BuildUnderwaterExplosion()
    {
        var root = Root(UnderwaterExplosion);
        var layers = AddLayers(root, UnderwaterExplosion);
        // Only these three layers are handed over for control; the recipe's other layers, if it
        // has more, are not.
        ParticleSystem[] surface = [layers["Dome"], layers["Jets"], layers["Mist"]];
        // The two records are the ends of a range. At a depth of 0.5 the burst keeps its size and
        // waits 0.02; at 8 it is 1.8 times as wide, 0.6 times as high and waits 0.6.
        root.Add(new UnderwaterExplosionEffect
        {
            Controller = root.Add<AttachmentController>(),
            _ExplosionEffectRoot = root.Transform,
            ControlParticles = surface,
            _MinDepthScale = new(Vector3.One, StartDelay: 0.02f, Depth: 0.5f),
            _MaxDepthScale = new(new Vector3(1.8f, 0.6f, 1.8f), StartDelay: 0.6f, Depth: 8),
        });
        return root;
    }

    [Template(Folder + Flares)]
    static SceneObject BuildFlares()
    {
        var root = Root(Flares);
        var layers = AddLayers(root, Flares);
        root.Add(new FlareEffect { Controller = root.Add<AttachmentController>(), _Decoys = layers["Decoys"], _Smoke = layers["Smoke"] });
        return root;
    }

    /// <summary>
    /// SmokeView asks for the effect by this same constant.
    /// </summary>
    [Template(Folder + SmokeParticleEffect.Name)]
    static SceneObject BuildSmokeScreen()
    {
        var root = Root(SmokeParticleEffect.Name);
        AddLayers(root, SmokeParticleEffect.Name);
        var greyed = new PostEffects { Saturation = 0.65f, Contrast = 0.85f };
        // The weight starts at 0 so that the view is not greyed before the effect's first frame.
        // From then on the effect sets it by the camera's distance: at full strength it is 1
        // within 5 metres, 0.5 at 9.5 and 0 from 14.
        root.Add(new SmokeParticleEffect { _Volume = root.Add(new PostVolume { Effects = greyed, Weight = 0 }) });
        return root;
    }

    internal static SceneObject Root(string name)
    {
        // Each effect built on this root also gets the component added below, so builders need not
        // add it themselves.
        var root = new SceneObject(name) { Active = false };
        root.Add<StopPlayOnWorldDispose>();
        return root;
    }

    /// <summary>
    /// Adds the recipe's layers to the host, which need not be a root: the muzzle fire fills two
    /// children this way. A missing recipe throws with its name here, instead of leaving an effect
    /// that shows nothing.
    /// </summary>
    internal static EffectLayers AddLayers(SceneObject host, string recipe) =>
        host.Add(new EffectLayers(Resources.Load<EffectRecipe>($"{EffectRecipe.Folder}/{recipe}")
            ?? throw new PlainException($"There is no effect '{recipe}' in content/{EffectRecipe.Folder}."))).Build();
}
