using Zeph.Physics.Waves;

namespace Zeph.Projectiles.Flight;

/// <summary>The waves of this frame, as projectiles meet them.</summary>
struct SeaSurface(World world)
{
    /// <summary>Metres above which nothing is taken to touch a wave.</summary>
    public const float HighestCrest = 2;

    /// <summary>No trough reaches down to this height.</summary>
    const float LowestTrough = -4;

    WaveBatch _Waves = new(world.SingletonBuffer<WaveDriver>().Span, world.Singleton<ServerTime>().RoomSeconds);

    public float HeightAt(Vector3 point)
    {
        _Waves.Clear();
        _Waves.Add(point);
        _Waves.Sum(OceanSampleOptions.RawPosition);
        return _Waves.Result(0).Position.Y;
    }

    public bool Covers(Vector3 point) => point.Y < LowestTrough || (point.Y <= HighestCrest && point.Y < HeightAt(point));
}
