using Quill.UI.Markers;
using Zeph.Core;
using Zeph.Detection;
using Zeph.Hud.Widgets;
using Zeph.Lifecycle;
using Zeph.UI.Markers;
using Zeph.Weapons;

namespace Zeph.Markers.Radar;

/// <summary>An entity's icon on the radar, turned to the entity's heading.</summary>
public abstract class MinimapMarkerProvider(MarkerLayer layer) : EntityMarkerProvider<MiniMapMarkerWidget, MinimapMarkerData>(layer)
{
    [Dependency] protected readonly MinimapService? _MinimapService;

    /// <summary>On the radar, from edge to edge.</summary>
    public required float Size { get; init; }

    protected abstract MinimapLook Look { get; }
    protected virtual (Vector3 Position, Vector3 Forward) Pose => (Transform.Position, Transform.Forward);

    /// <summary>The heading that makes an icon stand upright: the second team's chart is turned round.</summary>
    protected Vector3 Upright => World.Singleton<LocalPlayerData>().Team == 0 ? Vectors.Forward : -Vectors.Forward;

    protected override bool IsShown() => _MinimapService is not null && !World.Has<DeadTag>(Entity);

    protected override void RefreshData(MinimapMarkerData data)
    {
        var (position, forward) = Pose;
        data.WorldPosition = _MinimapService!.OffsetOf(position);
        data.Angle = forward.Heading();
        data.Look = Look;
    }
}

/// <summary>A unit that the player sees. One that is beyond the radar's reach sits on the rim.</summary>
public sealed class MinimapPawnMarkerProvider(MarkerLayer layer) : MinimapMarkerProvider(layer)
{
    /// <summary>Metres that a formation's members keep within of their leader.</summary>
    const float FormationRadius = 25;

    [Dependency] readonly IVisionService _VisionService = null!;
    [Dependency] readonly IMarkerStatusProvider? _MarkerStatusProvider;

    /// <summary>Null for the shape of its side: an arrow for friends, a diamond for enemies.</summary>
    public string? Icon { get; init; }

    /// <summary>For an icon that shows its unit from the side.</summary>
    public bool StaysUpright { get; init; }

    protected override (Vector3 Position, Vector3 Forward) Pose => StaysUpright ? (Transform.Position, Upright) : base.Pose;
    protected override MinimapLook Look => new(Icon ?? (Side == Side.Enemy ? "mark_enemy" : "mark_ally"), Size, HudKit.ColorOf(Side));

    /// <summary>Whether the unit flies beside a leader whom the player sees too, so that one icon can stand for both.</summary>
    bool IsInFormation =>
        World.TryGet(Entity, out PawnMarkerViewData status) && status.LeaderEntity != Entity && World.IsLiving(status.LeaderEntity)
        && _VisionService.IsEntityVisible(status.LeaderEntity)
        && Vector3.Distance(World.PositionOf(status.LeaderEntity), Transform.Position) < FormationRadius;

    protected override bool IsShown() => base.IsShown() && _VisionService.IsEntityVisible(Entity)
        && _MarkerStatusProvider?.IsMarkerEnabled(GameId) != false && !IsInFormation;
}

/// <summary>Where an enemy was when it was lost, or when a sweep found it.</summary>
public sealed class MinimapGhostMarkerProvider() : MinimapMarkerProvider(MarkerLayers.MinimapGhostStatus)
{
    const float FadeSeconds = 2;

    LocalGhostData Ghost => World.TryGet(Entity, out LocalGhostData ghost) ? ghost : default;

    protected override MinimapLook Look =>
        new("mark_lost", Size, Palette.Enemy.WithAlpha(Maths.Clamp01(Ghost.TimeToHide / FadeSeconds)), Rim.None);

    protected override (Vector3 Position, Vector3 Forward) Pose => (Ghost.LastKnowPosition, Ghost.LastKnowRotation.Forward());

    protected override bool IsShown() => base.IsShown() && Ghost.TimeToHide > 0 && Side == Side.Enemy;
}

/// <summary>
/// A missile or torpedo that the player sees within the radar's reach. The anti-air missiles that the player's ship launches by herself are
/// left out.
/// </summary>
public sealed class MinimapProjectileMarkerProvider() : MinimapMarkerProvider(MarkerLayers.MinimapProjectileStatus)
{
    /// <summary>A heavy missile is also shown while it is beyond the radar's reach.</summary>
    public bool IsNuke { get; init; }

    protected override MinimapLook Look => new("triangle", Size, HudKit.ColorOf(Side));

    protected override bool IsShown() => base.IsShown() && World.CheckProjectileLocalVisible(Entity)
        && (IsNuke || _MinimapService!.IsInView(Transform.Position)) && !(Side == Side.Self && World.IsFiredAutomatically(Entity));
}
