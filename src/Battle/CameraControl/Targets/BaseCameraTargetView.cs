/*
 * Turns the camera tags of one entity into camera requests on the signal bus, and holds the pose,
 * framing and mode that go with them. InitializeView has to run first, because it injects the bus
 * and sets the World and Entity that the other methods use. UpdateView then reads the tags,
 * applies a reset and calls Follow, which stores the pose, compares the tags with Controlled and
 * may fire SetCameraTargetSignal. Subclasses change the outcome by overriding ReadTags, Follow or
 * RequestOwnCamera.
 */
using Quill.EcsView;
using Quill.Signals;
using Zeph.Core;
using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>
/// A part of an entity's view that asks for the camera when its entity becomes the target, and remembers how it was viewed.
/// </summary>
public abstract class BaseCameraTargetView : Component, IEntityView, ICameraTargetView
{
    /// <summary>
    /// Serves as both minimum and maximum, so the range has no width until a subclass writes real
    /// limits.
    /// </summary>
    const float RocketRangeUntilKnown = 10;

    [Dependency] protected readonly SignalBus SignalBus = null!;
    [Dependency] readonly IDefaultCameraModeProvider? _DefaultCameraModeProvider;

    (Vector3 Forward, float Elevation) _CameraData;

    /// <summary>In metres.</summary>
    public required CameraFraming Framing { get; init; }

    public Entity Entity { get; private set; }
    public uint GameId { get; private set; }
    public bool FirstTeam { get; protected set; }
    public Vector3 Position { get; private set; }
    public Vector3 Forward { get; private set; }
    public Vector3 MainCameraOffset => Framing.Offset;
    public float Height => Framing.Height;
    public float Distance => Framing.Distance;
    public float HorizontalShift => Framing.HorizontalShift;
    public float MaxElevationAngle => Framing.MaxElevation;
    public float MinElevationAngle => Framing.MinElevation;
    public float FOV => Framing.Fov;
    public float FovMult { get; protected set; }
    public float HeavyRocketMaxRange { get; protected set; }
    public float HeavyRocketMinRange { get; protected set; }
    public float DistanceZoom { get; set; }

    /// <summary>True while the camera follows the entity or is on its way to it.</summary>
    public bool Controlled { get; protected set; }

    protected World World { get; private set; } = null!;
    protected CameraMode CurrentCameraMode { get; set; }
    protected CameraMode DefaultCameraMode => _DefaultCameraModeProvider?.DefaultCameraMode ?? CameraMode.Default;

    public virtual Vector3 GetTargetPosition(Vector3 cameraForward) => Transform.Position;

    public void SetCameraData(Vector3 cameraForward, float cameraElevation) => _CameraData = (cameraForward, cameraElevation);

    public (Vector3 Forward, float Elevation) GetCameraData() => _CameraData;

    public virtual void SetCurrentCameraMode(CameraMode mode) => CurrentCameraMode = mode;

    public virtual void InitializeView(World world, Entity entity)
    {
        // Comes before all else, since SignalBus is null until then; an override that subscribes
        // must call this base method first.
        ContainerHolder.Container.Inject(this);
        World = world;
        Entity = entity;
        GameId = world.TryGet(entity, out GameEntityId id) ? id.Id : 0;
        Controlled = false;
        CurrentCameraMode = CameraMode.None;
        _CameraData = default;
        FovMult = 1;
        HeavyRocketMinRange = HeavyRocketMaxRange = RocketRangeUntilKnown;
        DistanceZoom = 1;
        StorePose();
    }

    public virtual void UpdateView(World world, Entity entity)
    {
        var tags = ReadTags();
        if (tags.HasCameraTargetResetTag)
        {
            // With Controlled false, the Follow call below treats a still wanted entity as newly
            // chosen and asks for the camera in this same update; with the mode None, the base
            // RequestOwnCamera picks the default mode. Removing the tag keeps the reset from
            // repeating.
            Controlled = false;
            CurrentCameraMode = CameraMode.None;
            world.Remove<CameraTargetResetTag>(entity);
        }

        Follow(tags);
    }

    public virtual void CleanUpView(World world, Entity entity)
    {
        SignalBus.FireSignal(new CameraTargetCleanSignal(this));
        SignalBus.UnSubscribeFromAll(this);
    }

    /// <summary>
    /// The bus is still null when the object is destroyed before InitializeView has run.
    /// </summary>
    protected override void OnDestroyed() => SignalBus?.UnSubscribeFromAll(this);

    protected static bool IsWanted(CameraTargetData tags) => tags.HasCameraTargetTag || tags.HasDesiredCameraTargetTag;

    protected virtual CameraTargetData ReadTags() => new()
    {
        HasCameraTargetTag = World.Has<CameraTargetTag>(Entity),
        HasDesiredCameraTargetTag = World.Has<DesiredCameraTargetTag>(Entity),
        HasCameraTargetResetTag = World.Has<CameraTargetResetTag>(Entity),
    };

    protected virtual void Follow(CameraTargetData tags)
    {
        // Before the request, so that the arm is seeded with the heading of this frame.
        StorePose();
        // Asks once when the entity becomes wanted, and again in every update while both tags are
        // present. With only the desired tag, the first update asks and the second does not, since
        // Controlled is true by then; when the target tag joins it, requests resume until one of
        // the two goes.
        if (IsWanted(tags) && (!Controlled || tags is { HasCameraTargetTag: true, HasDesiredCameraTargetTag: true }))
            RequestOwnCamera();
        Controlled = IsWanted(tags);
    }

    protected virtual void RequestOwnCamera() =>
        RequestCamera(CurrentCameraMode is CameraMode.None ? DefaultCameraMode : CurrentCameraMode);

    protected void RequestCamera(CameraMode mode) => SignalBus.FireSignal(new SetCameraTargetSignal(this, mode));

    void StorePose()
    {
        Position = Transform.Position;
        Forward = Transform.Forward;
    }
}
