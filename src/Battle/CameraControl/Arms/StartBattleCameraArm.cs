/*
 * Swings the camera from an angle off the ship's heading round to that heading during
 * GameState.Preparation. BeforeArmUpdate turns the elapsed time into one factor, which drives
 * direction, elevation and look height together. When it reaches 1, a FinishRotateCameraSignal
 * goes out once.
 */
using Quill.Protocol.Snapshots;
using Quill.Signals;
using Zeph.Match;
using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>The opening sweep: from off the bow round to the stern while the match counts down. It ignores drags.</summary>
public sealed class StartBattleCameraArm : CameraArm
{
    static readonly Curve _CurveTransition = Curve.EaseInOut();

    [Dependency] readonly GameStateService? _GameStateService;
    [Dependency] readonly SignalBus _SignalBus = null!;

    Vector3? _StartCameraForward;
    float _Elapsed, _TransitionFactor;
    bool _TransitionFinished;

    public override CameraMode Mode => CameraMode.StartBattle;

    protected override float WorldUpShift => Target.Height * Maths.Lerp(Config.StartBattle.StartHeightFactor, 1, _TransitionFactor);

    protected override void BeforeArmUpdate()
    {
        base.BeforeArmUpdate();
        var settings = Config.StartBattle;
        // Captured in the first update and then kept, so a ship that turns meanwhile moves only
        // the end of the sweep.
        var start = _StartCameraForward ??= Turned(TargetHeading, settings.StartAngleX);
        if (_GameStateService?.CurrentGameState is GameState.Preparation)
            _Elapsed += App.Clock.DeltaTime;

        // Comparing first also covers a length of 0, which gives 1 without a division.
        _TransitionFactor = _Elapsed < settings.Seconds ? _CurveTransition.Evaluate(_Elapsed / settings.Seconds) : 1;
        CameraForward = Turned(start, Vectors.Angle(start, TargetHeading) * _TransitionFactor);
        // With a StartAngleY of 10, a factor of 0.25 gives -7.5.
        CameraAngleY = Maths.Lerp(-settings.StartAngleY, 0, _TransitionFactor);
        if (_TransitionFactor < 1 || _TransitionFinished)
            return;
        _TransitionFinished = true;
        _SignalBus.FireSignal(new FinishRotateCameraSignal());
    }

    protected override void ProcessHorizontalRotation() { }

    protected override void ProcessVerticalRotation() { }
}
