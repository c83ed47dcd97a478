/*
 * Turns a squadron that has finished its approach into a single request for vehicles. OnUpdate
 * waits until AreReady accepts the whole squadron, then SetDown clears the ready tags, sends the
 * room the surviving places, and raises the signals that move control from the helicopters to what
 * they carried.
 */
using Quill.Online.Rooms;
using Quill.Protocol;
using Quill.Protocol.Messages;
using Quill.Referee.Pawns;
using Quill.Signals;
using Zeph.Signals;

namespace Zeph.Air.Landing;

/// <summary>When all helicopters of a landing hover over their places, asks the room for the vehicles that the survivors carry.</summary>
public sealed class HelicopterSquadronLandingSystem : EntitySystem
{
    /// <summary>Seconds for which a player who has watched the landing waits for its first vehicle.</summary>
    const float HandOverPatience = 5;

    static readonly Query _OnTask = Query.All<FlySquadronTag, HelicopterTag, LandingTaskData, GameEntityId, SquadronParticipantElement>();

    [Dependency] readonly IMessageSender? _MessageSender;
    [Dependency] readonly ISquadronInfoService? _SquadronInfoService;
    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override void OnUpdate()
    {
        foreach (var squadron in World.Each(_OnTask))
        {
            var helicopters = World.Buffer<SquadronParticipantElement>(squadron);
            if (AreReady(helicopters))
                SetDown(squadron, [.. helicopters.Select(helicopter => helicopter.Entity)]);
        }
    }

    bool AreReady(Buffer<SquadronParticipantElement> helicopters)
    {
        foreach (var helicopter in helicopters)
        {
            // One helicopter that is still on its way holds back the whole squadron. The id is
            // required here because SetDown reads it from each helicopter without asking again.
            if (!World.Has<ReadyToLandTag>(helicopter.Entity) || !World.Has<GameEntityId>(helicopter.Entity))
                return false;
        }
        // An empty squadron is not ready, so SetDown can count on at least one helicopter when it
        // takes the last id.
        return !helicopters.IsEmpty;
    }

    void SetDown(Entity squadron, List<Entity> helicopters)
    {
        // The tags go at once and not through Later, so the next update finds the squadron unready
        // and does not send the request again.
        helicopters.ForEach(World.Remove<ReadyToLandTag>);
        var task = World.Get<LandingTaskData>(squadron);
        var roster = _SquadronInfoService!.GetSquadronParticipants(World.Get<GameEntityId>(squadron).Id).ToList();
        var ids = helicopters.ConvertAll(helicopter => World.Get<GameEntityId>(helicopter).Id);
        // These are positions in the roster, not in the list of survivors: with roster 7, 8, 9 and
        // survivors 7 and 9 the message carries 0 and 2. An id that the roster lacks is left out.
        List<byte> places = [.. ids.Where(roster.Contains).Select(id => (byte)roster.IndexOf(id))];

        var message = new SpawnHelicopterLandingMessage
        {
            AuthorId = task.LandingSquadron.GetShortPlayerId(),
            SquadronToSpawn = task.LandingSquadron,
            LandingZoneId = task.LandingZoneId,
            LandingPointId = task.LandingPointId,
            AliveCopterIndexes = places,
        };
        _MessageSender!.SendMessage(message, reliable: true);
        _SignalBus.FireSignal(new RemoveControlGroupSignal(ids[^1]));

        var vehicles = _SquadronInfoService.GetSquadronParticipants(task.LandingSquadron);
        // Control passes to the vehicle whose index equals the first surviving place: places 1 and
        // 2 lead to vehicle 1. Nothing is raised if the local player controls none of the
        // helicopters, no place was found, or the landing squadron has no vehicle at that index.
        if (helicopters.Exists(World.Has<LocalPlayerControlTag>) && places is [var first, ..] && first < vehicles.Count)
            _SignalBus.FireSignal(new ChangeControlIntentionSignal(vehicles[first], Delay: 0, HandOverPatience));
    }
}
