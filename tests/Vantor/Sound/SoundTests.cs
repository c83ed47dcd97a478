using Vantor.Sound;

namespace Vantor.Tests.Sound;

public sealed class SoundTests : IDisposable
{
    readonly StrictLog _Log = new();
    readonly App _App = new();

    public void Dispose()
    {
        _App.Dispose();
        _Log.Dispose();
    }

    [Fact]
    public void Every_sound_of_the_table_has_its_file_and_length() => Assert.All(_App.Sound.Table.All.DefaultIfEmpty(), info =>
        Assert.Equal(info!.Seconds, (float)Resources.Require<SoundClip>($"Sounds/{info.Name}").Length / SoundClip.Rate, 0.01f));

    [Fact]
    public void Variants_alternate_behind_the_gate_of_their_source_and_the_end_is_reported()
    {
        PlayingSound? Fire(string? gun) => _App.Sound.Play("gun_main_near", source: gun);
        var first = Fire("bow")!;
        double endedAt = 0;
        first.Ended += () => endedAt = _App.Clock.RealTime;
        Assert.Null(Fire("bow"));
        _App.RunFor(0.2);
        Assert.NotEqual(first.Info, Fire("bow")!.Info);
        Assert.All([Fire("stern"), Fire(null), Fire(null)], Assert.NotNull);
        _App.RunFor(5);
        Assert.Equal(first.Info.Seconds / first.Pitch, endedAt, 0.03);
    }

    [Fact]
    public void A_released_sound_plays_again_as_a_new_one_once_it_has_ended()
    {
        PlayingSound Play() => _App.Sound.Play("repair", Vector3.UnitX)!;
        var first = Play();
        first.Volume = 0;
        first.IsMuted = true;
        first.Delay = 1;
        first.Following = new SceneObject("Gun").Transform;
        _App.Sound.Release(first);
        Assert.NotSame(first, Play());

        first.Stop();
        Assert.Null(first.Following);
        Assert.NotSame(first, Play());

        _App.Step();
        Assert.Same(first, Play());
        Assert.Equal((true, first.Info.Volume, false, 0), (first.IsPlaying, first.Volume, first.IsMuted, first.Delay));
        Assert.Single(_App.Sound.Playing, sound => sound == first);
    }

    [Fact]
    public void Engines_that_start_together_are_out_of_step_and_the_parts_of_music_in_it()
    {
        double[] Starts(params string[] names) => Array.ConvertAll(names, name => _App.Sound.Play(name, Vector3.Zero)!.Seconds);
        Assert.Distinct(Starts("engine_ship_loop", "engine_ship_loop", "engine_ship_loop"));
        Assert.Equal([0, 0], Starts("GameMusicAudioClip", "GameMusicIntense"));
    }

    [Fact]
    public void The_parts_of_music_join_the_mix_in_the_same_frame_even_if_only_one_has_been_decoded()
    {
        _App.Sound.Recorder = _ => { };
        var earlier = _App.Sound.Play("GameMusicAudioClip")!;
        _App.RunUntil(() => earlier.Voice is not null, 5);
        PlayingSound[] parts = [_App.Sound.Play("GameMusicAudioClip")!, _App.Sound.Play("GameMusicIntense")!];
        _App.RunUntil(() => Array.Exists(parts, part => part.Voice is not null), 5);
        Assert.All(parts, part => Assert.NotNull(part.Voice));
    }

    [Fact]
    public void The_sounds_of_a_scene_fade_out_when_another_begins()
    {
        PlayingSound[] old = [_App.Sound.Play("sting_defeat")!, _App.Sound.Play("engine_ship_loop", Vector3.Zero)!];
        _App.Step();
        _App.Stage.Load(new Template("Scenes/Port", () => new SceneObject("port")));
        var music = _App.Sound.Play("MenuMusic")!;
        _App.RunFor(0.5);
        Assert.All(old, sound => Assert.InRange(sound.Gain.X, 0.01f, 0.6f * sound.Info.Volume));

        _App.RunFor(0.6);
        Assert.Equal([music], _App.Sound.Playing);
    }

    [Fact]
    public void An_unknown_name_is_logged_once_and_silent()
    {
        Assert.Null(_App.Sound.Play("kraken") ?? _App.Sound.Play("kraken"));
        Assert.Contains("kraken", Assert.Single(_Log.Warnings));
    }

    [Fact]
    public void Place_and_voice_change_what_is_heard()
    {
        _App.Sound.Listener = new SceneObject("ears") { Transform = { Euler = new(0, 180, 0) } }.Transform;
        var near = _App.Sound.Play("engine_ship_loop", new Vector3(-10, 0, 0))!;
        var far = _App.Sound.Play("engine_ship_loop", new Vector3(500, 0, 0))!;
        _App.Step();
        var before = near.Gain;
        Assert.True(before.Y > 2 * before.X);
        Assert.Equal(Vector2.Zero, far.Gain);

        _App.Sound.Play("victory_voice");
        _App.RunFor(0.3);
        Assert.Equal(0.6f, near.Gain.Y / before.Y, 1e-3f);
    }

    [Theory]
    [InlineData("explosion_near", 170, "explosion_near", 0)]
    [InlineData("explosion_near", 340, "explosion_far", 1)]
    [InlineData("hit_light", 340, "hit_light", 0)]
    public void A_distant_blast_is_a_roll_that_arrives_late(string name, float distance, string heard, float delay)
    {
        _App.Sound.Listener = new SceneObject("ears").Transform;
        var sound = _App.Sound.Play(name, new Vector3(distance, 0, 0))!;
        Assert.StartsWith(heard, sound.Info.Name, StringComparison.Ordinal);
        Assert.Equal(delay, sound.Delay);
    }

    [Fact]
    public void The_quietest_effects_make_room()
    {
        var sounds = Enumerable.Range(0, 60).Select(i => _App.Sound.Play("repair", new Vector3(0, 0, 110 - 1.5f * i))!).ToList();
        _App.Step();
        Assert.Equal(sounds[^SoundPlayer.MaxEffects..], _App.Sound.Playing);
    }

    [Fact]
    public void A_shot_is_heard_among_any_number_of_fainter_engines_and_none_of_them_ends()
    {
        var engines = Enumerable.Range(0, 80).Select(i => _App.Sound.Play("engine_ship_loop", new Vector3(0, 0, 60 + 0.5f * i))!).ToList();
        _App.Step();
        var shot = _App.Sound.Play("gun_main_near", Vector3.Zero)!;
        _App.RunFor(0.4);

        Assert.True(shot.IsPlaying);
        Assert.All(engines, engine => Assert.True(engine.IsPlaying));
        Assert.Equal(engines[..(SoundPlayer.MaxEffects - 1)], engines.Where(engine => engine.Gain != Vector2.Zero));
    }

    [Fact]
    public void A_minimised_game_falls_silent_and_comes_back_where_it_is()
    {
        var music = _App.Sound.Play("MenuMusic")!;
        _App.SetPaused(true);
        _App.RunFor(1.1);
        Assert.Equal((true, Vector2.Zero), (music.IsPlaying, music.Gain));

        _App.SetPaused(false);
        _App.RunFor(1.1);
        Assert.Equal(music.Info.Volume, music.Gain.X);
    }

    [Theory]
    [InlineData(4000, 1, 0, false, 0.48f, 0.5f)]
    [InlineData(4000, 1, 1, false, 0, 0.03f)]
    [InlineData(4000, 1, 1, true, 0.48f, 0.5f)]
    [InlineData(100, 1, 1, false, 0.48f, 0.5f)]
    [InlineData(100, 8, 0, false, 0.67f, 0.751f)]
    public void The_mixer_muffles_high_tones_under_water_but_no_announcer_and_limits_crowds(
        int hertz, int voices, float muffling, bool staysClear, float least, float most)
    {
        short[] tone = [.. Enumerable.Range(0, SoundClip.Rate)
            .Select(i => (short)(16383 * Math.Sin(Math.Tau * hertz * i / SoundClip.Rate)))];
        var mixer = new Mixer { Muffling = muffling };
        for (int i = 0; i < voices; i++)
            mixer.Add(new Voice(new SoundClip(tone, 1), loops: true, 0) { Gain = Vector2.One }, staysClear);
        float[] output = new float[SoundClip.Rate * 3];
        mixer.Fill(output);
        Assert.InRange(output.Skip(muffling > 0 ? 1000 : 0).Max(Math.Abs), least, most);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 0.25f)]
    public void Only_a_loop_is_heard_again_after_the_mixer_had_no_device(bool loops, float expected)
    {
        var mixer = new Mixer();
        mixer.Add(new Voice(new SoundClip([.. Enumerable.Repeat((short)8192, SoundClip.Rate)], 1), loops, 0) { Gain = Vector2.One });
        float[] output = new float[1000];
        mixer.Fill(output);
        Assert.Equal(0.25f, output[^1]);
        mixer.DropMissed();
        mixer.Fill(output);
        Assert.Equal(expected, output[^1]);
    }

    [Theory]
    [InlineData(44100, 1, 16, null)]
    [InlineData(44100, 2, 16, null)]
    [InlineData(48000, 1, 16, "48000 Hz")]
    [InlineData(44100, 3, 16, "3 channels")]
    [InlineData(44100, 1, 8, "16 bits")]
    public void A_sound_file_in_a_form_that_the_mixer_cannot_play_is_refused(int rate, short channels, short bits, string? fault)
    {
        string path = _App.Data.PathOf("tone.wav");
        int frame = channels * bits / 8;
        using (var file = new BinaryWriter(File.Create(path)))
        {
            file.Write("RIFF"u8);
            file.Write(36 + frame * 2);
            file.Write("WAVEfmt "u8);
            file.Write(16);
            file.Write((short)1);
            file.Write(channels);
            file.Write(rate);
            file.Write(rate * frame);
            file.Write((short)frame);
            file.Write(bits);
            file.Write("data"u8);
            file.Write(frame * 2);
            file.Write(new byte[frame * 2]);
        }

        if (fault is null)
            Assert.Equal((2, (int)channels), (SoundClip.Decode(path).Length, SoundClip.Decode(path).Channels));
        else
            Assert.Contains(fault, Assert.Throws<InvalidDataException>(() => SoundClip.Decode(path)).Message, StringComparison.Ordinal);
    }
}
