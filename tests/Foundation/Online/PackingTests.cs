/*
 * Checks the codecs that pack numbers, positions and directions for the network, at their limits
 * as well as in range. Directions share the shipped sphere table, which turns one byte into a unit
 * vector and back, so encoder and decoder must be given the same table.
 */
using Zeph.Online.Rooms;

namespace Zeph.Tests.Online;

public sealed class PackingTests
{
    static readonly SphereDistributionConfig _Table = ContentFiles.Shipped.Read<SphereDistributionConfig>(SphereDistributionConfig.Path);

    /// <summary>
    /// The wrapped byte keeps the low 8 bits of value * 255: 2 gives 510 - 256 = 254, and -1 gives
    /// -255 + 256 = 1. The factor maps -1 to 1 onto 0 to 255, cutting 127.5 to 127 in the middle.
    /// </summary>
    [Theory]
    [InlineData(1, 32767, 255, 255)]
    [InlineData(-1, -32767, 0, 1)]
    [InlineData(0, 0, 127, 0)]
    [InlineData(-0.00001f, 0, 127, 0)]
    [InlineData(2, 32767, 255, 254)]
    [InlineData(-2, -32768, 0, 2)]
    [InlineData(float.NaN, 32767, 255, 0)]
    public void Numbers_are_cut_clamped_or_wrapped_bit_for_bit(float value, short fraction, byte factor, byte hard) =>
        Assert.Equal((fraction, factor, hard), ((value * 8).EncodeFloat(8), value.EncodeFactor(), (value * 8).EncodeFloatHard(8)));

    [Fact]
    public void A_position_beyond_the_map_is_logged_and_held_at_its_edge()
    {
        using var log = new StrictLog();
        new Vector3(301, -12.34f, 400).EncodePositionData(out var x, out var y, out var z, 300);
        Assert.True(Vector3.Distance(new Vector3(300, -12.34f, 300), NetworkCompressExtension.DecodePositionData(x, y, z, 300)) < 0.01f);
        // Two axes are out of range, yet one error is logged.
        Assert.Equal(["Position is out of range"], log.Errors);
    }

    [Fact]
    public void The_stored_table_is_the_generators_and_every_code_comes_back()
    {
        var generated = SphereDistributionGenerator.Generate(_Table.N, _Table.K);
        Assert.Equal(generated.DistributionLayers, _Table.DistributionLayers);
        for (byte code = 0; code < 228; code++)
        {
            Assert.True(Vector3.Distance(generated.GlobalPointArray[code], code.DecodeNormalizedVector(_Table)) < 1e-3f);
            // Tripling the vector shows that only its direction counts.
            Assert.Equal(code, (code.DecodeNormalizedVector(_Table) * 3).EncodeNormalizedVector(_Table));
        }
    }

    [Fact]
    public void Any_direction_has_a_code_near_it()
    {
        var random = new SeededRandom(1);
        for (var i = 0; i < 2000; i++)
        {
            var direction = random.OnUnitSphere();
            Assert.InRange(Vectors.Angle(direction, direction.EncodeNormalizedVector(_Table).DecodeNormalizedVector(_Table)), 0, 11.5f);
        }

        // Directions without a usable length, and one a hair off the axis, come back as straight
        // ahead.
        Vector3[] ahead = [Vector3.Zero, new(float.NaN), new(-1e-4f, 0, 1)];
        Assert.All(
            ahead, direction => Assert.Equal(Vector3.UnitZ, direction.EncodeNormalizedVector(_Table).DecodeNormalizedVector(_Table)));
    }
}
