/*
 * Gives the camera the first tagged entity that the current world yields, or null without a live
 * world or view service.
 */
using Vantor.Entities;

namespace Zeph.Contexts;

/// <summary>Looks for the camera's target in the current context's world.</summary>
public sealed class CameraTargetFinder : ICameraTargetFinder
{
    static readonly Query _Targets = Query.All<CameraTargetTag>();

    public Transform? Find()
    {
        if (World.Current is not { IsDisposed: false } world || ContainerHolder.Container.Resolve<ECSViewService>() is not { } views)
            return null;
        // Leaves in the first pass: a target without a view gives null, and no second target is
        // tried.
        foreach (var target in world.Each(_Targets))
            return views.GetEntityView(target)?.Transform;
        return null;
    }
}
