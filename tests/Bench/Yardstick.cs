using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Zeph.Bench;

/// <summary>
/// A fixed piece of work that behaves like a frame of battle: many systems, each with its own code, read and write data outside the nearest
/// caches and follow references. Results in yardsticks differ less between machines than milliseconds, so processor time is judged by it.
/// </summary>
/// <remarks>
/// It uses no code of the game, since a slower game would then make it longer. On the quiet machine where the limits were set it takes 0.9
/// ms.
/// </remarks>
public sealed class Yardstick
{
    const int Systems = 64, ThingsOfASystem = 1152, RunsOfAReading = 15;

    /// <summary>How long a reading stays valid for the work measured beside it.</summary>
    static readonly TimeSpan _Fresh = TimeSpan.FromSeconds(0.5);

    readonly Thing[] _Things = new Thing[Systems * ThingsOfASystem];
    readonly Walk[] _Walks = new Walk[Systems];
    readonly List<double> _Readings = [];
    long _LastReading;

    public Yardstick()
    {
        for (int i = 0; i < _Things.Length; i++)
            _Things[i].Dice = Next((uint)i);

        var kind = typeof(Thing);
        for (int i = 0; i < Systems; i++)
        {
            kind = typeof(Kind<>).MakeGenericType(kind);
            _Walks[i] = (Walk)Activator.CreateInstance(typeof(Walk<>).MakeGenericType(kind))!;
        }

        Run();
        Read();
    }

    /// <summary>The median of all readings of this process.</summary>
    public double Milliseconds => Timing.Of(_Readings).Median;

    public void Read()
    {
        _Readings.Add(Enumerable.Range(0, RunsOfAReading).Min(_ => Measure.Once(Run)));
        _LastReading = Stopwatch.GetTimestamp();
    }

    public void ReadUnlessFresh()
    {
        if (Stopwatch.GetElapsedTime(_LastReading) > _Fresh)
            Read();
    }

    void Run()
    {
        for (int i = 0; i < Systems; i++)
            _Walks[i].Visit(_Things, i * ThingsOfASystem);
    }

    static uint Next(uint dice) => dice * 1664525 + 1013904223;

    /// <summary>Nesting it gives as many different types as there are systems.</summary>
    struct Kind<T>;

    /// <summary>Fills a line of the cache.</summary>
    [StructLayout(LayoutKind.Sequential, Size = 64)]
    struct Thing
    {
        public uint Dice;
        public int Hits;
        public Vector3 Place, Speed;

        public readonly int TargetAmong(int count) => (int)((ulong)Dice * (uint)count >> 32);
    }

    abstract class Walk
    {
        public abstract void Visit(Thing[] things, int first);
    }

    /// <summary>The compiler makes machine code for each kind, optimised at once, so that the first reading is like the last.</summary>
    sealed class Walk<TKind> : Walk where TKind : struct
    {
        const uint Quarter = uint.MaxValue / 4;

        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        public override void Visit(Thing[] things, int first)
        {
            foreach (ref var own in things.AsSpan(first, ThingsOfASystem))
            {
                own.Dice = Next(own.Dice);
                ref var target = ref things[own.TargetAmong(things.Length)];
                ref var beyond = ref things[target.TargetAmong(things.Length)];
                var way = beyond.Place - own.Place;
                if (Next(target.Dice) < Quarter)
                    Hit(ref target, way);
                else if (beyond.Dice < 2 * Quarter)
                    own.Speed = (own.Speed + way) / 4;
                own.Place = (own.Place + own.Speed + Vector3.One) / 4;
            }
        }

        [MethodImpl(MethodImplOptions.AggressiveOptimization | MethodImplOptions.NoInlining)]
        static void Hit(ref Thing target, Vector3 way)
        {
            target.Hits++;
            target.Speed = Vector3.Normalize(way + Vector3.One);
        }
    }
}
