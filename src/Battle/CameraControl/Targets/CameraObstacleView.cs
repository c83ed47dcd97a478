using Quill.EcsView;
using Vantor.Entities;

namespace Zeph.CameraControl;

/// <summary>A hull that cameras climb over: its beam, its height above its origin and its length.</summary>
public struct CameraObstacleData : IComponent
{
    public Vector3 Size;
}

/// <summary>Makes the size of a hull's model known to the cameras that follow other units.</summary>
public sealed class CameraObstacleView : Component, IEntityView
{
    /// <inheritdoc cref="CameraObstacleData"/>
    public required Vector3 Size { get; init; }

    public void InitializeView(World world, Entity entity) => world.Add(entity, new CameraObstacleData { Size = Size });

    public void UpdateView(World world, Entity entity) { }

    public void CleanUpView(World world, Entity entity) { }
}
