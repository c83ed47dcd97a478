using Quill.EcsView;

namespace Zeph.EcsView;

/// <summary>Glides after a projectile, and on to the place of its end when the entity is already gone.</summary>
public sealed class ProjectileTransformView : Component, IEntityView
{
    /// <summary>Share of the way to the projectile that is closed in a second.</summary>
    public float _PositionDamping = 40;
    public float _DisposeDistance = 0.25f;

    /// <summary>A mine has no nose to turn along its way.</summary>
    public bool _StaysUpright;

    Vector3 _TargetPosition;
    Quaternion _TargetRotation = Quaternion.Identity;
    Action? _DisposeAction;

    /// <summary>Raised just before the view returns to its pool.</summary>
    public event Action? OnDisposeStart;
    public event Action<World, Entity>? OnProjectileInitialized;

    public void SetTransformData(Vector3 position, Quaternion rotation)
    {
        _TargetPosition = position;
        _TargetRotation = _StaysUpright ? Quaternion.Identity : rotation;
    }

    /// <summary>The action is called once, when the view has arrived.</summary>
    public void SetDisposeMethod(Action dispose) => _DisposeAction = dispose;

    public void InitializeView(World world, Entity entity)
    {
        _DisposeAction = null;
        if (world.TryGet(entity, out ScaleViewData view))
        {
            if (view.Scale > 0)
                Transform.LocalScale = new Vector3(view.Scale);
            world.Disable<ScaleViewData>(entity);
        }

        var spawn = world.Get<ProjectileSpawnTransformData>(entity);
        SetTransformData(spawn.Position, spawn.Rotation);
        Transform.SetPose(_TargetPosition, _TargetRotation);
        OnProjectileInitialized?.Invoke(world, entity);
    }

    public void UpdateView(World world, Entity entity)
    {
        var pose = world.Get<TransformViewData>(entity);
        SetTransformData(pose.Position, pose.Rotation);
    }

    public void CleanUpView(World world, Entity entity)
    {
        if (world.TryGet(entity, out ProjectileDestroyTransformData end) && end.Position != Vector3.Zero && end.Position != _TargetPosition)
            SetTransformData(end.Position, Rotations.Look(end.Position - _TargetPosition));
        world.Remove<ProjectileDestroyTransformData>(entity);
    }

    protected override void OnFrame()
    {
        var position = Transform.Position;
        Transform.SetPose(Vector3.Lerp(position, _TargetPosition, Maths.Clamp01(_PositionDamping * App.Clock.DeltaTime)), _TargetRotation);
        if (_DisposeAction is not { } dispose || Vector3.Distance(position, _TargetPosition) >= _DisposeDistance)
            return;

        _DisposeAction = null;
        OnDisposeStart?.Invoke();
        dispose();
    }
}
