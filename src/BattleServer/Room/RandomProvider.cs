namespace Quill.Room;

/// <summary>A room's dice. Every range includes its minimum and not its maximum.</summary>
public interface IRandomProvider
{
    double Range(double min, double max);
    float Range(float min, float max);
    int Range(int min, int max);
    int Next();
}

/// <summary>Seeded from the thread's generator: as unpredictable as that, and as repeatable.</summary>
public sealed class RandomProvider : IRandomProvider
{
    readonly Random _Random = new((int)(SeededRandom.Shared.NextUInt() >> 1));

    public double Range(double min, double max) => min + (max - min) * _Random.NextDouble();
    public float Range(float min, float max) => min + (max - min) * (float)_Random.NextDouble();
    public int Range(int min, int max) => _Random.Next(min, max);
    public int Next() => _Random.Next();
}
