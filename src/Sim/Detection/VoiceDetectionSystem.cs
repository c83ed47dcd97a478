using Quill.Signals;
using VantorDI;
using Zeph.Signals;

namespace Zeph.Detection;

/// <summary>Announces each enemy unit and straight-running torpedo when it is spotted, and again only after it has been lost.</summary>
public sealed class VoiceDetectionSystem : EntitySystem
{
    static readonly Query _Pawns = Query.All<GameEntityId, TeamData, Detected>().None<ProjectileTag, DeadTag>();
    static readonly Query _Torpedoes =
        Query.All<GameEntityId, TeamData, Detected, ProjectileTag, UnguidedTorpedoProjectileTag>().None<DeadTag>();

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
            if (NoteIfSpotted(pawn, player.Team) && !_Announced.Contains(pawn))
                _SignalBus.FireSignal(new DetectPawnSignal(World.Get<GameEntityId>(pawn).Id));
        }

        foreach (var torpedo in World.Each(_Torpedoes))
        {
            if (NoteIfSpotted(torpedo, player.Team) && !_Announced.Contains(torpedo))
                _SignalBus.FireSignal(new DetectTorpedoProjectileSignal(World.Get<GameEntityId>(torpedo).Id));
        }
    }

    bool NoteIfSpotted(Entity entity, byte localTeam) =>
        World.TeamOf(entity) != localTeam && !World.Buffer<Detected>(entity).IsEmpty && _Spotted.Add(entity);
}
