/*
 * Subscribes to the frame update only if the battle was started with the autopilot. Each update
 * then looks up the local player's pawn afresh, marks it, enables its tree and sets its gear, so a
 * pawn that appears later is picked up too. The camera turns only while the game is in progress.
 */
using Quill.Services;
using Quill.Toolbox;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Rendering.Cameras;

namespace Zeph.Bots;

/// <summary>In a battle started with the autopilot, leaves the player's pawn to its own tree and lets the view follow its aim.</summary>
public sealed class AutopilotService : ILoadableService, IUnloadableService
{
    /// <summary>The rate per second at which the view closes in on the aim.</summary>
    const float ViewFollowRate = 1.2f;

    [Dependency] readonly GameStartParameters _GameStartParameters = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly AIService _AIService = null!;
    [Dependency] readonly World _World = null!;
    [Dependency] readonly IActiveCameraArm? _Camera;

    public void Load()
    {
        if (_GameStartParameters.Autopilot)
            _VantorEventProvider.OnUpdate += Update;
    }

    /// <summary>
    /// Removing a handler that was never added does nothing, so this needs no check of the
    /// autopilot setting.
    /// </summary>
    public void Unload() => _VantorEventProvider.OnUpdate -= Update;

    void Update()
    {
        var pawn = _World.First<LocalPlayerControlTag>();
        // Without a registered agent there is no tree to hand the pawn to, so it is left
        // untouched.
        if (!_World.TryGet(pawn, out GameEntityId id) || _AIService.GetSimpleAgent(id.Id) is null)
            return;
        _World.Add<AutopilotTag>(pawn);
        _AIService.EnableSimpleAI(id.Id);
        if (_World.Has<ShipControlsData>(pawn))
            _World.EngineOf(pawn).SelectGearFor(_World.Get<MoveData>(pawn).Value.Y);
        if (_World.Any<GameInProgressTag>() && _World.TryGet(pawn, out SightData sight))
            TurnView(sight.Forward);
    }

    void TurnView(Vector3 aim)
    {
        if (_Camera?.ActiveCameraArm is not { } arm)
            return;
        var (forward, elevation) = arm.GetCameraData();
        float heading = Maths.LerpAngle(forward.Heading(), aim.Heading(), Maths.ApproachShare(ViewFollowRate, Clock.Current.DeltaTime));
        // Only the heading is eased towards the aim; the elevation goes back as it was read.
        arm.ApplyCameraData(Rotations.Euler(0, heading, 0).Forward(), elevation);
    }
}
