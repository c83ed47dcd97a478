using Vantor.Animation;
using Zeph.Models;

namespace Zeph.Presentation.Animators;

/// <summary>Gives wheels and tracks the speed of their vehicle, as a share of a corridor's width.</summary>
public sealed class VehicleSpeedAnimationView : AnimationView
{
    public const string NormalizedSpeed = nameof(NormalizedSpeed);

    const float Settled = 0.01f;

    /// <summary>The least and the most metres a second that count.</summary>
    public Vector2 _SpeedCorridor = new(-10, 10);

    /// <summary>The rate of change that the smoothing starts from, and the most that it reaches.</summary>
    public Vector2 _SmoothDampSpeed = new(0, 10000);
    public float _SmoothTime = 0.0001f;
    public bool _Enable = true;

    Vector3 _LastPosition;
    float _CurrentSpeed, _SmoothDampVelocity;

    public float OriginalSpeed { get; private set; }
    public float Speed { get; private set; }

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _LastPosition = Transform.Position;
        _CurrentSpeed = 0;
        _SmoothDampVelocity = _SmoothDampSpeed.X;
    }

    public override void UpdateView(World world, Entity entity)
    {
        float seconds = App.Clock.DeltaTime, width = _SpeedCorridor.Y - _SpeedCorridor.X;
        var way = Transform.Position - _LastPosition;
        _LastPosition = Transform.Position;
        if (Animator is not { } animator || !_Enable || seconds <= 0)
            return;

        // Ashore a vehicle is placed along its track step by step, and its body has no velocity.
        OriginalSpeed = Vector3.Dot(way, Transform.Forward) / seconds;
        Speed = width == 0 ? 1 : Maths.Clamp(OriginalSpeed, _SpeedCorridor.X, _SpeedCorridor.Y) / width;
        float inReach = Maths.MoveTowards(_CurrentSpeed, Speed, _SmoothDampSpeed.Y * _SmoothTime);
        _CurrentSpeed = Maths.SmoothDamp(_CurrentSpeed, inReach, ref _SmoothDampVelocity, _SmoothTime, seconds);
        if (MathF.Abs(_CurrentSpeed - Speed) < Settled)
            _SmoothDampVelocity = _SmoothDampSpeed.X;
        animator.SetFloat(NormalizedSpeed, _CurrentSpeed);
    }
}

/// <summary>Turns the wheels of a generated vehicle as its animator's parameter says.</summary>
public sealed class RunningGear : Component
{
    public required Animator Animator { get; init; }
    public required ModelView Model { get; init; }

    protected override void OnLateFrame() => Model.Throttle = Animator.GetFloat(VehicleSpeedAnimationView.NormalizedSpeed);
}
