using Vantor.Entities;
using VantorDI;
using Zeph.Core;
using Zeph.Detection;

namespace Zeph.Presentation.Visibility;

/// <summary>Shows a model only while the local player sees its entity, and tells the effect views so.</summary>
public class VisibilityView : ViewPart
{
    public required SceneObject ViewRoot;

    [Dependency] protected readonly IVisionService VisionService = null!;

    public sealed override void UpdateView(World world, Entity entity) => ViewRoot.Active = CheckVisible(world, entity);

    public override void CleanUpView(World world, Entity entity)
    {
        VisionService.SetEntityVision(entity, false);
        base.CleanUpView(world, entity);
    }

    protected virtual bool CheckVisible(World world, Entity entity)
    {
        bool visible = world.CheckLocalVisible(entity);
        VisionService.SetEntityVision(entity, visible);
        return visible;
    }
}
