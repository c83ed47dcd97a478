/*
 * Sends troops to the landing point in a launcher's sight, either as craft from a ship or as
 * helicopters already in the air. Both systems drop the shot if LandingGoal finds no point.
 * Otherwise they empty the launcher, mark the point as taken by prediction, register the wait with
 * LandingSpawnService and only then send the claim. The helicopters also get a landing task, and
 * the player may be handed back to the ship.
 */
using Quill.Online.Rooms;
using Quill.Protocol;
using Quill.Protocol.Messages;
using Quill.Signals;
using Zeph.Bots;
using Zeph.Match;
using Zeph.Net.Pawns;
using Zeph.Signals;

namespace Zeph.Weapons.Launching;

/// <summary>The landing point that a launcher's group has in its sight.</summary>
readonly record struct LandingGoal(Entity Point, byte ZoneId, byte PointId)
{
    /// <summary>Null when the point was lost between trigger and shot.</summary>
    public static LandingGoal? Of(World world, Entity launcher) =>
        world.TryGet(world.OwnerOf(launcher), out TargetData aim) && world.TryGet(aim.Target, out LandingPointData point)
            ? new LandingGoal(aim.Target, (byte)point.LandingZoneId, (byte)point.LandingPointId)
            : null;
}

/// <summary>Claims a landing point for craft that drive there from their ship. They appear when the room has agreed.</summary>
public sealed class StraightLandingLaunchSystem : SquadronLaunchSystem
{
    static readonly Query _Launchers = Query.All<IsShootingTag, StraightLandingTag, LocalTag, GameEntityId, WeaponMagasinData>();

    [Dependency] readonly LandingZoneService _LandingZoneService = null!;
    [Dependency] readonly LandingSpawnService _LandingSpawnService = null!;

    protected override void OnUpdate()
    {
        foreach (var launcher in World.Each(_Launchers))
        {
            // Both must be found before anything is spent: without a point or a free squadron the
            // magazine stays as it is.
            if (LandingGoal.Of(World, launcher) is not { } goal || NextSquadronOf(launcher) is not { } squadron)
                continue;

            // One launch uses up the whole magazine, however many rounds it holds.
            World.Get<WeaponMagasinData>(launcher).CurrentMagasin = 0;
            World.Enable<LaunchedPawnTag>(launcher);
            _LandingZoneService.EnablePrediction(goal.ZoneId, goal.PointId, squadron);
            // From here on IsOut holds for this squadron, even though its craft have not appeared
            // yet.
            _LandingSpawnService.WaitForLaunch(squadron, launcher);
            var request = new SpawnStraightLandingMessage
            {
                AuthorId = squadron.GetShortPlayerId(),
                SquadronToSpawn = squadron,
                LandingZoneId = goal.ZoneId,
                LandingPointId = goal.PointId,
                DirectPointSpawn = false,
            };
            MessageSender.SendMessage(request, reliable: true);
        }
    }

    /// <summary>
    /// Adds the time between request and appearance to what the base class counts as out, so that a
    /// squadron already asked for is not taken for one at hand.
    /// </summary>
    protected override bool IsOut(uint squadron) => base.IsOut(squadron) || _LandingSpawnService.IsWaitingForSpawn(squadron);
}

/// <summary>The leader of transport helicopters claims a landing point. They go on alone, and control returns to the ship.</summary>
public sealed class HelicopterLandingLaunchSystem : EntitySystem
{
    /// <summary>
    /// Needs AmmunitionData where the craft's launchers need a magazine: a hoist's charge is kept
    /// in its reserve.
    /// </summary>
    static readonly Query _Hoists = Query.All<IsShootingTag, HelicopterLandingTag, LocalTag, GameEntityId, AmmunitionData>();

    [Dependency] readonly IMessageSender _MessageSender = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly LandingZoneService _LandingZoneService = null!;
    [Dependency] readonly LandingSpawnService _LandingSpawnService = null!;
    [Dependency] readonly AIService _AIService = null!;
    [Dependency] readonly LockChangeControlService _LockChangeControlService = null!;

    /// <summary>
    /// Collects the changes of control during the loop. They are fired after it, when each hoist
    /// has made its claim and given its task. It is reused, so it must be cleared in each update or
    /// old changes would be fired again.
    /// </summary>
    readonly List<ChangeControlIntentionSignal> _SignalsToSend = [];

    protected override void OnUpdate()
    {
        _SignalsToSend.Clear();
        foreach (var hoist in World.Each(_Hoists))
        {
            var helicopter = World.CarrierOf(hoist);
            // The hoist's own game id also names the landing squadron in the claim, the wait and
            // the task.
            uint troops = World.Get<GameEntityId>(hoist).Id;
            // Members that are not leaders are passed over, so a squadron claims one point and not
            // one per helicopter. The wait keeps a hoist that is still shooting from claiming
            // again.
            if (!World.Has<SquadronLeaderTag>(helicopter) || _LandingSpawnService.IsWaitingForSpawn(troops))
                continue;
            if (LandingGoal.Of(World, hoist) is not { } goal)
                continue;

            // Ownership runs from helicopter to squadron to ship. GiveTask needs the squadron for
            // its members, and ReleasePlayer goes one step further to find the ship.
            var squadron = World.OwnerOf(helicopter);
            Claim(hoist, troops, goal);
            GiveTask(squadron, troops, goal);
            _SignalBus.FireSignal(new HelicopterLandingStartedSignal(troops));

            // Helicopters that land under their own behaviour tree must not take the player away from another unit.
            if (World.Has<LocalPlayerControlTag>(helicopter))
                ReleasePlayer(squadron, troops.GetShortPlayerId());
        }

        foreach (var signal in _SignalsToSend)
            _SignalBus.FireSignal(signal);
    }

    /// <summary>
    /// Does everything local before the message leaves, so the point and the hoist already count as
    /// taken while the room's answer is pending.
    /// </summary>
    void Claim(Entity hoist, uint troops, LandingGoal goal)
    {
        World.Get<AmmunitionData>(hoist).AmmunitionCount = 0;
        World.Enable<LaunchedPawnTag>(hoist);
        _LandingZoneService.EnablePrediction(goal.ZoneId, goal.PointId, troops);
        _LandingSpawnService.WaitForLaunch(troops, hoist);
        var claim = new TakeLandingPointMessage
        {
            AuthorId = troops.GetShortPlayerId(),
            Squadron = troops,
            LandingZoneId = goal.ZoneId,
            LandingPointId = goal.PointId,
        };
        _MessageSender.SendMessage(claim, reliable: true);
    }

    void GiveTask(Entity squadron, uint troops, LandingGoal goal)
    {
        // The squadron holds the task with its goal; the members below get only tags.
        Later.Add(squadron, new LandingTaskData
        {
            LandingZoneId = goal.ZoneId,
            LandingPointId = goal.PointId,
            LandingSquadron = troops,
            LandingPointEntity = goal.Point,
        });
        foreach (var member in World.Buffer<SquadronParticipantElement>(squadron))
        {
            Later.Add<OnLandingTask>(member.Entity);
            Later.Add<IndependentMove>(member.Entity);
            // Tells listeners that the helicopter which the player controls now flies alone,
            // whether or not it is the leader.
            if (World.Has<LocalPlayerControlTag>(member.Entity))
                _SignalBus.FireSignal(new WatchedHelicopterLandingSignal(FliesAlone: true));
        }
    }

    void ReleasePlayer(Entity squadron, byte player)
    {
        // While control may not change, the player stays where he is and the simple AI is switched
        // on for him. Otherwise the ship is asked for by its id; if it has none, no change is
        // requested.
        if (_LockChangeControlService.ChangeControlLocked)
            _AIService.EnableSimpleAI(player);
        else if (World.TryGet(World.OwnerOf(squadron), out GameEntityId ship))
            _SignalsToSend.Add(new ChangeControlIntentionSignal(ship.Id));
    }
}
