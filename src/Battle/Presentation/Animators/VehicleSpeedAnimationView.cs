using Vantor.Entities;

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

    float _CurrentSpeed, _SmoothDampVelocity;

    public float OriginalSpeed { get; private set; }
    public float Speed { get; private set; }

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        (_CurrentSpeed, _SmoothDampVelocity) = (0, _SmoothDampSpeed.X);
    }

    public override void UpdateView(World world, Entity entity)
    {
        float seconds = App.Clock.DeltaTime, width = _SpeedCorridor.Y - _SpeedCorridor.X;
        if (Animator is not { } animator || !_Enable || seconds <= 0)
            return;

        OriginalSpeed = world.ForwardSpeedOf(entity);
        Speed = width == 0 ? 1 : Maths.Clamp(OriginalSpeed, _SpeedCorridor.X, _SpeedCorridor.Y) / width;
        float inReach = Maths.MoveTowards(_CurrentSpeed, Speed, _SmoothDampSpeed.Y * _SmoothTime);
        _CurrentSpeed = Maths.SmoothDamp(_CurrentSpeed, inReach, ref _SmoothDampVelocity, _SmoothTime, seconds);
        if (MathF.Abs(_CurrentSpeed - Speed) < Settled)
            _SmoothDampVelocity = _SmoothDampSpeed.X;
        animator.SetFloat(NormalizedSpeed, _CurrentSpeed);
    }
}
