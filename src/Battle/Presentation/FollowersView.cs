/*
 * Yaws the follower items found below the view root towards the entity's target, at a limited
 * speed. The list is filled on initialization and rebuilt when the signal arrives that this
 * entity's model is there, so followers that come with a later model are picked up. Each update
 * reads the list; without a visible entity and a target the items keep their last yaw.
 */
using Zeph.Core;
using Zeph.Weapons;

namespace Zeph.Presentation;

/// <summary>A part of a model that turns towards its entity's target, such as a fire director.</summary>
public sealed class FollowerItem : Component
{
    /// <summary>Degrees a second.</summary>
    public required float RotationSpeed { get; init; }
}

/// <summary>Turns the follower items of a model towards the target.</summary>
public sealed class FollowersView : ViewPart
{
    const float DeadAstern = 1e-5f;

    public required SceneObject _ViewRoot;

    [Dependency] readonly IVisionService _VisionService = null!;

    readonly List<FollowerItem> _Followers = [];

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        FindFollowers();
        _SignalBus.Subscribe<HighResViewInitializedSignal>(OnModelCame, this);
    }

    public override void UpdateView(World world, Entity entity)
    {
        // A target position of about zero counts as no target.
        if (_Followers.Count == 0 || !_VisionService.IsEntityVisible(entity) || !world.TryGet(entity, out TargetData target)
            || Vectors.Approximately(target.TargetPosition, Vector3.Zero))
            return;

        foreach (var follower in _Followers)
        {
            var direction = (target.TargetPosition - follower.Transform.Position).Normalized();
            float angle = MathF.Acos(Maths.Clamp(Vector3.Dot(direction, Transform.Forward), -1, 1)) * Maths.ToDegrees;
            float side = Vector3.Dot(direction, Transform.Right);
            // Acos gives only 0 to 180 degrees, so the side supplies the sign: a target square to
            // starboard gives 90, to port -90. With almost no side component the goal is 0, ahead
            // and astern alike.
            float goal = MathF.Abs(side) < DeadAstern ? 0 : angle * Maths.Sign(side);
            float yaw = Maths.MoveTowardsAngle(follower.Transform.LocalEuler.Y, goal, follower.RotationSpeed * App.Clock.DeltaTime);
            follower.Transform.LocalEuler = new Vector3(0, yaw, 0);
        }
    }

    void FindFollowers()
    {
        _Followers.Clear();
        _ViewRoot.FindAll(_Followers, Scope.Descendants, inactiveToo: true);
    }

    void OnModelCame(HighResViewInitializedSignal signal)
    {
        if (signal.Entity == Owner)
            FindFollowers();
    }
}
