/*
 * Runs the player's ship and a second client's copy of her in one world and compares them frame by
 * frame. Start builds the deck with this class as its network, spawns the copy and lets both
 * settle. Each Step then advances the battle, carries movement and shots from the ship to the
 * copy, and delivers the shots late. Compare calls Step and records when a condition held on
 * either side, and AssertAlike checks that the periods match within a tolerance. The frame and
 * shot counters run on through the whole test, so time should pass only through Step.
 */
using Quill.Protocol;
using Quill.Protocol.Messages;
using Vantor.Entities;
using Zeph.Net;
using Zeph.Net.Movement;
using Zeph.Net.Shooting;
using Zeph.Online.Rooms;

namespace Zeph.Tests.Weapons;

/// <summary>
/// The player's ship, and another client's copy of her, which learns only what is sent. Both must look and sound alike, and a client that
/// takes the copy over must find it just as loaded.
/// </summary>
public sealed class RemoteWeaponTests : IDisposable, IPawnNetwork
{
    /// <summary>
    /// Player number of the other client, which marks the ids of the copy and all that belongs to
    /// her.
    /// </summary>
    const byte Watcher = 9;

    /// <summary>
    /// One network view for each ship, by her id. The weapons' controllers hang on it as sockets.
    /// </summary>
    readonly Dictionary<uint, NetworkView> _Views = [];
    /// <summary>
    /// Shots on their way to the copy, with the frame in which each may arrive.
    /// </summary>
    readonly Queue<(ShootData Shot, int Due)> _UnderWay = [];
    GunDeck? _Deck;
    SphereDistributionConfig? _Directions;
    ShootResponseHandler _Receiver = null!;
    int _Frames, _Sent;

    GunDeck Deck => _Deck!;
    World World => Deck.World;

    public void Dispose() => _Deck?.Dispose();

    /// <summary>
    /// The copy may start and stop turning up to a second late, but must do so in a single movement
    /// and not in jerks between updates.
    /// </summary>
    [Theory]
    [InlineData("weapon_cannon_l_goram")]
    [InlineData("weapon_autocannon_s_pikrel")]
    public void A_turret_turns_as_long_as_its_owners_and_in_one_go(string weapon)
    {
        Start(refit: weapon);
        var own = Deck.Weapon;
        Deck.LookAt(GunDeck.At(140, 200));
        var (turn, seen) = Compare(own, seconds: 20, gun => World.Get<RotationData>(gun).IsMoved);
        AssertAlike(turn, seen, late: 1);
        Assert.Single(seen);
    }

    /// <summary>
    /// Fired by hand, the gun follows the trigger; as an automatic one it has the trigger released
    /// and picks the projectile in the air by itself.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_machine_gun_is_heard_in_the_same_bursts(bool isAutomatic)
    {
        Start(refit: "weapon_autocannon_s_pikrel");
        var group = isAutomatic ? Deck.GroupWith<AutoAimWeaponTag>() : Deck.Group;
        if (isAutomatic)
            Deck.Sight(new Vector3(-50, 20, -20), FocusLayerType.Air, FocusTargetType.Projectile);
        Deck.Trigger = !isAutomatic;
        var (bursts, heard) = Compare(group, seconds: 25, guns => World.Get<MachinegunShootingData>(guns).IsShooting);
        AssertAlike(bursts, heard, late: 0.5f);
        // At least two bursts prove that pauses are heard, and the upper bound that a burst does
        // not break up into single shots.
        Assert.InRange(heard.Count, 2, 10);
    }

    /// <summary>
    /// Without a gun name the ship keeps her usual weapons and fires rockets, which need an enemy
    /// in the sight.
    /// </summary>
    [Theory]
    [InlineData("weapon_cannon_m_tolvar")]
    [InlineData("weapon_cannon_l_goram")]
    [InlineData("weapon_autocannon_s_pikrel")]
    [InlineData(null)]
    public void A_weapon_is_as_loaded_as_its_owners_and_selected_since_its_first_shot(string? gun)
    {
        Start(refit: gun);
        if (gun is null)
        {
            Deck.Sight(new Vector3(0, 0, 100));
            Deck.Select<RocketLauncherTag>();
        }

        Deck.Trigger = true;
        var (loaded, known) = Compare(Deck.Weapon, seconds: 45, World.IsLoaded);
        AssertAlike(loaded, known, late: 0.5f);
        // Two loaded periods or more mean that at least one reload was seen on both sides.
        Assert.InRange(known.Count, 2, 20);
        // The test selects weapons for the player's ship alone, so the copy must have worked out
        // the selection from what reached it.
        Assert.Equal(World.Get<SelectedWeaponGroupData>(Deck.Ship).Id, World.Get<SelectedWeaponGroupData>(CopyOf(Deck.Ship)).Id);
        Assert.True(World.IsEnabled<SelectedWeaponTag>(CopyOf(Deck.Weapon)));
    }

    /// <returns>The periods in which the condition held for the owner's weapon, and for the copy.</returns>
    (List<(float From, float To)> Own, List<(float From, float To)> Copy) Compare(Entity own, float seconds, Func<Entity, bool> isSo)
    {
        var copy = CopyOf(own);
        List<(float From, float To)> owns = [], copies = [];
        // Time is counted in whole frames, so both lists use the same moments.
        for (int frame = 0; frame * GunDeck.Frame < seconds; frame++)
        {
            Step();
            Note(owns, isSo(own), frame * GunDeck.Frame);
            Note(copies, isSo(copy), frame * GunDeck.Frame);
        }

        return (owns, copies);

        // Extends the last period if the condition also held one frame ago, and otherwise opens a
        // new one. True in frames 3, 4 and 6 gives two periods, 3 to 4 and 6 to 6. The limit of
        // one and a half frames leaves room for rounding.
        static void Note(List<(float From, float To)> stretches, bool isSo, float now)
        {
            if (!isSo)
                return;
            if (stretches is [.., var last] && now - last.To < 1.5f * GunDeck.Frame)
                stretches[^1] = (last.From, now);
            else
                stretches.Add((now, now));
        }
    }

    /// <summary>
    /// The copy may never begin before the owner, as it cannot know yet, but may end a little early
    /// or late.
    /// </summary>
    static void AssertAlike(List<(float From, float To)> own, List<(float From, float To)> copy, float late)
    {
        string both = $"{string.Join(' ', own)} and {string.Join(' ', copy)}";
        // Zip stops at the shorter list, so a missing period would go unnoticed without this
        // check.
        Assert.True(own.Count == copy.Count, both);
        Assert.All(own.Zip(copy), pair =>
        {
            Assert.True(pair.Second.From - pair.First.From >= 0 && pair.Second.From - pair.First.From < late, both);
            Assert.True(Math.Abs(pair.Second.To - pair.First.To) < late, both);
        });
    }

    /// <summary>
    /// Must be called first in a test, since Deck and World rest on the field it sets.
    /// </summary>
    void Start(string ship = "tarrick", string? refit = null)
    {
        // The network is added while the deck is being built, so the methods of IPawnNetwork must
        // not rely on Deck.
        _Deck = new GunDeck(ship, refit, battle => battle.Add<IPawnNetwork>(this), "Zeph.Net.Movement");
        Deck.Battle.Load(new TimeSynchronizationService());
        _Receiver = Deck.Battle.Load(new ShootResponseHandler());
        var copy = Deck.Spawn(ship, Watcher, refit);
        // The copy's own count of ammunition must not be what stops her weapons.
        foreach (var weapon in Deck.Battle.ItemsOf(copy))
            World.Get<AmmunitionData>(weapon).Infinity = true;
        for (int frame = 0; frame < 60; frame++)
            Step();
    }

    /// <summary>
    /// A weapon group is found through the copy's ship and its socket group, other entities by
    /// their own id.
    /// </summary>
    Entity CopyOf(Entity own) => World.Has<SocketGroupId>(own)
        ? World.GroupOf(World.Find<GameEntityId>(IdOfCopy(Deck.Battle.IdOf(Deck.Ship))), World.Get<SocketGroupId>(own).Id)
        : World.Find<GameEntityId>(IdOfCopy(Deck.Battle.IdOf(own)));

    /// <summary>
    /// Adding works as long as the player's own ids have zero in the player part; otherwise the sum
    /// would name somebody else.
    /// </summary>
    static uint IdOfCopy(uint id) => id + ((uint)Watcher << GameEntityIdExtension.ShortPlayerIdShift);

    /// <summary>Movement is sent five times a second, and each real shot at once, but the delay of the connection varies.</summary>
    void Step()
    {
        Deck.Battle.Step();
        App.Current.RunFor(GunDeck.Frame);
        uint ship = Deck.Battle.IdOf(Deck.Ship);
        if (++_Frames % 6 == 0)
            _Views[IdOfCopy(ship)].Receive(_Views[ship].TakeNews(), Clock.Current.TickCount);

        // Goes through shots not looked at yet. Fake ones are not sent, nor are those of the copy,
        // which would otherwise come back to her.
        for (; _Sent < Deck.Shots.Count; _Sent++)
        {
            var shot = Deck.Shots[_Sent];
            // The delay is 2, 4 or 6 frames in turn.
            if (!shot.IsFakeShot && shot.ProjectileId.GetShortPlayerId() != Watcher)
                _UnderWay.Enqueue((shot, _Frames + 2 + _Sent % 3 * 2));
        }

        // Only the head of the queue is examined, so shots arrive in order: one due in frame 13
        // waits behind one due in frame 16.
        while (_UnderWay.TryPeek(out var next) && next.Due <= _Frames)
            Tell(_UnderWay.Dequeue().Shot);
    }

    /// <summary>
    /// Hands the shot to the receiver as if the other client had fired it. Only the projectile's id
    /// is changed; the time stays that of the real shot.
    /// </summary>
    void Tell(ShootData shot)
    {
        var told = new ShootData
        {
            Position = shot.Position,
            Rotation = shot.Rotation,
            ShootTimestamp = shot.ShootTimestamp,
            ProjectileId = IdOfCopy(shot.ProjectileId),
            AttachedData = shot.AttachedData,
        };
        _Receiver.MessageReceived(new ShootMessageResponse { Data = told }, default);
    }

    ShipNetworkController IPawnNetwork.GetShipNetwork(uint id)
    {
        // The copy lies where it is, and not in the ship.
        var pawn = new ShipNetworkController();
        // Kept for the copy too, so that news can be received and her weapons find their sockets,
        // although she herself is given a controller that nothing feeds.
        _Views[id] = new NetworkView(pawn);
        return id.GetShortPlayerId() == Watcher ? new ShipNetworkController() : pawn;
    }

    /// <summary>
    /// The ship's view must exist already, so GetShipNetwork has to be called for her first. The
    /// table of directions is loaded once and shared.
    /// </summary>
    WeaponNetworkController IPawnNetwork.GetWeaponNetwork(uint weaponId, uint pawnId)
    {
        _Directions ??= Resources.Load<SphereDistributionConfig>("Config/SphereDistributionConfig")!;
        return _Views[pawnId].GetOrAddSocket(weaponId, () => new WeaponNetworkController(_Directions));
    }

    SubmarineNetworkController IPawnNetwork.GetSubmarineNetwork(uint id) => throw new NotSupportedException();
    HelicopterNetworkController IPawnNetwork.GetHelicopterNetwork(uint id) => throw new NotSupportedException();
    AirplaneNetworkController IPawnNetwork.GetAirplaneNetwork(uint id) => throw new NotSupportedException();
    LandingVehicleNetworkController IPawnNetwork.GetLandingVehicleNetwork(uint id) => throw new NotSupportedException();
    HelicopterLandingLauncherNetworkController IPawnNetwork.GetHelicopterLandingLauncherNetwork(uint launcherId, uint pawnId) =>
        throw new NotSupportedException();
}
