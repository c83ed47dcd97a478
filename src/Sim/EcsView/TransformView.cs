using Quill.EcsView;

namespace Zeph.EcsView;

/// <summary>Keeps a view where its entity is.</summary>
public class TransformView : Component, IEntityView
{
    public virtual void InitializeView(World world, Entity entity)
    {
        if (!world.TryGet(entity, out TransformViewData pose))
        {
            Log.Error($"{entity} has no {nameof(TransformViewData)} for {this}.");
            return;
        }

        Transform.SetPose(pose.Position, pose.Rotation);
        if (!world.TryGet(entity, out ScaleViewData view))
            return;

        // A pooled object may still be mirrored for the entity before.
        var scale = view.Scale > 0 ? new Vector3(view.Scale) : Vector3.Abs(Transform.LocalScale);
        Transform.LocalScale = scale * new Vector3(view.InvertAxis.X ? -1 : 1, view.InvertAxis.Y ? -1 : 1, view.InvertAxis.Z ? -1 : 1);
        world.Disable<ScaleViewData>(entity);
    }

    public virtual void UpdateWithData(TransformViewData data) => Transform.SetPose(data.Position, data.Rotation);

    public virtual void UpdateView(World world, Entity entity) { }

    public virtual void CleanUpView(World world, Entity entity) { }
}
