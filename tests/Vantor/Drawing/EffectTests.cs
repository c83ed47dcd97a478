/*
 * Checks particle systems, trails, depth sorting and picture encoding by their data, without
 * looking at a drawn image. Most tests add an effect to the shared _Object, let app time pass with
 * RunFor or Step, and then read its count or its particles. Long lifetimes keep every particle
 * alive where emission is being counted, while short ones make the end of an effect observable.
 */
using Vantor.Drawing;
using Vantor.Drawing.Effects;

namespace Vantor.Tests.Drawing;

public sealed class EffectTests : IDisposable
{
    readonly App _App = new(new AppOptions { Quality = 3 });
    readonly SceneObject _Object = new("Effect");

    public void Dispose() => _App.Dispose();

    [Fact]
    public void Quads_are_put_in_order_from_far_to_near_picture_after_picture()
    {
        var order = new DepthOrder();
        // One DepthOrder serves all three pictures, the second of them empty, so anything left
        // over from one sort would spoil the next.
        float[][] pictures = [[3, 0, 2000, 0.01f, 100.1f, 100, 47], [], [5, 6]];
        foreach (float[] distances in pictures)
        {
            var sorted = new float[distances.Length];
            // Depths go in squared, in the same order as the items. Sort then copies the items
            // into the second array, farthest first.
            foreach (float distance in distances)
                order.Add(distance * distance);
            order.Sort<float>(distances, sorted);

            Assert.Equal(distances.OrderDescending(), sorted);
        }
    }

    [Theory]
    [InlineData(false, 3, 25)]
    [InlineData(true, 3, 75)]
    [InlineData(false, 0, 13)]
    public void Emits_by_rate_and_burst_in_every_round_after_its_delay(bool loop, int quality, int expected)
    {
        _App.Graphics.Quality = Quality.Of(quality);
        // After 3.48 s, 2.98 s have passed since the delay. One round gives 5 + 20 = 25. Looping
        // gives three bursts and 2.98 * 20, so 15 + 59.6, about 75. Quality 0 halves 25 to about
        // 13.
        var system = _Object.Add(new ParticleSystem { Loop = loop, StartDelay = 0.5f, Rate = 20, Bursts = [new(0, 5)], Lifetime = 100 });
        _App.RunFor(0.45);
        Assert.Equal(0, system.Count);
        _App.RunFor(3.03);
        Assert.InRange(system.Count, expected - 1, expected);
        Assert.Equal(loop, system.IsEmitting);
    }

    [Fact]
    public void A_trail_is_as_dense_where_two_frames_meet_as_between()
    {
        // A frame covers 0.83 * 2.6 = 2.158 particles. The fraction has to be carried into the
        // next frame, or the gaps would differ at the seams. The whole way of 49.8 m holds about
        // 129.
        const float MetresAFrame = 0.83f, PerMetre = 2.6f;
        var system = _Object.Add(new ParticleSystem { RatePerMetre = PerMetre, StartSpeed = 0, Lifetime = 100 });
        for (int frame = 1; frame <= 60; frame++)
        {
            _Object.Transform.Position = new Vector3(frame * MetresAFrame, 0, 0);
            _App.Step();
        }

        float[] places = [.. system.Particles.ToArray().Select(particle => particle.Position.X).Order()];
        Assert.InRange(places.Length, 120, 130);
        Assert.All(places.Skip(1).Zip(places, (next, place) => next - place), gap => Assert.Equal(1 / PerMetre, gap, 0.01f));
    }

    [Fact]
    public void A_stopped_effect_lives_until_its_last_particle_has_gone()
    {
        var system = _Object.Add(new ParticleSystem { Rate = 30, Lifetime = 1 });
        // The last particle is born just before 0.5 s and lives 1 s. It is still there at 1.4 s
        // and gone at 1.6 s.
        _App.RunFor(0.5);
        system.Stop();
        _App.RunFor(0.9);
        Assert.True(system.HasLife);
        _App.RunFor(0.2);
        Assert.False(system.HasLife);
    }

    [Fact]
    public void Particles_stay_in_the_world_can_be_rewritten_and_end_at_the_plane()
    {
        var sea = new Plane(Vectors.Up, 0);
        var system = _Object.Add(new ParticleSystem { StartSpeed = 0, Lifetime = 100, MaxCount = 3, CollisionPlane = sea });
        // MaxCount is 3, so the fourth particle is dropped. Of the others, the first runs out of
        // lifetime, the second falls onto the plane after 0.2 s, and the third stays where it was
        // although the object moves away.
        for (int i = 0; i < 4; i++)
            system.Emit(new Vector3(i, 1, 0), Color.White);
        system.Particles[0].RemainingLifetime = -1;
        system.Particles[1].Velocity = -Vectors.Up * 5;
        _Object.Transform.Position = new Vector3(50, 0, 0);

        _App.RunFor(0.5);
        Assert.Equal(new Vector3(2, 1, 0), Assert.Single(system.Particles.ToArray()).Position);
    }

    [Fact]
    public void Particles_that_bounce_come_to_rest_on_the_plane()
    {
        // A distance of -1 puts the plane at height 1. The fall of 5 m takes 1 s and ends at 10
        // m/s; half of that is kept, so 0.2 s later the height is 1 + 1 - 0.2 = 1.8.
        var sea = new Plane(Vectors.Up, -1);
        var system = _Object.Add(new ParticleSystem
        {
            StartSpeed = 0, Lifetime = 100, MaxCount = 1, Acceleration = -Vectors.Up * 10, CollisionPlane = sea, Bounce = 0.5f,
        });
        system.Emit(new Vector3(0, 6, 0), Color.White);
        float Height() => Assert.Single(system.Particles.ToArray()).Position.Y;

        _App.RunFor(1.2);
        Assert.InRange(Height(), 1.3f, 2.4f);
        _App.RunFor(5);
        Assert.Equal(1, Height(), 0.05f);
    }

    [Fact]
    public void A_trail_outlives_its_emitting_by_its_time()
    {
        var trail = _Object.Add(new TrailRenderer { Time = 1 });
        // Moving in every frame keeps the trail supplied with points. The last is laid at about 2
        // s and, with a Time of 1, is there at 2.9 s but not at 3.1 s.
        _App.Frame += () => _Object.Transform.Position += Vectors.Forward;
        _App.RunFor(2);
        trail.Emitting = false;
        _App.RunFor(0.9);
        Assert.NotEqual(0, trail.Count);
        _App.RunFor(0.2);
        Assert.Equal(0, trail.Count);
    }

    [Fact]
    public void A_picture_survives_being_saved_and_read()
    {
        // The second pixel pairs full blue with half alpha, so the round trip would show colour
        // being multiplied by alpha.
        byte[] pixels = [255, 0, 0, 255, 0, 0, 255, 128];
        Assert.Equal(pixels, Pictures.Decode(new Texture(1, 2, pixels: pixels).EncodePng()).Pixels.ToArray());
        Assert.Throws<InvalidDataException>(() => Pictures.Decode([1, 2, 3]));
    }
}
