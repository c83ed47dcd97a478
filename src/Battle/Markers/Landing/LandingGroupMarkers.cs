using Quill.Referee.Pawns;
using Zeph.Air;
using Zeph.Core;
using Zeph.Hud.Widgets;
using Zeph.Lifecycle;
using Zeph.Markers.Radar;
using Zeph.Markers.Status;
using Zeph.Weapons;

namespace Zeph.Markers.Landing;

/// <summary>What markers show for the vehicles of one landing, which stand too close together for a marker each.</summary>
/// <param name="Target">The vehicle that the player aims at, or the null entity.</param>
readonly record struct LandingGroupStatus(Entity First, float Health, bool IsSeen, bool IsFollowed, Entity Target)
{
    public static LandingGroupStatus Of(World world, Entity group, IVisionService vision)
    {
        world.TryGet(world.First<LocalPlayerControlTag>(), out TargetData aim);
        var members = world.Buffer<SquadronParticipantElement>(group);
        var status = new LandingGroupStatus { First = members.IsEmpty ? Entity.Null : members[0].Entity };
        foreach (var member in members)
        {
            bool hasHealth = world.TryGet(member.Entity, out HealthData health) && health.MaxHealth > 0;
            status = status with
            {
                Health = status.Health + (hasHealth ? health.RawHealth / health.MaxHealth : 0),
                IsSeen = status.IsSeen || vision.IsEntityVisible(member.Entity),
                IsFollowed = status.IsFollowed || world.Has<CameraTargetTag>(member.Entity),
                Target = aim.Target == member.Entity ? member.Entity : status.Target,
            };
        }
        return status;
    }
}

/// <summary>
/// The plate over a landing group, or over the vehicle in it that the player aims at. It shows the health of all; missing vehicles count as
/// empty.
/// </summary>
public sealed class LandingGroupMarkerProvider()
    : EntityMarkerProvider<PawnStatusMarkerWidget, PawnStatusMarkerData>(MarkerLayers.PawnStatus)
{
    [Dependency] readonly IVisionService _VisionService = null!;
    [Dependency] readonly ISquadronInfoService _SquadronInfoService = null!;

    LandingGroupStatus _Status;

    protected override Entity TeamMember => _Status.First;

    protected override bool IsShown()
    {
        _Status = LandingGroupStatus.Of(World, Entity, _VisionService);
        return _Status is { IsSeen: true, IsFollowed: false } && IsBeforeCamera;
    }

    protected override void RefreshData(PawnStatusMarkerData data)
    {
        data.WorldPosition = World.TryGet(_Status.Target, out TransformData target) ? target.Position : Transform.Position;
        data.ClassIco = MarkerTemplates.LandingIcon;
        data.Side = Side;
        data.GameId = GameId;
        data.Distance = DistanceTo(Transform.Position);
        data.NormalizedHealth = _Status.Health / _SquadronInfoService.GetSquadronParticipants(GameId).Count;
        data.Detailed = !_Status.Target.IsNull;
    }
}

/// <summary>A landing group on the radar.</summary>
public sealed class MiniMapLandingGroupMarkerProvider() : MinimapMarkerProvider(MarkerLayers.MinimapPawnStatus)
{
    [Dependency] readonly IVisionService _VisionService = null!;

    LandingGroupStatus _Status;

    protected override Entity TeamMember => _Status.First;
    protected override MinimapLook Look => new(MarkerTemplates.LandingIcon, Size, HudKit.ColorOf(Side));
    protected override (Vector3 Position, Vector3 Forward) Pose => (Transform.Position, Upright);

    protected override bool IsShown()
    {
        _Status = LandingGroupStatus.Of(World, Entity, _VisionService);
        return base.IsShown() && _Status.IsSeen;
    }
}
