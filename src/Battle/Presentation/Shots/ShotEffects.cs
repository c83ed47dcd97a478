/*
 * Builds the scene objects for a shell's vapour, a torpedo's wake, a rocket's throw and the body
 * of each rocket in the catalogue. Every builder is tied to a path under the visual effect folder,
 * takes an inactive root from DrivenEffects.Root and adds to it what the effect shows and the
 * component that plays it. ThrownRockets yields one template per rocket record, and a body is
 * built only when that template's delegate runs.
 */
using Quill.Rendering.Effects;
using Vantor.Animation;
using Vantor.Drawing.Effects;
using Vantor.Drawing.Outdoors;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Presentation.Prefabs;
using Zeph.Presentation.VFX;

namespace Zeph.Presentation.Shots;

/// <summary>The templates of the effects of projectiles that are more than a recipe of particles.</summary>
public static class ShotEffects
{
    public const string ShellVapour = "ShellVapour", TorpedoWake = "TorpedoWake", Throw = "RocketThrow";

    /// <summary>
    /// A constant, because the attributes below accept nothing else.
    /// </summary>
    const string Folder = VisualEffectService.Folder + "/";

    /// <summary>The body of a rocket while it is thrown out of its cell.</summary>
    public static string ThrownRocket(string projectileId) => "Thrown_" + projectileId;

    [Template(Folder + ShellVapour)]
    static SceneObject BuildShellVapour()
    {
        // The vapour condenses a little way behind the shell, which leaves the tracer free.
        var vapour = new Color(0.8f, 0.8f, 0.8f, 0.4f);
        // The same grey without opacity, so the ribbon fades at both ends without shifting in hue.
        var clear = vapour.WithAlpha(0);
        var root = DrivenEffects.Root(ShellVapour);
        // Opacity climbs from 0 to 0.4 over the first 12% of the ribbon, has dropped to 0.16 (0.4
        // less 60%) by its middle and reaches 0 at the end.
        root.Add(new TrailRenderer
        {
            Look = RibbonLook.Smoke,
            Time = 1.1f,
            Spacing = 3,
            Width = 0.3f,
            WidthCurve = Curve.Linear(0, 0.45f, 1, 1.6f),
            Colors = new Gradient(new(0, clear), new(0.12f, vapour), new(0.5f, Color.Lerp(vapour, clear, 0.6f)), new(1, clear)),
        });
        root.Add(new TrailEffect { Controller = root.Add<AttachmentController>() });
        return root;
    }

    [Template(Folder + TorpedoWake)]
    static SceneObject BuildTorpedoWake()
    {
        var root = DrivenEffects.Root(TorpedoWake);
        // The constant names the recipe as well as the template, so renaming one means renaming
        // the other.
        DrivenEffects.AddLayers(root, TorpedoWake);
        root.Add(new Wake { Length = 5, Beam = 0.5f, FullSpeed = 9 });
        // This controller holds the wake at the sampled height of the sea and turns it by heading
        // alone, so the torpedo's depth and pitch do not reach it.
        root.Add(new UnguidedTorpedoTrailEffect { Controller = root.Add<SurfaceAttachmentController>() });
        return root;
    }

    [Template(Folder + Throw)]
    static SceneObject BuildThrow()
    {
        var root = DrivenEffects.Root(Throw);
        // The animation moves this child and leaves the root where it was placed; the start effect
        // gets the same pivot to attach to.
        var pivot = new SceneObject("Pivot", root).Transform;
        var slowingDown = new Curve(new CurveKey(0, 0, 2, 2), new CurveKey(1, 1, 0.4f, 0.4f));
        var state = new AnimatorState(Throw, slowingDown.EndTime, time => pivot.LocalPosition = Vectors.Forward * slowingDown.Evaluate(time));
        root.Add(new Animator { States = [state] });
        root.Add(new MortarRocketStartAnimationEffect { AttachPivot = pivot });
        return root;
    }

    [TemplateFamily(Folder)]
    static IEnumerable<Template> ThrownRockets() =>
        from rocket in ItemCatalogue.Shipped.Projectiles
        where rocket.Type == ProjectileKind.Rocket
        select new Template(Folder + ThrownRocket(rocket.Id), () => BuildThrown(rocket));

    static SceneObject BuildThrown(ProjectileRecord rocket)
    {
        var root = DrivenEffects.Root(ThrownRocket(rocket.Id));
        ProjectileViews.AddBody(root, rocket);
        root.Add(new AttacherEffect { Controller = root.Add<AttachmentController>() });
        return root;
    }
}
