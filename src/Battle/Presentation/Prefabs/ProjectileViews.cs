/*
 * Declares one view for each projectile in the catalogue, named by its Id. Fill reads the
 * projectile's cues and adds a part only where its kind or a cue calls for it. What is to be seen
 * of the projectile itself goes below a child object, while the views for trails, markers and
 * sounds go on the root. AddTrails treats rockets apart from all other kinds.
 */
using Quill.EcsView;
using Zeph.EcsView;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Markers;
using Zeph.Models;
using Zeph.Presentation.Shots;

namespace Zeph.Presentation.Prefabs;

/// <summary>The view of every family of projectiles. Each has only the parts that its cues ask for, since there are hundreds.</summary>
static class ProjectileViews
{
    const string Folder = ProjectilePoolEntityViewConfig.Folder;

    /// <summary>The body of a projectile, at the size at which it flies.</summary>
    public static void AddBody(SceneObject host, ProjectileRecord projectile) =>
        ModelObjects.Projectile(projectile.Model, host).Transform.LocalScale = new Vector3(ViewCues.Shipped.Of(projectile).Scale);

    [TemplateFamily(Folder)]
    static IEnumerable<Template> All() =>
        ItemCatalogue.Shipped.Projectiles.Select(projectile => ViewItems.View(Folder, projectile.Id, root => Fill(root, projectile)));

    static void Fill(SceneObject root, ProjectileRecord projectile)
    {
        var cues = ViewCues.Shipped.Of(projectile);
        // The body and the tracer both hang below this object, which is the ViewRoot of
        // ProjectileVisibleView, so they are shown and hidden together.
        var shown = new SceneObject("Shown", root);
        root.Add(new ProjectileTransformView { _StaysUpright = projectile.Type == ProjectileKind.NavalMine });
        root.Add(new ProjectileVisibleView { ViewRoot = shown });
        // Only the tracer of a bullet is visible, and only the trail of a flame.
        if (projectile.Type is not (ProjectileKind.Bullet or ProjectileKind.Flamethrower))
            AddBody(shown, projectile);
        // The tracer depends on its cue alone, not on the kind, so a projectile with a body can
        // have one too. Its length is also passed on as the size for scaling.
        if (cues.Tracer is { } look)
        {
            var tracer = new SceneObject("Tracer", shown).Add(new TracerRenderer { Look = look });
            root.Add(new MachinegunBulletView { _ScaleRoot = tracer.Transform, _Size = look.Length });
        }

        AddTrails(root, projectile.Type, cues);
        root.AddMarkers(projectile);
        if (cues.ShotDownVfx is { } burst)
            root.Add(new VFXRocketDeathView { VFXName = burst, _Scale = cues.Scale });
        // The view is added if either sound is set. With only a PassSfx, it gets a null FlightSfx.
        if ((cues.FlightSfx ?? cues.PassSfx) is not null)
            root.Add(new ProjectileSoundView { FlightSfx = cues.FlightSfx, PassSfx = cues.PassSfx });
    }

    static void AddTrails(SceneObject root, ProjectileKind kind, ProjectileCues cues)
    {
        // One component takes a rocket's trails, underwater trails and surface effects together,
        // even if the lists are empty. The early return keeps the parts below from playing the
        // same trails and surface effects a second time.
        if (kind == ProjectileKind.Rocket)
        {
            root.Add(new RocketTrailAttacherView
            {
                _VfxNames = cues.Trails,
                _UnderwaterVfxNames = cues.UnderwaterTrails,
                _WaterSurfaceVfxNames = cues.SurfaceVfx,
                _Scale = cues.Scale,
            });
            return;
        }

        // These three checks are independent, so a projectile may get all three parts or none. An
        // empty list adds no component, which matters with so many projectiles.
        if (cues.Trails.Count > 0)
            root.Add(new VfxTrailAttacherView { _VfxNames = cues.Trails, _Scale = cues.Scale });
        if (cues.SurfaceVfx.Count > 0)
            root.Add(new ProjectileWaterCollisionView { _WaterSurfaceVfxNames = cues.SurfaceVfx, _Scale = cues.Scale });
        if (cues.WakeVfx is { } wake)
            root.Add(new UnguidedTorpedoTrailView { _VFXName = wake });
    }
}
