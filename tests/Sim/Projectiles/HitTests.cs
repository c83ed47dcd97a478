/*
 * Checks what happens when a projectile meets water, land, ships or a burst radius: which target
 * is recorded, what damage is dealt and which messages go to the room. Hits holds the impacts,
 * Reports the hit messages sent, and Battle.Health the effect on a ship, so a test can tell an
 * impact that counts from one that does not. Chances are set to 1 and resistances cleared before
 * firing, which makes random effects certain. Several tests move a ship back into place in each
 * frame, because the simulation would otherwise shift it during the flight.
 */
using Quill.Protocol;
using Quill.Protocol.Messages;
using Vantor.Bodies;
using Vantor.Entities;

namespace Zeph.Tests.Projectiles;

public sealed class HitTests
{
    [Theory, InlineData(16), InlineData(50)]
    public void A_shell_that_strikes_the_waterline_leaves_one_hit_and_the_room_hears_of_it(int frame)
    {
        using var firing = new FiringRange();
        var enemy = firing.Target(100);
        var falling = Rotations.Euler(30, 0, 0).Forward();
        // The start moves back by 0.21 m per shot, from 20 m to almost 24 m, so the frame boundary
        // falls at a different point around the waterline each time. Hull and water lie close
        // together there, and a single distance could pass by luck.
        const int Shots = 20;
        for (int shot = 0; shot < Shots; shot++)
        {
            firing.FireFrom(new Vector3(0, -0.3f, 100) - falling * (20 + 0.21f * shot), falling);
            firing.Finish(frame);
        }

        // The ship must be the target in all the hits, in order, with no entry for the water among
        // them.
        Assert.Equal(Enumerable.Repeat(enemy, Shots), firing.Hits.Select(hit => hit.Target));
        Assert.Equal(Shots, firing.Reports.Count);
    }

    [Theory, InlineData(3), InlineData(30), InlineData(90)]
    public void A_miss_ends_where_it_enters_the_water_and_needs_no_report(float dive)
    {
        using var firing = new FiringRange("autocannon_s_pikrel");
        var direction = Rotations.Euler(dive, 0, 0).Forward();
        // The start is found by going back 50 m from the wanted entry point along the line of
        // fire. A dive of 30 degrees starts 25 m up, one of 3 degrees only about 2.6 m.
        var entry = new Vector3(40, 0, 90);
        firing.FireFrom(entry - direction * 50, direction);
        firing.Finish();

        var hit = Assert.Single(firing.Hits);
        Assert.Equal(PhysicsCategoryConfig.Ocean, hit.HitPhysicsCategory);
        Assert.InRange(Vector3.Distance(entry, hit.HitPosition), 0, 1.2f);
        // Hitting the water is recorded locally as a hit, but without a victim nothing is sent.
        Assert.Empty(firing.Reports);
    }

    [Theory, InlineData("mortar_m_lobrick", 0), InlineData("mortar_m_sturmag", -4.8f)]
    public void A_mortar_shell_that_falls_beside_a_ship_or_a_dived_boat_still_hurts_her(string weapon, float height)
    {
        const float Wide = 6;
        using var firing = new FiringRange(weapon);
        var enemy = firing.Target(150);
        // Copying the transform keeps the ship's rotation and changes just the position. At -4.8
        // the target lies below the surface.
        var place = firing.World.Get<TransformData>(enemy) with { Position = new Vector3(0, height, 150) };
        // The aim point is on the surface, 6 m north of the ship, so only the burst can reach her.
        firing.Gunner.Fire(firing.Weapon, place.Position.WithY(0) + Wide * Vectors.Forward, enemy);
        firing.Finish(eachFrame: () => firing.World.Place(enemy, place));

        // Between 30% and 90% of the damage means splash: a direct hit would give the full amount,
        // a miss no report.
        Assert.InRange(Assert.Single(firing.Reports).HitDamages[0].DamageAmount, 0.3f * firing.Damage, 0.9f * firing.Damage);
    }

    [Fact]
    public void Point_defence_strikes_a_rocket_that_flies_past_it()
    {
        using var firing = new FiringRange("aa_s_phalanx");
        var enemy = firing.Target(250, east: 60, weapon: "missile_m_harpoon");
        var ally = firing.Target(-60, east: 45, team: 0);
        firing.Gunner.Fire(firing.Gunner.WeaponsOf(enemy, "missile")[0], firing.PositionOf(ally), ally);

        var muzzle = new Vector3(0, 5, 0);
        int shots = 0;
        for (float seconds = 0; seconds < 15; seconds += 0.2f)
        {
            firing.Run(0.2f, milliseconds: 20);
            // There is no rocket before it spawns and after it is shot down, so a null entity is
            // an expected result here and the round is skipped.
            var rocket = firing.World.First(Query.All<RocketProjectileTag, RealTag>());
            var way = rocket.IsNull ? default : firing.PositionOf(rocket) - muzzle;
            // Beyond 80 m the gun holds its fire, and those rounds do not count as shots.
            if (rocket.IsNull || way.Length() > 80)
                continue;

            const float Speed = 180;
            // Aims ahead by the time the shell needs to the rocket's present place. At 60 m that
            // is 60 / 180 = 0.33 s, so a rocket doing 90 m/s is led by 30 m.
            firing.FireFrom(muzzle, (way + firing.World.Get<VelocityData>(rocket).Velocity * (way.Length() / Speed)).Normalized());
            shots++;
        }

        // Only reports with exactly this gun's damage count, which leaves out a hit by the rocket
        // itself.
        int struck = firing.Reports.Count(report => report.HitDamages[0].DamageAmount == firing.Damage);
        // At least 60% must strike: 12 of 20 shots, for instance.
        Assert.InRange(struck, 0.6f * shots, shots);
    }

    [Fact]
    public void Land_and_allies_stop_a_shell_but_the_own_hull_and_escort_do_not()
    {
        using var firing = new FiringRange();
        var rock = firing.World.Create(new TransformData(new Vector3(30, 0, 20)));
        firing.World.Add(rock, new BodyCollider(ColliderShape.Sphere(5), new CollisionFilter(PhysicsCategoryConfig.Ground)));
        var (escort, ally) = (firing.Target(14, team: 0), firing.Target(20, team: 0));
        // The group number in the id is what sets the escort apart from the other friendly ship,
        // which keeps the id it was spawned with.
        firing.World.Add(escort, new GameEntityId { Id = GameEntityIdExtension.GenerateGameEntityId(0, groupNumber: 1, 0, 0, 0) });
        firing.FireFrom(new Vector3(30, 2, 0), Vectors.Forward);
        firing.Finish();
        // Starting 12 m behind the player's ship, the shell passes through her, then reaches the
        // escort at 14 m and the ally at 20 m.
        firing.FireFrom(new Vector3(0, 1, -12), Vectors.Forward);
        firing.Finish();

        Assert.Equal([rock, ally], firing.Hits.Select(hit => hit.Target));
        // The ally stops the shell, yet takes no damage from it.
        Assert.Equal(1000, firing.Battle.Health(ally).RawHealth);
    }

    [Fact]
    public void A_rocket_that_comes_in_does_not_set_off_a_heavy_one_on_its_deck()
    {
        using var firing = new FiringRange("missile_l_colvane");
        var enemy = firing.Target(north: 0, east: 200, weapon: "missile_m_harpoon");
        firing.Gunner.Fire(firing.Gunner.WeaponsOf(enemy, "missile")[0], Vector3.Zero, firing.Ship);
        // Stepping comes before the test, since the rocket must exist before its position can be
        // read. The loop ends once it is within 30 m of the player's ship.
        do
            firing.Step();
        while (firing.PositionOf(firing.Projectile).Length() > 30);
        // Fired now, the heavy rocket is still close to its deck when the other one arrives.
        uint heavy = firing.FireAt(enemy);
        firing.Finish();

        // The report is picked by the projectile's id, because the incoming rocket can send one as
        // well.
        Assert.Equal(firing.Battle.IdOf(enemy), firing.Reports.Single(report => report.ProjectileId == heavy).HitDamages[0].VictimId);
    }

    [Theory, InlineData("missile_m_harpoon", 100), InlineData("flamethrower_s_cindrel", 30)]
    public void What_locks_on_to_troops_ashore_hits_them(string weapon, float range)
    {
        using var firing = new FiringRange(weapon);
        var troops = firing.Target(range);
        // The target's collision category is changed before the shot, so lock and impact both meet
        // it as a landing vehicle.
        firing.World.Get<BodyCollider>(troops).Filter = new CollisionFilter(PhysicsCategoryConfig.LandingVehicle);
        firing.FireAt(troops);
        firing.Finish();

        Assert.Equal(firing.Battle.IdOf(troops), Assert.Single(firing.Reports).HitDamages[0].VictimId);
    }

    [Fact]
    public void The_shooters_strength_and_only_their_own_mark_multiply_the_damage()
    {
        using var firing = new FiringRange();
        var enemy = firing.Target(60);
        firing.World.Get<OutgoingDamageMultiplierData>(firing.Ship).Multiplier = 2;
        // The shooter is player 0. Their mark of 1.25 and the ship's strength of 2 give 2.5; if
        // the other player's 9 counted too, the result would be 22.5.
        firing.World.Buffer<MarkedTargetByPlayer>(enemy)
            .AddRange(new() { ShortPlayerId = 0, DamageMultiplier = 1.25f }, new() { ShortPlayerId = 2, DamageMultiplier = 9 });
        firing.FireAt(enemy);
        firing.Finish();

        var report = Assert.Single(firing.Reports);
        Assert.Equal(2.5f * firing.Damage, report.HitDamages[0].DamageAmount);
        Assert.True(report.RelativeHit);
        // The position is relative to the victim, hence a length of a few metres. In world
        // coordinates it would be near 60.
        Assert.InRange(((Vector3)report.Position).Length(), 0.5f, 2.5f);
    }

    [Theory, InlineData("torpedo_m_eelis"), InlineData("utorpedo_m_pikran"), InlineData("missile_m_sorrin")]
    public void A_torpedo_or_rocket_does_all_its_harm_even_if_the_unit_that_fired_it_is_gone(string weapon)
    {
        using var firing = new FiringRange(weapon);
        var enemy = firing.Target(100);
        firing.World.Buffer<StatusEffectResistanceData>(enemy).Clear();
        firing.World.Buffer<StatusEffectSourceData>(firing.Weapon)[0].SuccessChance = 1;
        // The strength is doubled before firing and the ship removed a second later, so the full
        // damage at impact shows that the projectile does not depend on its ship still being
        // there.
        firing.World.Get<OutgoingDamageMultiplierData>(firing.Ship).Multiplier = 2;
        float damage = 2 * firing.Damage;
        firing.FireAt(enemy);
        firing.Run(1);
        firing.World.Add<RemoveTag>(firing.Ship);
        firing.Finish();

        Assert.Equal(damage, Assert.Single(firing.Reports).HitDamages[0].DamageAmount);
        Assert.Single(firing.Battle.Sent.OfType<ApplyStatusEffectMessage>());
    }

    [Fact]
    public void A_burst_is_whole_nearby_and_fades_to_nothing_at_its_radius()
    {
        using var firing = new FiringRange("missile_l_colvane");
        // The rocket strikes the ship at 200 m. The one 18 m further takes 15% to 60% of the
        // damage, and the one 45 m further must be missing from the report.
        Entity[] ships = [firing.Target(200), firing.Target(218), firing.Target(245)];
        firing.FireAt(ships[0]);
        firing.Finish();

        var dealt = Assert.Single(firing.Reports).HitDamages;
        Assert.Equal(ships[..2].Select(firing.Battle.IdOf), dealt.Select(damage => damage.VictimId));
        Assert.InRange(dealt[1].DamageAmount / firing.Damage, 0.15f, 0.6f);
    }

    [Theory, InlineData("missile_l_colvane", "Fire"), InlineData("mine_s_urchel", "Sink")]
    public void A_burst_harms_each_enemy_around_it_and_blows_up_one_magazine(string weapon, string effect)
    {
        using var firing = new FiringRange(weapon);
        firing.World.Buffer<StatusEffectSourceData>(firing.Weapon)[0].SuccessChance = 1;
        firing.World.Get<AmmoDetonationSourceData>(firing.Weapon).Chance = 1;
        // In order: two enemies close together, a friend between them, and an enemy out of reach.
        // Only the first two may be harmed.
        Entity[] ships = [firing.Target(200), firing.Target(208), firing.Target(205, team: 0), firing.Target(250)];
        foreach (var ship in ships)
            firing.World.Buffer<StatusEffectResistanceData>(ship).Clear();
        // With no resistance, this ship is the one whose magazine goes up, adding 25% of 1000
        // health.
        firing.World.Get<AmmoDetonationResistanceData>(ships[1]) = new() { ResistanceChance = 0, DamagePercent = 0.25f };
        // A mine is dropped between the ships rather than aimed at one.
        if (weapon.StartsWith("mine", StringComparison.Ordinal))
            firing.FireFrom(new Vector3(0, 0.5f, 203), Vectors.Forward);
        else
            firing.FireAt(ships[0]);
        firing.Finish();

        var harmed = firing.Battle.Sent.OfType<ApplyStatusEffectMessage>().Select(message => message.Data).ToList();
        Assert.Equal(ships[..2].Select(firing.Battle.IdOf), harmed.Select(harm => harm.TargetGameId).Order());
        Assert.All(harmed, harm => Assert.StartsWith(effect, harm.EffectId));
        var report = Assert.Single(firing.Reports);
        Assert.NotEqual(HitMessageData.NoDetonation, report.DetonatedSector);
        Assert.Equal(firing.Battle.IdOf(ships[1]), report.HitDamages[0].VictimId);
        // The detonation alone accounts for 250, so anything above shows that the burst's own
        // damage was added to it.
        Assert.True(report.HitDamages[0].DamageAmount > 250);
    }

    [Theory, InlineData(StatusEffectType.Fire, 0), InlineData(StatusEffectType.Sink, 1)]
    public void Under_water_a_hit_can_only_cause_a_leak(StatusEffectType type, int effects)
    {
        using var firing = new FiringRange("torpedo_m_eelis");
        var enemy = firing.Target(100);
        firing.World.Add(enemy, new ShipDiveData());
        firing.World.Buffer<StatusEffectResistanceData>(enemy).Clear();
        // The reference makes both writes below reach the weapon's buffer; changes to a copy would
        // be lost.
        ref var source = ref firing.World.Buffer<StatusEffectSourceData>(firing.Weapon)[0];
        source.StatusEffectType = type;
        source.SuccessChance = 1;
        firing.FireAt(enemy);
        // Held in each frame at twice the limit depth, so the boat counts as submerged when the
        // torpedo arrives.
        firing.Finish(eachFrame: () => firing.World.Get<TransformData>(enemy).Position.Y = 2 * ShipDiveData.UnderWaterLevel);
        Assert.Single(firing.Reports);
        Assert.Equal(effects, firing.Battle.Sent.OfType<ApplyStatusEffectMessage>().Count());
    }

    /// <summary>
    /// The first number is the ship's heading against a shell flying north: 90 shows her broadside
    /// and allows one ricochet at most, while 12 and 6 are flat angles that need at least 12 out of
    /// 30.
    /// </summary>
    [Theory, InlineData(90, 0, 0, 1), InlineData(12, 0, 12, 30), InlineData(6, 1, 12, 30)]
    public void Only_flat_hits_glance_off_and_then_fly_on_harmless(float heading, float side, int least, int most)
    {
        using var firing = new FiringRange("autocannon_s_pikrel");
        firing.World.Buffer<StatusEffectSourceData>(firing.Weapon).Add(new() { StatusEffectType = StatusEffectType.Fire, SuccessChance = 1 });
        var enemy = firing.Target(60, heading: heading);
        firing.World.Buffer<StatusEffectResistanceData>(enemy).Clear();
        firing.World.Get<RicochetChanceData>(enemy).Chance = 1;
        HashSet<Entity> glanced = [];
        for (int shot = 0; shot < 30; shot++)
        {
            firing.FireFrom(new Vector3(side, 0.5f, 30), Vectors.Forward);
            // A ricochet keeps its tag for several frames; the set counts each projectile once.
            firing.Finish(eachFrame: () => glanced.UnionWith(firing.World.Each<RicochetTag, ProjectileTag>().ToList()));
        }

        var ricochets = firing.Reports.FindAll(report => report.IsRicochet);
        Assert.InRange(ricochets.Count, least, most);
        Assert.Equal(30, firing.Reports.Count);
        Assert.Equal(ricochets.Count, glanced.Count);
        // A glancing shell still counts as a hit on the ship, but only once, though it flies on
        // afterwards.
        Assert.Equal(30, firing.Hits.Count(hit => hit.Target == enemy));
        Assert.All(ricochets, report => Assert.Equal(0, report.HitDamages[0].DamageAmount));
        Assert.Equal(30 - ricochets.Count, firing.Battle.Sent.OfType<ApplyStatusEffectMessage>().Count());
        // Only shells that did not glance off cost health: with 12 ricochets, 18 times the damage.
        // This presumes that 30 full hits take no more than 1000.
        Assert.Equal(1000 - (30 - ricochets.Count) * firing.Damage, firing.Battle.Health(enemy).RawHealth);
    }

    [Fact]
    public void A_magazine_blows_up_once_and_takes_its_share_of_the_health_that_is_left()
    {
        using var firing = new FiringRange();
        var enemy = firing.Target(60, east: 2);
        firing.World.Get<AmmoDetonationSourceData>(firing.Weapon).Chance = 1;
        firing.World.Get<AmmoDetonationResistanceData>(enemy) = new() { ResistanceChance = 0, DamagePercent = 0.25f };
        for (int shot = 0; shot < 2; shot++)
        {
            firing.FireFrom(new Vector3(0, 1, 45), Vectors.Forward);
            firing.Finish();
        }

        // The share comes from the health before the shell's own damage: 0.25 * 1000 is exactly
        // 250. The second shell finds the magazine already gone and deals just its own damage.
        Assert.Equal([firing.Damage + 250, firing.Damage], firing.Reports.Select(report => report.HitDamages[0].DamageAmount));
        Assert.Equal([false, true], firing.Reports.Select(report => report.DetonatedSector == HitMessageData.NoDetonation));
    }

    [Fact]
    public void A_torpedo_is_harmless_right_beside_its_ship_and_so_is_a_fake_shot()
    {
        using var firing = new FiringRange("utorpedo_m_skelt");
        // One ship lies 6 m to the side and one 16 m ahead, on either side of the distance at
        // which the torpedo becomes live.
        var (beside, ahead) = (firing.Target(north: 0, east: 6, heading: 0), firing.Target(north: 16));
        firing.FireAt(beside);
        firing.Finish();
        var fake = firing.Gunner.Aim(firing.Weapon, firing.PositionOf(ahead));
        fake.IsFakeShot = true;
        firing.Gunner.Fire(fake);
        firing.Finish();

        Assert.Equal([beside, ahead], firing.Hits.Select(hit => hit.Target));
        Assert.Empty(firing.Reports);
        // Only the real shot was announced to the room. This has to be checked before the next one
        // is fired.
        Assert.Single(firing.Battle.Sent.OfType<ShootMessage>());
        Assert.Equal((1000, 1000), (firing.Battle.Health(beside).RawHealth, firing.Battle.Health(ahead).RawHealth));

        // A real torpedo does harm the ship at 16 m, so the missing report above was due to the
        // fake flag and not to the distance.
        firing.FireAt(ahead);
        firing.Finish();
        Assert.Equal(firing.Battle.IdOf(ahead), Assert.Single(firing.Reports).HitDamages[0].VictimId);
    }

    [Theory, InlineData("mine_s_urchel"), InlineData("mine_s_graspin")]
    public void A_mine_sinks_lets_friends_pass_and_bursts_two_seconds_after_an_enemy_comes(string weapon)
    {
        using var firing = new FiringRange(weapon);
        firing.FireFrom(new Vector3(3, 0.5f, 0), Vectors.Forward);
        // Twelve seconds are enough to sink to the resting depth. Friends are near all that time,
        // and neither a burst nor a sync message may follow.
        firing.Run(12);
        var mine = firing.PositionOf(firing.Projectile);
        Assert.Equal(-5, mine.Y, 0.1f);
        Assert.Empty(firing.Battle.Sent.OfType<ProjectileSyncMessage>());

        var enemy = firing.Target(north: 0, east: 9, heading: 0);
        // Finish returns the seconds until the burst, counted from the enemy's arrival: 1.95 to
        // 2.25.
        Assert.Equal(2.1f, firing.Finish(), 0.15f);
        var burst = Assert.Single(firing.Hits).HitPosition;
        // The mine rises from 5 m to less than 2.5 m below the surface before it bursts.
        Assert.True(burst.Y > -2.5f, $"It burst at {burst}.");
        // Comparing two booleans tests both rows: one mine must move more than 2 m towards the
        // enemy in the east, the other must not.
        Assert.Equal(weapon == "mine_s_graspin", burst.X > mine.X + 2);
        Assert.Single(firing.Battle.Sent.OfType<ProjectileSyncMessage>());
        Assert.Equal(1000 - firing.Damage, firing.Battle.Health(enemy).RawHealth, 0.01f);
    }
}
