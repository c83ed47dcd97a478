/*
 * Checks what a player hears: effects, music and the announcer. Most tests boot a game or a
 * battle, drive it with signals, settings and keys, let time pass and then look at the sounds in
 * App.Sound.Playing. The announcer's lines are queued and spoken over time, so their tests step
 * the game through Listen, which collects the lines and can go on with the list of an earlier
 * call. Two tests need no game: one compares sound names in the code with the sound table, the
 * other feeds MusicIntensity directly.
 */
using Quill.Protocol;
using Quill.Protocol.Snapshots;
using Quill.Settings;
using Quill.Signals;
using Vantor.Controls;
using Vantor.Sound;
using Zeph.Audio;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Events.Daily;
using Zeph.Physics;
using Zeph.Settings;
using Zeph.Shell.Port;
using Zeph.Shop;
using Zeph.Signals;
using Zeph.Tests.Air;
using Zeph.Tests.Landings;

namespace Zeph.Tests.Battle;

public class AudioTests
{
    /// <summary>A missing sound would fail every test in which it should be heard.</summary>
    [Fact]
    [Trait("Checks", "keys")]
    public void Every_sound_that_code_plays_by_name_exists()
    {
        // String literals given to public methods of these types are looked up in the sound table,
        // and a name without a single variant is reported with the code that uses it.
        Type[] players = [typeof(AudioService), typeof(VoiceSoundService), typeof(PlaySoundSignal)];
        SoundTable sounds = new(ContentFiles.Shipped);
        Findings.AssertNone([.. LiteralUse.GivenTo(method => method.IsPublic && players.Contains(method.DeclaringType))
            .Where(name => sounds.Variants(name.Text).Count == 0)
            .Select(name => $"{name.User.Name} plays '{name.Text}', which content/{SoundTable.Folder}/sounds.csv does not have")]);
    }

    [Fact]
    public void Music_that_is_switched_off_runs_on_unheard_and_fades_in_where_it_is_by_then()
    {
        using var game = new BootedGame();
        var music = game.App.Sound.Playing.Single(sound => sound.Info.Name == "MenuMusic");

        game.Get<ISettingsService>().SetValue(SettingNames.MusicEnabled, false);
        game.Wait(1.1);
        // Switched off means a gain of zero on a sound that still plays. If it were stopped, it
        // could not come back at the place it has reached by then.
        Assert.Equal((true, Vector2.Zero), (music.IsPlaying, music.Gain));
        // Music asked for while music is off must still be started, not refused with null.
        Assert.NotNull(game.Get<AudioService>().PlayMusic("StartShipMusicAudioClip"));

        game.Get<ISettingsService>().SetValue(SettingNames.MusicEnabled, true);
        game.Wait(1.1);
        Assert.Equal(music.Info.Volume, music.Gain.X, 0.001f);
    }

    [Fact]
    public void A_burst_a_fire_and_an_engine_are_heard_when_effects_are_switched_on_while_they_last()
    {
        using var battle = TestBattle.Range(new PlacedShip("skimmard", 0, -260), new PlacedShip("tarrick", 0, -200, Team: 1));
        var settings = battle.Get<ISettingsService>();
        settings.SetValue(SettingNames.SoundEnabled, false);
        // The fire lasts 30 seconds and the key is pressed but never released, so fire and burst
        // are both still going when effects are switched on after 4 seconds.
        battle.Afflict(0, "Fire_1", seconds: 30);
        battle.App.Input[Key.Space].Press();
        battle.Wait(4);
        // Muted loops may stay in the list, so the check is for effects with a gain, not for
        // effects as such.
        Assert.DoesNotContain(battle.App.Sound.Playing, sound => sound.Gain != Vector2.Zero && sound.Info.Group == SoundGroup.Effects);

        settings.SetValue(SettingNames.SoundEnabled, true);
        battle.Wait(0.5);
        Assert.Superset(new HashSet<string> { "machinegun_loop", "fire_loop", "engine_ship_loop" },
            battle.App.Sound.Playing.Where(sound => sound.Gain != Vector2.Zero).Select(sound => sound.Info.Name).ToHashSet());
    }

    [Fact]
    public void The_harbour_is_silent_while_something_covers_it()
    {
        using var game = BootedGame.At(Shopping.Noon);
        game.Wait();
        game.InFront<DailyRewardWindow>();
        Assert.False(IsHeard());
        game.CloseWindows();
        Assert.True(IsHeard());

        game.Open<ShopUIState>();
        Assert.False(IsHeard());
        var offers = game.Get<OffersService>();
        // This window lies over the shop. Closing it uncovers the shop and not the harbour, so the
        // harbour must stay silent until the port is opened.
        offers.ShowOfferWindow(offers.CommonOffers[0].Id, OfferSourceType.shop);
        game.Wait();
        game.CloseWindows();
        Assert.False(IsHeard());
        game.Open<PortUIState>();
        Assert.True(IsHeard());

        // The harbour is heard if a looping effect plays unmuted. Being in the list is not enough,
        // as a muted loop counts as silent.
        bool IsHeard() => game.App.Sound.Playing.Any(sound => sound.Info is { Group: SoundGroup.Effects, Loops: true } && !sound.IsMuted);
    }

    [Fact]
    public void The_announcer_says_one_line_at_a_time_drops_late_ones_and_has_the_last_word()
    {
        using var game = BootedGame.InTestDrive();
        // The lists below are exact, so the start of the test drive is waited out to keep its own
        // lines from mixing in.
        game.Wait(15);
        var voices = game.Get<VoiceSoundService>();
        List<string> said = [];

        // The warning overtakes the dive line that was asked for first. Its repetition and the
        // late "select_cannon" are dropped.
        Ask("dive_sub", "detect_enemy_missile", "select_cannon", "detect_enemy_missile");
        Listen(game.App, 6, said);
        Assert.Equal(["detect_enemy_missile_voice", "dive_sub_voice"], said);

        // The ship is lost, and her aircraft fight on until they are lost too.
        said.Clear();
        game.Get<SignalBus>().FireSignal(new FinishBattleSignal(MatchResult.Defeat, ShipId: ""));
        Ask("detect_enemy_missile", "resurface_sub", "fire_ship");
        Listen(game.App, 0.5f, said);
        game.Get<SignalBus>().FireSignal(new CantPlaySignal());
        // After CantPlaySignal the kill is no longer spoken, but the death of the ship is, as the
        // last line.
        Ask("kill_enemy_ship", "ship_death");
        Listen(game.App, 8, said);
        Assert.Equal(["resurface_sub_voice", "ship_death_voice"], said);

        void Ask(params string[] lines) => Array.ForEach(lines, line => voices.AddVoiceToQueue(line + "_voice"));
    }

    [Fact]
    public void Talk_about_routine_hushes_its_own_kind_but_neither_a_launch_nor_a_warning()
    {
        using var game = BootedGame.InTestDrive();
        game.Wait(15);
        var voices = game.Get<VoiceSoundService>();
        List<string> said = [];
        // The lines come three seconds apart. "select_torpedo" is routine like "ready_flares" and
        // still falls within its hush, while the launch and the warning after it are spoken.
        foreach (string line in (string[])["ready_flares", "select_torpedo", "launch_torpedo", "detect_enemy_torpedo"])
        {
            voices.AddVoiceToQueue(line + "_voice");
            Listen(game.App, 3, said);
        }

        Assert.Equal(["ready_flares_voice", "launch_torpedo_voice", "detect_enemy_torpedo_voice"], said);
    }

    [Theory]
    [InlineData("", "dive_sub", "detect_enemy_torpedo", "detect_enemy_missile", "fire_ship", "flood_ship")]
    [InlineData("lost_aircraft", "dive_sub", "detect_enemy_torpedo", "detect_enemy_missile", "lost_aircraft")]
    [InlineData("ship_death", "dive_sub", "ship_death")]
    public void Torpedoes_and_missiles_are_announced_before_all_but_the_loss_of_the_ship(string loss, params string[] expected)
    {
        using var game = BootedGame.InTestDrive();
        game.Wait(15);
        var voices = game.Get<VoiceSoundService>();
        voices.AddVoiceToQueue("dive_sub_voice");
        // This short wait lets the dive line begin, so it stays first in each case and what
        // follows competes for the place after it.
        game.Wait(0.1);
        foreach (string line in (string[])["fire_ship", "flood_ship", "detect_enemy_torpedo", "detect_enemy_missile"])
            voices.AddVoiceToQueue(line + "_voice");
        // The loss is asked for last. A lost aircraft still comes after both warnings but drives
        // out fire and flood, and the death of the ship drives out the warnings too.
        if (loss.Length > 0)
            voices.AddVoiceToQueue(loss + "_voice", isUrgent: true);

        Assert.Equal(expected.Select(line => line + "_voice"), Listen(game.App, 16));
    }

    [Fact]
    public void Several_aircraft_lost_at_once_are_one_loss_that_comes_before_all_else()
    {
        using var game = BootedGame.InTestDrive();
        game.Wait(15);
        var voices = game.Get<VoiceSoundService>();
        foreach (string line in (string[])["fire_ship_voice", "flood_ship_voice"])
            voices.AddVoiceToQueue(line);
        game.Wait(0.1);
        List<string> said = [];
        // The losses come five seconds apart, and the second and third add no new line.
        // "dive_sub", asked for with the second, is spoken, while the waiting flood line and the
        // repeated fire line are not.
        for (int plane = 0; plane < 3; plane++)
        {
            voices.AddVoiceToQueue("lost_aircraft_voice", isUrgent: true);
            voices.AddVoiceToQueue(plane == 1 ? "dive_sub_voice" : "fire_ship_voice");
            Listen(game.App, 5, said);
        }

        Assert.Equal(["fire_ship_voice", "lost_aircraft_voice", "dive_sub_voice"], said);
    }

    [Fact]
    public void An_escort_boat_that_is_lost_or_sunk_is_not_called_a_ship()
    {
        using var sortie = new Sortie("pawn_satellite_embrand_1", distance: 200);
        uint boat = sortie.IdOf(Assert.Single(sortie.Units)), enemy = sortie.IdOf(sortie.Enemy);
        sortie.Battle.Wait(10);
        var signals = sortie.Battle.Get<SignalBus>();
        // KillSignal names the lost one first and the killer second. The boat falls to the enemy,
        // the enemy to the player and the boat to the player, and only the second of these may be
        // called a ship.
        signals.FireSignal(new KillSignal(boat, enemy));
        signals.FireSignal(new KillSignal(enemy, sortie.Battle.ShipId(0)));
        signals.FireSignal(new KillSignal(boat, sortie.Battle.ShipId(0)));

        Assert.Equal(["kill_enemy_ship_voice"], Listen(sortie.Battle.App, 8).Where(line => line.Contains("kill") || line.Contains("death")));
    }

    [Fact]
    public void What_burns_on_a_beach_is_not_called_a_ship()
    {
        using var beach = new Beachhead();
        beach.SendCraft();
        beach.Battle.RunUntil(() => beach.Vehicles.Count > 0, limitSeconds: 6);
        beach.Battle.Wait(10);
        uint own = beach.Battle.ShipId(0), vehicle = beach.World.Get<GameEntityId>(beach.Vehicles[0]).Id;
        // The fire is laid by the player's ship on a landed vehicle. The signal carries ids only,
        // so the announcer has to find out that the target is no ship.
        beach.Battle.Get<SignalBus>().FireSignal(new AddStatusEffectSignal(StatusEffectType.Fire, own, vehicle));
        Assert.DoesNotContain("fire_enemy_voice", Listen(beach.Battle.App, 4));
    }

    [Fact]
    public void Only_what_a_dived_boat_can_fire_is_called_ready()
    {
        using var battle = TestBattle.Range(new PlacedShip("khelmarrow", 0, -260), new PlacedShip("tarrick", 0, 260, Team: 1));
        // The boat is sent down directly through its data, and the test confirms that it is under
        // water before choosing weapons.
        battle.World.Get<ShipDiveData>(battle.OwnShip).Dive = true;

        // Before that the announcer has just said that the flares are ready, and says nothing more of the kind.
        battle.Wait(75);
        Assert.True(battle.World.IsUnderWater(battle.OwnShip));
        // The weapon on this key cannot be fired while dived, so nothing is said. The same list
        // goes on to the next Listen, so the torpedo line must be the only one in all six seconds.
        battle.Tap(Key.Digit3, thenWait: 0);
        var said = Listen(battle.App, 3);
        battle.Tap(Key.Digit1, thenWait: 0);
        Assert.Equal(["select_torpedo_voice"], Listen(battle.App, 3, said));
    }

    [Fact]
    public void A_player_without_a_ship_hears_music_until_the_match_is_decided_and_only_then_who_has_won()
    {
        // The second ship is an ally who keeps the match undecided once the player's own is lost.
        // The third is the only enemy, so losing it decides the match.
        using var battle = TestBattle.TeamBattle(
            new PlacedShip("velnar", 0, -260), new PlacedShip("velnar", 60, -260), new PlacedShip("velnar", 0, 260, Team: 1));
        battle.Hurt(0);
        battle.RunUntil(() => battle.App.Sound.Playing.Any(sound => sound.Info.Name == "heavy_rocket_explosion"), limitSeconds: 3);
        // Right after the explosion nothing is said yet; the death of the ship follows within the
        // next 12 seconds.
        Assert.Empty(Listen(battle.App, 0.9f));
        var said = Listen(battle.App, 12);
        Assert.Contains("ship_death_voice", said);
        Assert.DoesNotContain("lose_voice", said);
        Assert.True(HasMusic());

        battle.Hurt(2);
        // The result is held back: nothing in the first four seconds, then the victory line within
        // the next six, and by then the music has ended.
        Assert.DoesNotContain("victory_voice", Listen(battle.App, 4));
        Assert.Contains("victory_voice", Listen(battle.App, 6));
        Assert.False(HasMusic());

        bool HasMusic() => battle.App.Sound.Playing.Any(IsBattleMusic);
    }

    [Fact]
    public void Each_battle_has_other_music_than_the_one_before_and_both_parts_of_it()
    {
        using var battle = TestBattle.Range(new PlacedShip("velnar", 0, -260));
        // No piece of music ends in this character, so the first round has nothing to differ from.
        char last = '-';
        for (int round = 0; round < 6; round++)
        {
            // Without this the music of the last round would be counted along with the new.
            battle.App.Sound.StopAll();
            battle.Get<BattleMusicService>().Begin();
            char[] numbers = [.. battle.App.Sound.Playing.Where(IsBattleMusic).Select(sound => sound.Info.Name[^1])];
            // The last character of a name is the number of the piece. Exactly two sounds with the
            // same number must play, which are its two parts.
            Assert.Equal([numbers[0], numbers[0]], numbers);
            Assert.NotEqual(last, numbers[0]);
            last = numbers[0];
        }
    }

    static bool IsBattleMusic(PlayingSound sound) =>
        sound.IsPlaying && sound.Info.Name.StartsWith("GameMusic", StringComparison.Ordinal);

    [Fact]
    public void No_loss_is_reported_after_the_result()
    {
        using var battle = TestBattle.TeamBattle(new PlacedShip("velnar", 0, -260), new PlacedShip("velnar", 0, 260, Team: 1));
        battle.Hurt(1);
        Listen(battle.App, 2);
        // The player's own ship is reported lost two seconds after the enemy's loss decided the
        // match. Neither a death nor a defeat may be spoken, only the victory.
        battle.Get<SignalBus>().FireSignal(new KillSignal(battle.ShipId(0), battle.ShipId(1)));
        Assert.Equal(["victory_voice"], Listen(battle.App, 10));
    }

    [Fact]
    public void An_escort_sails_on_when_the_player_takes_her_over_and_nobody_answers_the_helm_of_her_last_captain()
    {
        using var sortie = new Sortie("pawn_satellite_tendrick_1", distance: 400);
        var battle = sortie.Battle;
        var world = sortie.World;
        var escort = Assert.Single(sortie.Units);
        battle.Tap(Key.W, thenWait: 0.1);
        battle.Tap(Key.W, thenWait: 8);
        battle.Get<SignalBus>().FireSignal(new ChangeControlIntentionSignal(sortie.IdOf(escort)));
        battle.RunUntil(() =>
        {
            // The condition runs again and again until control has passed, and each time it turns
            // the escort's rudder to 10. The player thus takes over a ship whose helm is not
            // amidships, which must not be announced as an order.
            world.Get<Rudder>(world.Get<ShipControlsData>(escort).Rudder).CurrentRudderAngle = 10;
            return sortie.Controlled == escort;
        }, limitSeconds: 3);

        var said = Listen(battle.App, 4);
        // A positive speed shows that the escort did not stop when she changed hands.
        Assert.True(world.Get<MoveData>(escort).Value.Y > 0);
        Assert.DoesNotContain(said, line => line.StartsWith("move_", StringComparison.Ordinal));
    }

    [Fact]
    public void A_player_who_leaves_before_the_result_is_announced_hears_no_scrap_of_it()
    {
        using var battle = TestBattle.TeamBattle(new PlacedShip("velnar", 0, -260), new PlacedShip("velnar", 0, 260, Team: 1));
        battle.Hurt(1);
        battle.RunUntil(() => battle.State is GameState.Finished, limitSeconds: 3);
        // The player leaves close to the moment when the result is spoken, so a line that is due
        // or just beginning must not follow into the port.
        battle.Wait(4.2);
        battle.Get<ToMenuSwitchContextService>().ReturnToPort();
        Assert.DoesNotContain("victory_voice", Listen(battle.App, 3));
    }

    /// <summary>Collects the lines that the announcer speaks in the given seconds.</summary>
    static List<string> Listen(App app, float seconds, List<string>? said = null)
    {
        // Going on with an earlier list keeps a line that still sounds from being noted a second
        // time.
        said ??= [];
        // Real time is used, so listening ends on time even if the game's own clock stands still.
        double end = app.Clock.RealTime + seconds;
        while (app.Clock.RealTime < end)
        {
            // SingleOrDefault throws when two voices sound at once, so each test that listens also
            // checks that the announcer never talks over himself.
            var line = app.Sound.Playing.SingleOrDefault(sound => sound.Info.Group == SoundGroup.Voice);
            // A line is seen at many steps while it sounds and is noted once. The same line spoken
            // twice in a row therefore also counts once.
            if (line is not null && line.Info.Name != said.LastOrDefault())
                said.Add(line.Info.Name);
            app.Step();
        }

        return said;
    }

    [Fact]
    public void The_zoom_is_heard_only_when_it_changes()
    {
        using var game = BootedGame.InTestDrive();
        List<string> heard = [];
        // The view starts unzoomed, so the first false changes nothing. Only the second and fourth
        // signals are changes, which gives one sound for on and one for off.
        foreach (bool zoom in new[] { false, true, true, false, false })
        {
            // Comparing with the sounds from before the signal leaves those that it started. No
            // step lies between, so they must start at once.
            var before = game.App.Sound.Playing.ToList();
            game.Get<SignalBus>().FireSignal(new ZoomChangedSignal(zoom));
            heard.AddRange(game.App.Sound.Playing.Except(before).Select(sound => sound.Info.Name));
        }

        Assert.Equal(["ZoomEnabledTrack", "ZoomDisabledTrack"], heard);
    }

    [Fact]
    public void Achievements_that_come_together_ring_once()
    {
        using var game = BootedGame.InTestDrive();
        List<PlayingSound> chimes = [];
        // The signals come at 0, 0.1, 0.3 and 1.3 seconds. The chime of the first covers the next
        // two, and the last rings again, which makes two.
        foreach (float secondsUntilNext in (float[])[0.1f, 0.2f, 1, 0.1f])
        {
            game.Get<SignalBus>().FireSignal(new NewAchievementSignal());
            // Chimes already collected are left out, so one that is still sounding is not counted
            // again.
            chimes.AddRange(game.App.Sound.Playing.Except(chimes).Where(sound => sound.Info.Name == "GotAchievementTrack"));
            game.Wait(secondsUntilNext);
        }

        Assert.Equal(2, chimes.Count);
    }

    [Fact]
    public void The_music_heats_up_at_once_and_cools_only_after_a_calm()
    {
        var calm = new Tension(NearestEnemy: 400, SecondsSinceDamage: 99, IsMissileComing: false, Health: 1, SecondsLeft: 300);
        // One object follows the whole story and remembers earlier heat, so the entries must be
        // fed in order of time.
        var intensity = new MusicIntensity();
        (Tension, double, float)[] story =
        [
            (calm, 0, 0), (calm with { NearestEnemy = 100, SecondsSinceDamage = 2 }, 1, 0.6f), (calm, 15, 0.6f), (calm, 17, 0),
            (calm with { SecondsLeft = 50 }, 18, 0.5f), (new Tension(50, 0, true, 0.1f, 50), 19, 1),
        ];
        // Heat at second 1 raises the value to 0.6 at once. At 15, after 14 seconds of calm, it
        // still holds, and at 17, after 16, it is 0. The last minute then gives 0.5, and all
        // dangers together give 1.
        foreach (var (tension, now, expected) in story)
        {
            intensity.Follow(tension, now);
            Assert.Equal(expected, intensity.Value, 0.001f);
        }
    }
}
