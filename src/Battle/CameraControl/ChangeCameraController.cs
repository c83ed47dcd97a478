using Quill.Protocol;
using Quill.Protocol.Snapshots;
using Zeph.Core;
using Zeph.Items;
using Zeph.Lifecycle;
using Zeph.Match;
using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>Where an arm looks when it takes over.</summary>
public enum CameraChangeType { ArmDecision, CopyPreviousView, ApplyTargetView, TargetForward }

/// <summary>The rules of a change of camera: which mode the state of the battle allows, and with which view the new arm begins.</summary>
public sealed class ChangeCameraController
{
    [Dependency] readonly GameStateService? _GameStateService;
    [Dependency] readonly IPlayerGameState? _PlayerGameStatesService;
    [Dependency] readonly IDefaultCameraModeProvider? _DefaultCameraModeProvider;
    [Dependency] readonly IBotControl? _AIControlService;
    [Dependency] readonly World _World = null!;

    public CameraMode ProcessCameraMode(CameraMode requested) => _GameStateService?.CurrentGameState switch
    {
        null => _DefaultCameraModeProvider?.DefaultCameraMode ?? requested,
        GameState.WaitingForPlayers or GameState.Preparation => CameraMode.StartBattle,
        _ => _PlayerGameStatesService?.LocalCanPlay == false ? CameraMode.Overview : requested,
    };

    public void ProcessCameraChange(ICameraArm? previous, ICameraArm next, ICameraTargetView target)
    {
        var remembered = target.GetCameraData();
        switch (ChooseCameraChangeType(previous, next, target))
        {
            case CameraChangeType.TargetForward:
                next.ApplyCameraData(target.Forward.WithY(0).Normalized(), remembered.Elevation);
                break;
            case CameraChangeType.ApplyTargetView:
                // A target that was never looked at has no view to restore, and an arm without a heading could not be turned.
                var forward = remembered.Forward == Vector3.Zero ? target.Forward.WithY(0).Normalized() : remembered.Forward;
                next.ApplyCameraData(forward, remembered.Elevation);
                break;
            case CameraChangeType.CopyPreviousView when previous?.GetCameraData() is var (heading, elevation):
                next.ApplyCameraData(heading, elevation);
                if (previous.IsTarget(target) && previous is CameraArm from && next is CameraArm to)
                    to.InheritPoint(from);
                break;
            case CameraChangeType.CopyPreviousView:
                Log.Error($"There is no previous arm to copy for {target}");
                break;
        }
    }

    CameraChangeType ChooseCameraChangeType(ICameraArm? previous, ICameraArm next, ICameraTargetView target)
    {
        var mode = next.ExtractKey().Mode;
        if (mode is CameraMode.StartBattle or CameraMode.RotatedOverview or CameraMode.ShopMenu or CameraMode.HomeMenu
            or CameraMode.InventoryMenu or CameraMode.CamouflageMenu)
        {
            return CameraChangeType.ArmDecision;
        }

        if (target.GetCameraData().Forward == Vector3.Zero && ChangeTypeAtFirstSight(previous, target) is { } first)
            return first;
        if (previous is null)
            return CameraChangeType.TargetForward;
        if (!previous.IsTarget(target))
            return CameraChangeType.ApplyTargetView;

        return (previous.ExtractKey().Mode, mode) switch
        {
            (CameraMode.StartBattle, CameraMode.Default) => CameraChangeType.TargetForward,
            (CameraMode.HeavyRocket, _) => CameraChangeType.ApplyTargetView,
            _ => CameraChangeType.CopyPreviousView,
        };
    }

    CameraChangeType? ChangeTypeAtFirstSight(ICameraArm? previous, ICameraTargetView target)
    {
        if (!_World.TryGet(target.Entity, out PawnTypeData pawn))
            return null;

        // From above, the camera looks steeply down and along the map, whatever the heading of its unit.
        bool isPreviousFromAbove = previous?.ExtractKey().Mode is CameraMode.HeavyRocket;
        if (pawn.PawnType is PawnType.Helicopter or PawnType.Landing or PawnType.Satellite)
            return isPreviousFromAbove ? CameraChangeType.TargetForward : CameraChangeType.CopyPreviousView;

        bool isOwn = _AIControlService?.IsControlledByLocalPlayer(target.GameId.GetShortPlayerId()) ?? true;
        return pawn.PawnType is PawnType.Airplane || isOwn || _World.Has<RemoteTag>(target.Entity) ? CameraChangeType.TargetForward : null;
    }
}
