/*
 * Feeds shots, hits and lists of mines from the room into the message handlers and checks what the
 * local battle makes of them. ShotOf spawns a foreign ship and aims its gun, HitOf builds the
 * matching report, and Receive synchronises the clock before passing a message to its handler. The
 * tests share one FiringRange and one clock service through fields, which xUnit creates anew for
 * each test. Time must then run for the effects to show, as a report can name a moment that is
 * still to come.
 */
using Quill.Messaging;
using Quill.Protocol;
using Quill.Protocol.Messages;
using Vantor.Entities;
using Zeph.Net;
using Zeph.Net.Shooting;
using Zeph.Signals;

namespace Zeph.Tests.Projectiles;

/// <summary>Another client's ship, 100 m to the north, shoots at the player's.</summary>
public sealed class RemoteShotTests : IDisposable
{
    readonly FiringRange _Range = new();
    readonly TimeSynchronizationService _Clock;

    /// <summary>
    /// The service is loaded into the battle before any message arrives, because Receive goes
    /// through it each time.
    /// </summary>
    public RemoteShotTests() => _Clock = _Range.Battle.Load(new TimeSynchronizationService());

    World World => _Range.World;

    public void Dispose() => _Range.Dispose();

    [Fact]
    public void A_rapid_fire_guns_shot_brings_its_fake_ones_and_none_goes_back_to_the_room()
    {
        var shot = ShotOf("autocannon_s_pikrel", out var gun);
        var played = _Range.Battle.Listen<ShootData>();
        Receive(new ShootResponseHandler(), new ShootMessageResponse { Data = shot });
        App.Current.RunFor(2);

        int fakes = _Range.Gunner.ItemOf(gun).Stats.FakeShotCount;
        // Without this check a gun that has no fake shots would pass the next line with nothing to
        // compare.
        Assert.True(fakes > 0);
        // The real shot comes first and the fake ones follow.
        Assert.Equal([false, .. Enumerable.Repeat(true, fakes)], played.Select(one => one.IsFakeShot));
        // Sorting without duplicates must change nothing, so the times strictly rise: 100, 150,
        // 150 would fail.
        Assert.Equal(played.Select(one => one.ShootTimestamp).Distinct().Order(), played.Select(one => one.ShootTimestamp));
        Assert.Empty(_Range.Battle.Sent);
    }

    [Fact]
    public void Every_shot_gives_its_ship_away_a_little_more()
    {
        var shot = ShotOf("cannon_m_tolvar", out var gun);
        float fee = World.Get<VisibilityShotFeeData>(gun).Value;
        Assert.InRange(fee, 0.001f, 0.5f);

        Receive(new ShootResponseHandler(), new ShootMessageResponse { Data = shot });
        // The second shot is aimed with the same gun, since ShotOf would bring a second ship and
        // the fee would be split between two.
        Receive(new ShootResponseHandler(), new ShootMessageResponse { Data = _Range.Gunner.Aim(gun, new Vector3(0, 0, -150)) });

        Assert.Equal(2 * fee, World.Get<DetectionFeeData>(World.CarrierOf(gun)).Value);
    }

    [Fact]
    public void An_unreadable_shot_of_a_rapid_fire_gun_logs_one_line_and_brings_no_fake_ones()
    {
        var shot = ShotOf("autocannon_s_pikrel", out _);
        Receive(new ShootResponseHandler(), new ShootMessageResponse { Data = shot });
        // Two seconds let the fake shots of the good message play out, so none is left to mix with
        // those of the next one.
        App.Current.RunFor(2);

        shot.Position = new Vector3(float.NaN);
        Receive(new ShootResponseHandler(), new ShootMessageResponse { Data = shot });
        App.Current.RunFor(2);
        // One warning for the broken shot as a whole: fake shots made from it would have added
        // lines of their own.
        Assert.Single(_Range.Battle.Log.Warnings);
    }

    [Fact]
    public void The_echo_of_an_own_shot_is_not_played_again()
    {
        var played = _Range.Battle.Listen<ShootSignal>();
        // The weapon belongs to the player's own ship, so the message is the room's echo of a
        // local shot.
        Receive(new ShootResponseHandler(), new ShootMessageResponse { Data = _Range.Gunner.Aim(_Range.Weapon, Vectors.Forward * 90) });
        Assert.Empty(played);
    }

    [Theory, InlineData(-50), InlineData(400)]
    public void A_reported_hit_ends_the_shell_there_and_hurts_once_at_its_time(int ahead)
    {
        var shot = ShotOf("cannon_m_tolvar", out _);
        Receive(new ShootResponseHandler(), new ShootMessageResponse { Data = shot });
        _Range.Run(0.3f);
        // The hit's time is counted from now, after the run: 50 ms ago or 400 ms ahead.
        var report = HitOf(shot, ahead);
        Receive(new HitResponseHandler(), report);
        _Range.Step();
        // A hit that is already due costs its 100 at the first step, one that lies ahead costs
        // nothing yet.
        Assert.Equal(ahead > 0 ? 1000 : 900, _Range.Battle.Health(_Range.Ship).RawHealth);

        // For the future hit the shell has to fly on for 0.4 s; for the past one it ends at once.
        Assert.Equal(Math.Max(ahead, 0) / 1000f, _Range.Finish(), 0.1f);
        // The same report comes again, and the health must stay at 900 rather than drop to 800.
        Receive(new HitResponseHandler(), report);
        _Range.Finish();
        Assert.Equal(900, _Range.Battle.Health(_Range.Ship).RawHealth);
        // The reported position is relative to the victim, and the player's ship stands at the
        // origin, so the world position has the same numbers.
        Assert.InRange(Vector3.Distance(Assert.Single(_Range.Hits).HitPosition, new Vector3(1, 1, 3)), 0, 0.3f);
    }

    /// <summary>
    /// The array lists the announcements expected: one ordinary, one critical when a sector
    /// detonated, and none for a ricochet.
    /// </summary>
    [Theory]
    [InlineData(false, HitMessageData.NoDetonation, new[] { false })]
    [InlineData(false, 1, new[] { true })]
    [InlineData(true, HitMessageData.NoDetonation, new bool[0])]
    public void A_reported_hit_is_announced_as_what_it_was(bool isRicochet, byte detonatedSector, bool[] crits)
    {
        var heard = _Range.Battle.Listen<DamageSignal>();
        var report = HitOf(ShotOf("cannon_m_tolvar", out _), ahead: 0);
        report.Data.IsRicochet = isRicochet;
        report.Data.DetonatedSector = detonatedSector;
        Receive(new HitResponseHandler(), report);
        _Range.Finish();
        Assert.Equal(crits, heard.Select(damage => damage.IsCrit));
    }

    [Theory, InlineData(-50), InlineData(400)]
    public void A_shell_for_a_ship_that_has_just_sunk_ends_on_the_wreck_and_not_in_the_middle_of_the_map(int ahead)
    {
        var victim = _Range.Target(north: 100, east: 150, team: 0, heading: 0);
        // Id and place are read while the ship still exists; after the sinking there is nothing
        // left to ask.
        var (id, place) = (_Range.Battle.IdOf(victim), _Range.PositionOf(victim));
        // Only the gun is wanted here. The shot is aimed anew below, at the place of the wreck.
        ShotOf("cannon_m_tolvar", out var gun);
        _Range.Battle.Report(id, health: 0);
        _Range.Run(0.1f);

        var shot = _Range.Gunner.Aim(gun, place.WithY(0.5f));
        Receive(new ShootResponseHandler(), new ShootMessageResponse { Data = shot });
        _Range.Run(0.3f);
        var report = HitOf(shot, ahead);
        report.Data.HitDamages[0].VictimId = id;
        Receive(new HitResponseHandler(), report);
        _Range.Finish();
        // The wreck lies about 180 m from the origin, so a distance under 15 m rules out that the
        // relative position was taken for a world one.
        Assert.InRange(Vector3.Distance(Assert.Single(_Range.Hits).HitPosition, place), 0, 15);
    }

    [Fact]
    public void A_hit_that_overtakes_its_shot_is_shown_by_a_projectile_that_is_only_seen()
    {
        // No shot was received before, so the handler has to make a projectile just to show the
        // hit. The damage still counts.
        Receive(new HitResponseHandler(), HitOf(ShotOf("cannon_m_tolvar", out _), ahead: 0));
        Assert.True(World.Has<OnlyViewTag>(_Range.Projectile));
        _Range.Finish();
        Assert.Equal(900, _Range.Battle.Health(_Range.Ship).RawHealth);
    }

    [Fact]
    public void A_hit_with_a_normal_beyond_the_table_is_dropped_with_one_line()
    {
        var report = HitOf(ShotOf("cannon_m_tolvar", out _), ahead: 0);
        report.Data.HitNormalCompressed = byte.MaxValue;
        Receive(new HitResponseHandler(), report);
        // The message is refused before a hit comes into the world, not after.
        Assert.False(World.Any<HitData>());
        Assert.Single(_Range.Battle.Log.Warnings);
    }

    [Fact]
    public void The_mines_become_those_that_the_room_knows_even_if_their_ship_comes_later_or_has_sunk()
    {
        var layer = _Range.Target(100, weapon: "mine_s_urchel");
        var weapon = _Range.Gunner.WeaponsOf(layer, "mine")[0];
        ShootData[] laid = [.. Enumerable.Range(0, 2).Select(_ => _Range.Gunner.Aim(weapon, Vector3.Zero))];
        Array.ForEach(laid, mine => _Range.Gunner.Fire(mine));
        _Range.Run(5);
        Assert.Equal(laid.Select(mine => mine.ProjectileId), Mines());

        var unseen = _Range.Gunner.Aim(weapon, Vector3.Zero);
        // Raising the player's part of the id by one makes the mine belong to a ship that is not
        // in the battle yet.
        unseen.ProjectileId += 1u << GameEntityIdExtension.ShortPlayerIdShift;
        Receive(new ShootResponseHandler(), new ShootMessageResponse { Mines = [laid[0], unseen] });
        _Range.Run(0.2f);
        // The room's list decides: the second mine laid is not on it and disappears, while the
        // unknown one waits for its ship.
        Assert.Equal([laid[0].ProjectileId], Mines());
        // The next ship spawned is the missing owner, and its arrival lets the waiting mine appear
        // without a new message.
        _Range.Target(200, weapon: "mine_s_urchel");
        _Range.Run(0.2f);
        Assert.Equal([laid[0].ProjectileId, unseen.ProjectileId], Mines());

        _Range.Battle.Report(_Range.Battle.IdOf(layer), health: 0);
        _Range.Run(0.2f);
        // The list comes again after the first owner has sunk, and must neither remove nor double
        // that ship's mine.
        Receive(new ShootResponseHandler(), new ShootMessageResponse { Mines = [laid[0], unseen] });
        _Range.Run(0.2f);
        Assert.Equal([laid[0].ProjectileId, unseen.ProjectileId], Mines());

        IEnumerable<uint> Mines() => World.Each<NavalMineProjectileTag, GameEntityId>().ToList().Select(_Range.Battle.IdOf).Order();
    }

    [Fact]
    public void A_mine_that_burst_here_while_the_line_was_down_can_still_hurt_if_the_room_has_it()
    {
        var shots = _Range.Battle.Get<ShootService>();
        var mine = _Range.Gunner.Aim(_Range.Gunner.WeaponsOf(_Range.Target(100, weapon: "mine_s_urchel"), "mine")[0], Vector3.Zero);
        // Marks the mine as if its hit had been played and sent from here. Being on the room's
        // list must clear both marks, or a later burst would be ignored.
        shots.SetHitHandled(mine.ProjectileId);
        shots.SetHitSent(mine.ProjectileId);
        Receive(new ShootResponseHandler(), new ShootMessageResponse { Mines = [mine] });
        Assert.False(shots.IsHitHandled(mine.ProjectileId) || shots.IsHitSent(mine.ProjectileId));
    }

    [Fact]
    public void A_mine_whose_number_the_room_has_for_another_place_is_laid_there_and_only_once()
    {
        var mine = _Range.Gunner.Aim(_Range.Gunner.WeaponsOf(_Range.Target(100, weapon: "mine_s_urchel"), "mine")[0], Vector3.Zero);
        _Range.Gunner.Fire(mine);
        _Range.Run(5);
        var laid = Mine();
        Receive(new ShootResponseHandler(), new ShootMessageResponse { Mines = [mine] });
        _Range.Run(0.2f);
        // With the place unchanged the very same entity must survive, not a new one in its stead.
        Assert.Equal(laid, Mine());

        // The list now puts the mine 20 m further east, and then the same mine arrives as a fresh
        // shot. It has to move once and not be doubled.
        mine.Position = (Vector3)mine.Position + new Vector3(20, 0, 0);
        Receive(new ShootResponseHandler(), new ShootMessageResponse { Mines = [mine] });
        _Range.Run(0.2f);
        Receive(new ShootResponseHandler(), new ShootMessageResponse { Data = mine });
        _Range.Run(0.2f);
        Assert.InRange(World.PositionOf(Mine()).X - ((Vector3)mine.Position).X, -1, 1);

        // Single throws when there are two mines or none, so each call also checks the number.
        Entity Mine() => World.Each<NavalMineProjectileTag>().ToList().Single();
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_mine_that_is_both_news_and_on_the_rooms_list_in_one_frame_is_laid_once(bool listFirst)
    {
        var mine = _Range.Gunner.Aim(_Range.Gunner.WeaponsOf(_Range.Target(100, weapon: "mine_s_urchel"), "mine")[0], Vector3.Zero);
        ShootMessageResponse[] received = [new() { Mines = [mine] }, new() { Data = mine }];
        // Both orders are tried, because neither message may rely on the other having been handled
        // first.
        foreach (var message in listFirst ? received : received.Reverse())
            Receive(new ShootResponseHandler(), message);
        _Range.Run(0.2f);
        Assert.Single(World.Each<NavalMineProjectileTag>().ToList());
    }

    /// <summary>The shot is aimed far over the player's ship.</summary>
    ShootData ShotOf(string weapon, out Entity gun)
    {
        // Each call spawns another ship, so a test that needs a second shot from the same gun
        // takes the out parameter and aims again itself.
        gun = _Range.Gunner.WeaponsOf(_Range.Target(100, weapon: weapon), weapon)[0];
        // From 100 m north to 150 m south, the shell passes the player's ship without striking,
        // which leaves the reported hits as the only source of damage.
        return _Range.Gunner.Aim(gun, new Vector3(0, 0, -150));
    }

    /// <summary>
    /// The victim is the player's ship with 100 damage, hence the 900 that the tests expect. The
    /// time is fixed when this is called, so let the battle run first if the hit should count from
    /// later.
    /// </summary>
    HitMessageResponse HitOf(ShootData shot, int ahead) => new()
    {
        Data = new HitMessageData
        {
            ProjectileId = shot.ProjectileId,
            ShootTimestamp = shot.ShootTimestamp,
            HitTimestamp = _Range.Battle.Now + ahead,
            Position = new Vector3(1, 1, 3),
            RelativeHit = true,
            HitPhysicsCategoryCompressed = PhysicsCategoryConfig.Comperpess(PhysicsCategoryConfig.Ship),
            DetonatedSector = HitMessageData.NoDetonation,
            HitDamages = [new HitDamage { VictimId = _Range.Battle.IdOf(_Range.Ship), DamageAmount = 100 }],
        },
    };

    void Receive<T>(MessageHandler<T> handler, T message) where T : class
    {
        _Clock.SynchronizeTime();
        // The service gets as many answers as it asks questions, all with the battle's present
        // time, so the offset between room and client comes out as none.
        for (int answer = 0; answer < TimeSynchronizationService.Questions; answer++)
            _Clock.OnServerTimestampUpdate(_Range.Battle.Now, Clock.Current.UtcNow, _Range.Battle.Now);
        // The clock's own requests are taken out, so that tests which look at Sent see only what
        // the message caused.
        _Range.Battle.Sent.RemoveAll(sent => sent is FetchTimestamp);
        _Range.Battle.Load(handler).MessageReceived(message, default);
    }
}
