using Quill.EcsView;

namespace Zeph.CameraControl;

/// <summary>A hull that cameras climb over.</summary>
public struct CameraObstacleData : IComponent
{
    /// <summary>The hull's beam, its height above its origin, and its length.</summary>
    public Vector3 Size;

    /// <summary>The height of the highest roof at a place on the hull; minus infinity where there is none, as beside the hull.</summary>
    public Func<Vector2, float>? RoofAt;
}

/// <summary>Makes the shape of a hull's model known to the cameras that follow other units.</summary>
public sealed class CameraObstacleView : Component, IEntityView
{
    public required CameraObstacleData Obstacle { get; init; }

    public void InitializeView(World world, Entity entity) => world.Add(entity, Obstacle);

    public void UpdateView(World world, Entity entity) { }

    public void CleanUpView(World world, Entity entity) { }
}
