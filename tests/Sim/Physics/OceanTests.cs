using Vantor.Drawing.Outdoors;
using Vantor.Entities;

namespace Zeph.Tests.Physics;

public sealed class OceanTests
{
    static readonly WaveDriver _Swell = new() { Amplitude = 1, Length = 2, Speed = 1, Direction = Vector3.UnitX };

    [Fact]
    public void One_wave_gives_its_height_flow_and_slope_and_empty_slots_change_nothing()
    {
        WaveDriver[] waves = [default, _Swell, _Swell with { Length = 0 }, _Swell with { Amplitude = 0 }];
        var flank = OceanSampling.Sample(waves, 0, Vector3.Zero, OceanSampleOptions.All);
        Near(Vector3.Zero, flank.Position);
        Near(new Vector3(0, -1, 0), flank.Velocity);
        Near(new Vector3(-0.70711f, 0.70711f, 0), flank.Normal);

        var crest = OceanSampling.Sample(waves, 0.5f, new Vector3(MathF.PI, 9, 3), OceanSampleOptions.All);
        Near(new Vector3(MathF.PI, 1, 3), crest.Position);
        Near(Vectors.Up, crest.Normal);

        var raw = OceanSampling.Sample(waves, 0, Vector3.Zero, OceanSampleOptions.RawPosition);
        Assert.Equal((Vector3.Zero, Vectors.Up), (raw.Velocity, raw.Normal));
    }

    [Fact]
    public void A_steep_wave_carries_the_water_along_its_way()
    {
        var options = OceanSampleOptions.All with { CompensatePlanarOffset = false };
        var sample = OceanSampling.Sample([_Swell with { Steepness = 0.5f, Length = 4 }], 0, new Vector3(MathF.PI / 2, 0, 0), options);
        float root = MathF.Sqrt(0.5f);
        Near(new Vector3(MathF.PI / 2 + root, root, 0), sample.Position);
        Near(new Vector3(root, -root, 0), sample.Velocity);
        Near(new Vector3(-0.5f * root, 1 - 0.5f * root, 0).Normalized(), sample.Normal);
    }

    [Theory, InlineData("clear"), InlineData("dusk"), InlineData("storm")]
    public void Hulls_feel_the_very_sea_that_is_drawn(string weather)
    {
        // The world is baked flat, so its waves can only have come from the drawn sea.
        using var trial = new SeaTrial();
        var ship = trial.Launch("caldreth", new Vector3(410, 0, -380), heading: 30);
        var sea = new SceneObject("Sea").Add(new Seascape { Mood = Mood.Load(weather) }).Sea;
        trial.Run(3);
        Assert.Equal(3, sea.Time, 0.001);

        var sensors = trial.World.Buffer<BuoyancySensorElement>(ship).Select(sensor => sensor.Entity).ToList();
        var places = sensors.ConvertAll(sensor => trial.World.ComputeMatrix(sensor).Position);
        var drawn = places.ConvertAll(sea.HeightAt);
        var seenByViews = places.ConvertAll(OceanSampling.GetOceanSample);
        Assert.All(seenByViews, sample => Assert.Equal(sea.HeightAt(sample.Position), sample.Position.Y, 0.02f));
        trial.World.Step();

        Assert.True(drawn.Max() - drawn.Min() > 0.1f);
        var felt = sensors.ConvertAll(sensor => trial.World.Get<OceanSampler>(sensor).Result.Position.Y);
        Assert.All(felt, (height, index) => Assert.Equal(drawn[index], height, 0.001f));
    }

    [Fact]
    public void Samplers_with_different_options_each_get_their_own_result()
    {
        using var trial = new SeaTrial("storm");
        var samplers = Enumerable.Range(0, 21).Select(index =>
        {
            var options = index % 10 == 9 ? OceanSampleOptions.RawPosition : OceanSampleOptions.All;
            var sampler = trial.World.Create(new OceanSampler { Options = options });
            trial.World.Place(sampler, new TransformData(new Vector3(index, 0, 2 * index)));
            return sampler;
        }).ToList();
        trial.World.Step();

        Assert.All(samplers, entity =>
        {
            var sampler = trial.World.Get<OceanSampler>(entity);
            var waves = trial.World.SingletonBuffer<WaveDriver>().Span;
            var alone = OceanSampling.Sample(waves, 0, trial.Pose(entity).Position, sampler.Options);
            Assert.Equal(alone, sampler.Result);
        });
    }

    [Fact]
    public void A_map_scales_the_waves_for_picture_and_hulls_alike()
    {
        using var app = new App();
        using var world = World.Current = new World();
        world.Systems.Add(new Zeph.Physics.Waves.UpdateWavesSystem());
        world.Run();
        var (clear, storm) = (Mood.Load("clear"), Mood.Load("storm"));
        var ocean = OceanController.Build(clear);
        ocean.Settings = new OceanSettings(AmplitudeScale: 2);
        AssertWaves(clear, 2);

        ocean.Seascape.Mood = storm;
        AssertWaves(storm, 2);

        ocean.Settings = new OceanSettings(AmplitudeScale: 0.5f);
        ocean.SetMaterial(clear.Water);
        AssertWaves(storm, 0.5f);
        Assert.Equal(clear.Water, Sea.Current!.Look);

        void AssertWaves(Mood mood, float scale)
        {
            app.Step(3);
            var heights = mood.Waves.Select(wave => scale * wave.Amplitude).ToList();
            Assert.Equal(heights, Sea.Current!.Waves.Select(wave => wave.Amplitude));
            Assert.Equal(heights, world.SingletonBuffer<WaveDriver>().Select(wave => wave.Amplitude));
        }
    }

    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"{actual} is not {expected}");
}
