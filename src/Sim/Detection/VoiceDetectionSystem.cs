using Quill.Signals;
using Zeph.Signals;

namespace Zeph.Detection;

/// <summary>
/// Announces each enemy unit that the team spots and each torpedo that the player sees coming, and repeats it only after it has been lost
/// from sight. A torpedo that only a team mate sees is not shown, and so not announced either.
/// </summary>
public sealed class VoiceDetectionSystem : EntitySystem
{
    static readonly Query _Pawns = Query.All<GameEntityId, TeamData, Detected>().None<ProjectileTag, DeadTag>();
    static readonly Query _Torpedoes = Query.All<GameEntityId, TeamData, Detected, ProjectileTag>()
        .Any<TorpedoProjectileTag, UnguidedTorpedoProjectileTag>().None<DeadTag>();

    [Dependency] readonly SignalBus _SignalBus = null!;

    /// <summary>The enemies that are detected in this frame, and those that were in the last.</summary>
    HashSet<Entity> _Spotted = [], _Announced = [];

    protected override void OnUpdate()
    {
        if (!World.TryGetSingleton(out LocalPlayerData player))
            return;

        (_Announced, _Spotted) = (_Spotted, _Announced);
        _Spotted.Clear();
        foreach (var pawn in World.Each(_Pawns))
        {
            if (!IsSpotted(pawn, player))
                continue;

            _Spotted.Add(pawn);
            if (!_Announced.Contains(pawn))
                _SignalBus.FireSignal(new DetectPawnSignal(World.Get<GameEntityId>(pawn).Id));
        }

        var controlled = World.First<LocalPlayerControlTag>();
        foreach (var torpedo in World.Each(_Torpedoes))
        {
            bool isAnnounced = _Announced.Contains(torpedo);
            if (!IsSpotted(torpedo, player) || !(isAnnounced || World.Threatens(torpedo, controlled)))
                continue;

            _Spotted.Add(torpedo);
            if (!isAnnounced)
                _SignalBus.FireSignal(new DetectTorpedoProjectileSignal(World.Get<GameEntityId>(torpedo).Id));
        }
    }

    bool IsSpotted(Entity entity, in LocalPlayerData player) =>
        World.TeamOf(entity) != player.Team && IsDetectedBy(player, World.Buffer<Detected>(entity));

    static bool IsDetectedBy(in LocalPlayerData player, Buffer<Detected> detections)
    {
        foreach (ref var detection in detections)
        {
            if (detection.DetectedByTeam == player.Team || detection.DetectedByShortPlayerId == player.ShortPlayerId)
                return true;
        }

        return false;
    }
}
