using System.Diagnostics.CodeAnalysis;
using Vantor.Drawing.Rigs;
using Zeph.Rendering.Cameras;
using Zeph.Settings;
using Zeph.Weapons;

namespace Zeph.CameraControl;

/// <summary>
/// Turns the player's drag and a target's wishes into the pose of a virtual camera. Its object turns and moves; below it hang the
/// elevation, a fixed tilt, the target's offset and the camera. Each mode overrides some steps, and processors adjust the values.
/// </summary>
[ExecutionOrder(95)]
public abstract class CameraArm : Component, ICameraArm
{
    /// <summary>The look point is at least this far away, and at <see cref="MaxRange"/> when the view misses the sea.</summary>
    public const float MinRange = 50, MaxRange = 200;

    /// <summary>The field of view at which a drag has its nominal effect.</summary>
    public const float NominalFov = 60;

    /// <summary>The second pass lets whatever depends on the camera's position use the result of the first.</summary>
    const int IterationCount = 2;

    [Dependency] readonly GraphicsService? _GraphicsService;
    [Dependency] readonly CameraSwitchService? _CameraSwitchService;
    [Dependency] readonly OnScreenDragInput? _ScreenDragInput;

    readonly List<BaseArmProcessor> _ArmProcessors = [];
    readonly Dictionary<Type, BaseArmProcessor> _ArmProcessorsMap = [];
    InputSmoother _DragX, _DragY;
    Vector2 _TouchDelta;
    Vector3? _InheritedPoint;
    bool _Initialized;

    public ArmParts Parts { get; private set; } = null!;
    public CameraConfig Config => Parts.Config;
    public RigCamera Camera => Parts.Camera;
    public ICameraTargetView? ArmTarget { get; private set; }
    public bool Active { get; private set; }

    /// <summary>False while the arm hands the view over to another one: the player's input then belongs to that one.</summary>
    public bool IsCurrent => _CameraSwitchService is null || ReferenceEquals(_CameraSwitchService.CurrentActiveArm, this);

    /// <summary>The player's zoom, as a multiple of the usual distance. The target remembers it for the next arm.</summary>
    public virtual float DistanceZoom { get => Target.DistanceZoom; set => Target.DistanceZoom = value; }

    /// <summary>The level direction in which the camera looks.</summary>
    public Vector3 CameraForward { get; protected set; }

    /// <summary>The elevation in degrees; negative looks down.</summary>
    public float CameraAngleY { get; protected set; }

    public abstract CameraMode Mode { get; }
    public virtual float MinElevationLimit => Target.MinElevationAngle;
    public virtual float MaxElevationLimit => Target.MaxElevationAngle;
    public virtual float BaseFov => Target.FOV;

    /// <summary>For the steps of an update, which only run while there is a target.</summary>
    public ICameraTargetView Target => ArmTarget!;

    /// <inheritdoc cref="Target"/>
    public World World => World.Current!;

    /// <summary>The length of the target's rail, which tells curves how big the unit is.</summary>
    public float TargetLength => Target is CameraTargetView unit ? unit.Length : 1;

    /// <summary>How far the camera is from its target before the player zooms.</summary>
    public float UsualLength => new Vector2(WorldUpShift, CameraForwardShift).Length();

    /// <summary>Whether the target remembers this arm's view for the next one.</summary>
    protected virtual bool RewriteTargetCameraData => true;

    protected virtual bool DivesWithTarget => true;

    /// <summary>Whether the camera moves closer to its target when land comes between them.</summary>
    protected virtual bool StaysBehindUnit => false;

    /// <summary>
    /// Whether a change between two such arms keeps the sight on its point. Not for an arm that rises once it has taken over: on the way back
    /// the sight would stay on the point to which that has carried it.
    /// </summary>
    protected virtual bool KeepsPoint => false;

    protected virtual Vector3 CameraOffset => Target.MainCameraOffset;
    protected virtual float WorldUpShift => Target.Height;
    protected virtual float CameraForwardShift => Target.Distance;
    protected virtual float TransformRightShift => Target.HorizontalShift;
    protected Vector3 TargetHeading => Target.Forward.WithY(0).Normalized();
    protected float HorizontalInput => _TouchDelta.X * Parts.Input.HorizontalSens * GetSensitivityMult();
    protected float VerticalInput => _TouchDelta.Y * Parts.Input.VerticalSens * GetSensitivityMult();

    /// <summary>Adds the arm to an object that already has its processors and children.</summary>
    public CameraArm Mount(SceneObject host, ArmParts parts)
    {
        Parts = parts;
        return host.Add(this);
    }

    public CameraArmKey ExtractKey() => new(Mode);

    public bool IsTarget(ICameraTargetView? target) => ReferenceEquals(ArmTarget, target);

    public void SetActive(bool active)
    {
        Camera.Enabled = true;
        Camera.PriorityCounts = active;
        Active = active;
    }

    public void SetPriority(int priority)
    {
        Camera.Priority = priority;
        Camera.PriorityCounts = true;
    }

    public virtual void SetTarget(ICameraTargetView? target)
    {
        ArmTarget = target;
        _DragX = _DragY = default;
        _InheritedPoint = null;
        Parts.Clearance.Reset();
        Refresh();
    }

    public void ApplyCameraData(Vector3 forward, float angleY)
    {
        CameraForward = forward;
        CameraAngleY = angleY;
        _Initialized = true;
        if (TryGetProcessor(out FocusProcessor? focus))
            focus.SkipFrame();
    }

    public (Vector3 Forward, float AngleY) GetCameraData() => (CameraForward, CameraAngleY);

    /// <summary>
    /// Keeps the sight on the point at which another arm has aimed for the same unit. That arm stands higher or lower, so its angle would
    /// lead to the water before that point, or past it.
    /// </summary>
    public void InheritPoint(CameraArm previous)
    {
        if (!KeepsPoint || !previous.KeepsPoint || !World.TryGet(Target.Entity, out TargetData aim) || !aim.HasPosition)
            return;

        // Under water all arms have the same height.
        if (previous.Parts.Clearance.IsUnderWater)
            return;

        // Not the camera, which may have been moved out of the way of land: at each change the sight would slip by as much.
        var eye = previous.Parts.AngledOffsetArm;
        _InheritedPoint = eye.Position + eye.Forward * Vector3.Distance(eye.Position, aim.TargetPosition);
    }

    public bool TryGetProcessor<T>([NotNullWhen(true)] out T? processor) where T : class
    {
        processor = _ArmProcessorsMap.GetValueOrDefault(typeof(T)) as T;
        return processor is not null;
    }

    public void UpdateArm()
    {
        if (World.Current is not { IsDisposed: false } || ArmTarget is null || !Target.Position.IsFinite())
            return;
        if (!_Initialized || !CameraForward.IsFinite())
        {
            CameraForward = TargetHeading;
            _Initialized = true;
        }

        BeforeArmUpdate();
        var drag = ProcessTouchDelta(IsCurrent ? _ScreenDragInput?.TargetTouchDelta ?? default : default);
        float damping = App.Input.CursorLocked ? Config.Desk.MouseDamping : Parts.Input.Damping;
        _TouchDelta = new Vector2(_DragX.Next(drag.X, damping), _DragY.Next(drag.Y, damping));
        for (int pass = 0; pass < IterationCount; pass++)
        {
            ProcessHorizontalRotation();
            ProcessVerticalRotation();
            SetCameraRotation();
            SetCameraPosition();
            _ArmProcessors.ForEach(static processor => processor.ResetFirstPassVariable());
        }

        if (_InheritedPoint is { } point)
            RaiseSightTo(point);
        _InheritedPoint = null;
        Parts.AngledOffsetArm.LocalPosition = CameraOffset;
        _ArmProcessors.ForEach(static processor => processor.AfterArmUpdate());
        Camera.Transform.LocalRotation = Quaternion.Identity;
        var eye = Parts.AngledOffsetArm.Position;
        if (StaysBehindUnit)
        {
            // For a dived boat this is the surface above her: the bed of a shallow sea hides nothing from up there.
            var keel = GetTargetPosition();
            var decks = keel.WithY(Math.Max(keel.Y, 0) + Target.Height / 2);
            eye = Parts.Clearance.KeepInSight(eye, keel + Vectors.Up * Target.Height, decks, World);
        }

        eye = Parts.Clearance.KeepBeforeTower(eye, World, Target);
        Camera.Transform.Position = Parts.Clearance.KeepClear(eye, World, Target, DivesWithTarget);
        Camera.FieldOfView = GetFOV();
        if (RewriteTargetCameraData && IsCurrent && Camera.IsLive)
            Target.SetCameraData(CameraForward, CameraAngleY);
    }

    /// <summary>The point on the sea at which the camera looks.</summary>
    public Vector3 GetLookPosition()
    {
        Vector3 eye = Parts.AngledOffsetArm.Position, sight = Parts.AngledOffsetArm.Forward;
        float toSea = Maths.Approximately(sight.Y, 0) ? 0 : -eye.Y / sight.Y;

        // From right below the surface, the slightest turn would change by far where the view meets it.
        bool meetsSea = toSea > 0 && !Parts.Clearance.IsUnderWater;
        var point = eye + sight * (meetsSea ? Math.Max(toSea, MinRange) : MaxRange);
        return Process(point, static (processor, value) => processor.ProcessLookPosition(value));
    }

    protected override void OnCreated()
    {
        ContainerHolder.Container.Inject(this);
        _ArmProcessors.AddRange(Object.Components.OfType<BaseArmProcessor>());
        foreach (var processor in _ArmProcessors)
        {
            _ArmProcessorsMap.Add(processor.GetType(), processor);
            processor.OwnerCameraArm = this;
            ContainerHolder.Container.Inject(processor);
        }

        _CameraSwitchService?.Register(this);
    }

    protected override void OnDestroyed()
    {
        _ArmProcessors.ForEach(static processor => processor.Dispose());
        _CameraSwitchService?.Unregister(this);
    }

    protected static Vector3 Turned(Vector3 direction, float degrees) => Rotations.AngleAxis(degrees, Vectors.Up).Rotate(direction);

    protected virtual void Refresh() => _ArmProcessors.ForEach(static processor => processor.Refresh());

    protected virtual void BeforeArmUpdate() => _ArmProcessors.ForEach(static processor => processor.BeforeArmUpdate());

    protected virtual Vector2 ProcessTouchDelta(Vector2 delta) => delta;

    protected virtual void ProcessHorizontalRotation()
    {
        float input = HorizontalInput;
        CameraForward = Turned(CameraForward, input).Normalized();
        foreach (var processor in _ArmProcessors)
            CameraForward = processor.ProcessCameraForward(CameraForward, input);
    }

    protected virtual void ProcessVerticalRotation()
    {
        float input = VerticalInput;
        CameraAngleY = Maths.Clamp(CameraAngleY + input, MinElevationLimit, MaxElevationLimit);
        foreach (var processor in _ArmProcessors)
            CameraAngleY = processor.ProcessCameraAngleY(CameraAngleY, input);
    }

    protected virtual Vector3 GetTargetPosition() => Target.GetTargetPosition(CameraForward);

    protected virtual void SetCameraPosition()
    {
        var centre = Process(GetTargetPosition(), static (processor, value) => processor.ProcessTargetPosition(value));
        float right = Process(TransformRightShift, static (processor, value) => processor.ProcessTransformRightShift(value));
        Transform.Position = centre + Vectors.Up * GetWorldUpShift() - CameraForward * GetCameraForwardShift() + Transform.Right * right;
    }

    protected float GetWorldUpShift() => Process(WorldUpShift, static (processor, value) => processor.ProcessWorldUpShift(value));

    protected float GetCameraForwardShift() =>
        Process(CameraForwardShift, static (processor, value) => processor.ProcessCameraForwardShift(value));

    void SetCameraRotation()
    {
        if (Vectors.Approximately(CameraForward, Vector3.Zero))
            return;
        Transform.LocalRotation = Rotations.Look(CameraForward);
        Parts.ElevationArm.LocalRotation = Rotations.Euler(-CameraAngleY, 0, 0);
    }

    void RaiseSightTo(Vector3 point)
    {
        CameraAngleY += ElevationOf(point - Transform.Position) - ElevationOf(Parts.PlanarOffsetArm.Forward);
        SetCameraRotation();
    }

    static float ElevationOf(Vector3 direction) => MathF.Asin(direction.Normalized().Y) * Maths.ToDegrees;

    float GetFOV() => Process(BaseFov, static (processor, value) => processor.ProcessFov(value)) * (_GraphicsService?.FOVScale ?? 1);

    float GetSensitivityMult() => Process(1f, static (processor, value) => processor.ProcessSensitivityMult(value)) * GetFOV() / NominalFov;

    T Process<T>(T value, Func<BaseArmProcessor, T, T> hook)
    {
        foreach (var processor in _ArmProcessors)
            value = hook(processor, value);
        return value;
    }
}

/// <summary>The objects that make up an arm, from its own downwards, and its settings.</summary>
public sealed record ArmParts(
    Transform ElevationArm, Transform PlanarOffsetArm, Transform AngledOffsetArm, RigCamera Camera,
    CameraClearance Clearance, DragSettings Input, CameraConfig Config);
