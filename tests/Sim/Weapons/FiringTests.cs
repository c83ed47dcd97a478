/*
 * Checks the way from a held trigger to the shots on the bus: rate of fire, magazines and reloads,
 * volleys, bursts, ammunition and the release of timed shots. Nearly every test builds its own
 * GunDeck, sets deck.Trigger, lets frames pass and examines deck.Shots, which collects each
 * published ShootData. Most start from Aimed, where one turret bears, so that the shots counted
 * are those of a single gun. Group, Weapon and Status follow the current selection, so tests that
 * change it fetch what they need beforehand.
 */
using Quill.Protocol;
using Quill.Protocol.Messages;
using Quill.Protocol.Snapshots;
using Zeph.Signals;
using Zeph.Weapons.Firing;

namespace Zeph.Tests.Weapons;

public sealed class FiringTests
{
    /// <summary>
    /// As a refit, each takes the place of the weapons in the sockets of group 0.
    /// </summary>
    const string VolleyGun = "weapon_cannon_l_goram", MachineGun = "weapon_autocannon_s_pikrel";

    /// <summary>
    /// Fixed results tie the roll to the time and the id alone, so a change to the formula shows up
    /// here. Negative times are valid, down to int.MinValue.
    /// </summary>
    [Theory]
    [InlineData(0, 0u, 0.3142056f)]
    [InlineData(1, 1u, 0.0786598f)]
    [InlineData(-1000, 0u, 0.4978424f)]
    [InlineData(int.MinValue, int.MaxValue, 0)]
    public void The_random_number_of_a_shot_is_the_same_everywhere(int roomTime, uint gameId, float expected) =>
        Assert.Equal(expected, ShotRoll.Of(new ServerTime { RoomTimestamp = roomTime }, gameId), tolerance: 1e-6f);

    [Fact]
    public void A_held_trigger_empties_the_magazine_at_the_guns_rate_and_goes_on_after_the_reload()
    {
        using var deck = Aimed();
        var timers = deck.World.Get<RechargingData>(deck.Weapon);
        // The longest wait between being ready and firing, with two frames to spare for rounding
        // to whole steps.
        float delay = deck.World.Get<ShootDelayData>(deck.Weapon).MaxDelay + 2 * GunDeck.Frame;
        var pulses = deck.Battle.Listen<HapticFeedbackSignal>();
        var launches = deck.Battle.Listen<LaunchWeaponSignal>();
        Assert.Equal(WeaponStatus.Ready, deck.Status);

        deck.Trigger = true;
        Assert.InRange(deck.RunUntil(() => deck.Shots.Count == 1), 0, delay);
        Assert.Equal(WeaponStatus.Active, deck.Status);
        // RunUntil counts from its own start, here the first shot, so the result is the gap
        // between the two. Less the cooldown, just the preparation delay may remain.
        Assert.InRange(deck.RunUntil(() => deck.Shots.Count == 2) - timers.ShootCooldownTime, -0.01f, delay);
        Assert.Equal(WeaponStatus.Reloading, deck.Status);
        Assert.Equal(1, deck.World.Get<WeaponGroupStatusData>(deck.Group).CurrentValueNormalized);
        // Both shots give a pulse, but together they count as one launch.
        Assert.Equal((2, 1), (pulses.Count, launches.Count));
        Assert.InRange(deck.RunUntil(() => deck.Shots.Count == 3) - timers.RechargeCooldownTime, -0.01f, delay);
    }

    [Fact]
    public void A_volley_outlasts_trigger_and_selection_and_leaves_by_each_muzzle_in_turn()
    {
        using var deck = Aimed(VolleyGun);
        // Taken now, because deck.Weapon is a different gun once the rocket launcher is selected.
        uint gun = deck.Battle.IdOf(deck.Weapon);
        deck.Trigger = true;
        // The press lasts a single frame, and that must be enough for the whole volley.
        deck.Battle.Step();
        deck.Trigger = false;
        deck.Select<RocketLauncherTag>();
        deck.LookAt(GunDeck.At(bearing: 60, distance: 100));
        deck.Run(30);

        // One shell per muzzle, in the order 1, 2, 3, each with the id that follows its muzzle's
        // own. Exactly three are expected after 30 seconds, so no second volley may start.
        uint[] expected = [.. new byte[] { 1, 2, 3 }.Select(muzzle => GameEntityIdExtension.GenerateMuzzleGameId(gun, muzzle) + 1)];
        Assert.Equal(expected, deck.Shots.Select(shot => shot.ProjectileId));
        // The shells still leave dead ahead although the sight has moved to 60 degrees. DeltaAngle
        // lets 359.9 count as -0.1.
        Assert.All(deck.Shots, shot => Assert.InRange(Maths.DeltaAngle(0, shot.Rotation.y), -0.7f, 0.7f));
        var listed = deck.World.Buffer<PawnShootPivotSource>(deck.Ship).Select(muzzle => muzzle.GameId);
        Assert.All(expected, id => Assert.Contains(id.GetMuzzleId(), listed));
    }

    [Fact]
    public void A_held_trigger_fires_on_with_the_next_gun_but_a_heavy_missile_waits_for_a_press_of_its_own()
    {
        using var deck = new GunDeck("drakmoor");
        // Reads the ship's own fire order, which can be false while the player's input is still
        // held.
        bool IsTriggered() => deck.World.Get<FireData>(deck.Ship).Fire;
        deck.Trigger = true;
        deck.Select<MachinegunTag>();
        Assert.True(IsTriggered());
        deck.Select<RocketLauncherTag>();
        Assert.False(IsTriggered());

        deck.Trigger = false;
        // The release needs a frame of its own. Without it the systems would see one unbroken
        // press and the missile would go on waiting.
        deck.Battle.Step();
        deck.Trigger = true;
        deck.Battle.Step();
        Assert.True(IsTriggered());

        deck.Select<MachinegunTag>();
        Assert.True(IsTriggered());
        // The earlier press on this group does not carry over, so coming back with the trigger
        // held needs a new one.
        deck.Select<RocketLauncherTag>();
        Assert.False(IsTriggered());
    }

    [Theory]
    [InlineData("another group")]
    [InlineData("the end of the match")]
    [InlineData("death")]
    [InlineData("a take-off")]
    public void Even_with_the_trigger_held_a_burst_ends_upon(string cause)
    {
        using var deck = Aimed(MachineGun);
        // Kept because deck.Group changes in the case that selects another group, while the check
        // at the end concerns this one.
        var group = deck.Group;
        deck.Trigger = true;
        deck.Run(1);
        Assert.True(deck.World.Get<MachinegunShootingData>(group).IsShooting);

        Action happen = cause switch
        {
            "another group" => deck.Select<RocketLauncherTag>,
            "the end of the match" => () => deck.Enter(GameState.Finished),
            "death" => () => deck.Battle.Report(deck.Battle.IdOf(deck.Ship), health: 0),
            _ => () => deck.World.Add<TakeOffData>(deck.Ship),
        };
        happen();
        // Shots already on their way may still come out in this tenth of a second. After the list
        // is cleared none may follow, not even from a newly selected group.
        deck.Run(0.1f);
        deck.Shots.Clear();
        deck.Run(2);

        Assert.Empty(deck.Shots);
        Assert.False(deck.World.Get<MachinegunShootingData>(group).IsShooting);
    }

    [Fact]
    public void Fake_shots_fill_the_pauses_and_never_take_the_place_of_a_real_one()
    {
        using var deck = Aimed(MachineGun);
        int size = deck.World.Get<WeaponMagasinData>(deck.Weapon).MagasinSize;
        deck.Trigger = true;
        deck.RunUntil(() => deck.Shots.Count == size + 2);

        // Real and fake shots alternate, starting with a real one: indices 0, 2 and 4 are real, 1
        // and 3 fake.
        Assert.Equal(Enumerable.Range(0, size + 2).Select(number => number % 2 == 1), deck.Shots.Select(shot => shot.IsFakeShot));
    }

    [Fact]
    public void A_reload_asked_for_while_a_shot_is_prepared_fires_nothing_and_loses_the_rounds_left()
    {
        using var deck = Aimed();
        // Replaces the endless ammunition that GunDeck hands out, so that the reserve can be
        // counted.
        deck.World.Get<AmmunitionData>(deck.Weapon) = new AmmunitionData { AmmunitionCount = 3 };
        // The magazine is still full, so this request must not hold up the shot expected within a
        // second.
        deck.World.RechargeWeaponGroup(deck.Group);
        deck.Trigger = true;
        deck.RunUntil(() => deck.Shots.Count == 1, longest: 1);
        deck.Trigger = false;
        deck.Run(2);

        var launches = deck.Battle.Listen<LaunchWeaponSignal>();
        // Puts the gun by hand 0.2 seconds before a shot, so that the reload request arrives
        // during the preparation.
        deck.World.Get<ShootingStatusData>(deck.Weapon).ShootPreparation = true;
        deck.World.Get<ShootDelayData>(deck.Weapon).Delay = 0.2f;
        deck.World.RechargeWeaponGroup(deck.Group);
        deck.Run(4);
        deck.World.RechargeWeaponGroup(deck.Group);
        deck.Run(1.1f);

        Assert.Single(deck.Shots);
        Assert.Empty(launches);
        // The shot leaves one round of two. The reload discards it and takes two from the reserve,
        // 3 - 2 = 1; keeping it would leave 2. The last request finds a full magazine and costs
        // nothing.
        Assert.Equal(2, deck.World.Get<WeaponMagasinData>(deck.Weapon).CurrentMagasin);
        Assert.Equal(1, deck.World.Get<AmmunitionData>(deck.Weapon).AmmunitionCount);
    }

    [Fact]
    public void A_gun_fires_all_of_its_reserve_and_then_says_that_it_is_empty()
    {
        using var deck = Aimed();
        foreach (var gun in deck.WeaponsOf(deck.Group))
            deck.World.Get<AmmunitionData>(gun) = new AmmunitionData { AmmunitionCount = 3 };
        deck.Trigger = true;
        deck.Run(30);

        // Two rounds in the magazine and three in reserve, so the last reload brings just one and
        // must still be fired.
        Assert.Equal(2 + 3, deck.Shots.Count);
        Assert.Equal(WeaponStatus.NoAmmo, deck.Status);
    }

    [Fact]
    public void A_listener_that_fails_hears_each_shot_once()
    {
        using var deck = Aimed();
        // The exception must neither keep the shots from the deck's own listener nor cause one to
        // be sent again. Two shots leave a single error in the log.
        deck.Battle.Bus.Subscribe<ShootData>(_ => throw new InvalidOperationException("Out of order."), this);
        deck.Trigger = true;
        deck.Run(3);

        Assert.Equal(2, deck.Shots.Count);
        Assert.Contains("ShootData", Assert.Single(deck.Battle.Log.Errors));
    }

    /// <summary>
    /// Times behave as milliseconds: 100 ahead is due in the fourth frame of 1/30 s. From
    /// int.MaxValue - 10 the same sum wraps to a negative number, so the order must come from the
    /// difference. A shot 5 seconds late still goes out, but one a minute ahead is dropped at once
    /// with a warning.
    /// </summary>
    [Theory]
    [InlineData(0, -5000, 1, true)]
    [InlineData(0, 100, 4, true)]
    [InlineData(int.MaxValue - 10, 5, 1, true)]
    [InlineData(int.MaxValue - 10, 100, 4, true)]
    [InlineData(0, 60_000, 1, false)]
    public void A_shot_is_released_when_its_time_has_come_unless_that_is_absurd(int now, int ahead, int frames, bool isReleased)
    {
        using var deck = new GunDeck();
        deck.Battle.Now = now;
        var shot = deck.World.Create(new ShootIntentionData { ShootTimestamp = unchecked(now + ahead) });

        // With frames at 1 this runs no step, and the check sees the shot as it was created.
        deck.Battle.Step(frames - 1);
        Assert.False(deck.World.Has<RemoveTag>(shot));
        deck.Battle.Step();
        Assert.True(deck.World.Has<RemoveTag>(shot));
        Assert.Equal(isReleased, deck.World.Has<ShootHappendTag>(shot));
        Assert.Equal(isReleased ? 0 : 1, deck.Battle.Log.Warnings.Count);
    }

    /// <summary>Dead ahead, where only the fore turret bears.</summary>
    static GunDeck Aimed(string? refit = null)
    {
        var deck = new GunDeck(refit: refit);
        // Gives the turrets time to settle on the point ahead that GunDeck looks at from the
        // start, so that measured waits contain no turning. The caller disposes of the deck.
        deck.Run(2);
        return deck;
    }
}
