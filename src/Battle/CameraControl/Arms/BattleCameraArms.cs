using Quill.Protocol;
using Zeph.Air;
using Zeph.Items;
using Zeph.Physics;
using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>The usual view from behind a unit.</summary>
public sealed class GameFollowCameraArm : CameraArm
{
    public override CameraMode Mode => CameraMode.Default;

    protected override bool StaysBehindUnit => true;
    protected override bool KeepsPoint => true;

    protected override float WorldUpShift =>
        Target.Height + Math.Max(MathF.Sin(CameraAngleY * Maths.ToRadians), 0) * RiseOnLookingUp;

    /// <summary>
    /// Looking up swings the camera down. Behind a ship that would put her superstructure in the way, so the arm rises by as much;
    /// behind an aircraft it sinks further, or a pilot who climbs would not see their own.
    /// </summary>
    float RiseOnLookingUp
    {
        get
        {
            if (World.Has<ShipTag>(Target.Entity))
                return -CameraOffset.Z;
            return IsAircraft ? -Target.Distance : 0;
        }
    }

    bool IsAircraft =>
        World.TryGet(Target.Entity, out PawnTypeData unit) && unit.PawnType is (PawnType.Airplane or PawnType.Helicopter);
}

/// <summary>Hangs lower behind a bomber, so that the sea beneath it can be seen, but not while there is still a deck beneath.</summary>
public sealed class GameAirbombCameraArm : CameraArm
{
    const float LoweringRate = 1;

    float? _Lowered;

    public override CameraMode Mode => CameraMode.Airbomb;

    protected override bool StaysBehindUnit => true;
    protected override float WorldUpShift => Target.Height + _Lowered.GetValueOrDefault() * Config.AirbombOffset;

    protected override void Refresh()
    {
        base.Refresh();
        _Lowered = null;
    }

    protected override void BeforeArmUpdate()
    {
        base.BeforeArmUpdate();
        float wanted = World.IsEnabled<TakeOffData>(Target.Entity) ? 0 : 1;
        _Lowered = Maths.Lerp(_Lowered ?? wanted, wanted, LoweringRate * App.Clock.DeltaTime);
    }
}

/// <summary>Stands higher and further back, so that the torpedo spread is visible; under water it stays low.</summary>
public sealed class UnguidedTorpedoCameraArm : CameraArm
{
    float? _CurrentHeightOffset;

    public override CameraMode Mode => CameraMode.UnguidedTorpedo;

    protected override bool StaysBehindUnit => true;
    protected override bool KeepsPoint => true;
    protected override float WorldUpShift => Target.Height + _CurrentHeightOffset.GetValueOrDefault();
    protected override float CameraForwardShift => Target.Distance + Config.Torpedo.Offset.Distance;

    protected override Vector3 GetTargetPosition() => Target.Position;

    protected override void Refresh()
    {
        base.Refresh();
        _CurrentHeightOffset = null;
    }

    protected override void BeforeArmUpdate()
    {
        base.BeforeArmUpdate();
        float wanted = Parts.Clearance.IsUnderWater ? Config.Torpedo.UnderwaterHeight : Config.Torpedo.Offset.Height;
        _CurrentHeightOffset = Maths.Lerp(_CurrentHeightOffset ?? wanted, wanted, Config.Torpedo.Damping * App.Clock.DeltaTime);
    }
}
