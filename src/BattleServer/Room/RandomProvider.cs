namespace Quill.Room;

/// <summary>A room's random numbers. Every range includes its minimum but not its maximum.</summary>
public interface IRandomProvider
{
    double Range(double min, double max);
    float Range(float min, float max);
    int Range(int min, int max);
    int Next();
}

/// <summary>Seeded from the thread's generator, so it is as unpredictable or as repeatable as that.</summary>
public sealed class RandomProvider : IRandomProvider
{
    readonly Random _Random = new((int)(SeededRandom.Shared.NextUInt() >> 1));

    public double Range(double min, double max) => min + (max - min) * _Random.NextDouble();
    public float Range(float min, float max) => min + (max - min) * (float)_Random.NextDouble();
    public int Range(int min, int max) => _Random.Next(min, max);
    public int Next() => _Random.Next();
}
