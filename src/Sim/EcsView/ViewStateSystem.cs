/*
 * Compares View, which asks for a view, with ViewCleanup, which records that one was created, and
 * reports each difference to ECSViewService. Poses go to TransformViewService as two parallel
 * spans. Both lists are scratch space that is refilled in every run, and _Entities serves first
 * the poses and then the general update.
 */
using System.Runtime.InteropServices;

namespace Quill.EcsView;

/// <summary>Releases, creates, moves and updates the views, in this order: a pooled object can pass to another entity in one run.</summary>
public sealed class ViewStateSystem : EntitySystem
{
    /// <summary>
    /// The record without its View means that the view is no longer wanted; the reverse, in the
    /// next query, means that it has yet to be created.
    /// </summary>
    static readonly Query _Released = Query.All<ViewCleanup>().None<View>();
    static readonly Query _Created = Query.All<View>().None<ManualView, ViewCleanup>();
    static readonly Query _Shown = Query.All<View>().None<ManualView>();

    [Dependency] readonly ECSViewService _ECSViewService = null!;
    [Dependency] readonly TransformViewService _TransformViewService = null!;

    readonly List<Entity> _Entities = [];
    readonly List<TransformViewData> _Poses = [];

    protected override void OnUpdate()
    {
        Release();
        Create();
        Move();
        _Entities.Clear();
        foreach (var entity in World.Each(_Shown))
            _Entities.Add(entity);
        // The span looks straight into the list's storage, so the list must not grow or shrink
        // while the service reads it.
        _ECSViewService.OnViewsUpdate(new EntityViewsUpdateSignal(CollectionsMarshal.AsSpan(_Entities)));
    }

    protected override void OnDestroy()
    {
        // Views still on show have a record too, so this also hands back those whose entity never
        // lost its View.
        foreach (var entity in World.Each<ViewCleanup>())
            _ECSViewService.OnViewDestroyed(new EntityViewDestroyedSignal(entity, World.Get<ViewCleanup>(entity).View));
    }

    void Release()
    {
        foreach (var entity in World.Each(_Released))
        {
            // Read before the removal below, which takes the only remaining copy of the value with
            // it.
            var view = World.Get<ViewCleanup>(entity).View;
            World.Remove<ViewCleanup>(entity);
            _ECSViewService.OnViewDestroyed(new EntityViewDestroyedSignal(entity, view));
        }
    }

    void Create()
    {
        foreach (var entity in World.Each(_Created))
        {
            // An entity that was created after the poses were copied would otherwise flash up at the world's origin.
            if (World.TryGet(entity, out TransformViewData pose) && pose.Rotation == default)
                World.Get<TransformViewData>(entity) = new(World.ComputeMatrix(entity));

            var view = World.Get<View>(entity);
            // Takes the entity out of _Created, so the view is created once, and keeps the value
            // that Release will need.
            World.Add(entity, new ViewCleanup { View = view });
            _ECSViewService.OnViewCreated(new EntityViewCreatedSignal(entity, view));
        }
    }

    void Move()
    {
        _Entities.Clear();
        _Poses.Clear();
        // Unlike _Shown, this does not leave out ManualView, so such views are moved as well.
        foreach (var entity in World.Each<View, TransformViewData>())
        {
            _Entities.Add(entity);
            _Poses.Add(World.Get<TransformViewData>(entity));
        }

        _TransformViewService.OnUpdateTransform(new(CollectionsMarshal.AsSpan(_Entities), CollectionsMarshal.AsSpan(_Poses)));
    }
}
