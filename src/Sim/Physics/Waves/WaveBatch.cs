/*
 * Works out where waves carry the water, how it moves and which way its surface faces, for up to
 * eight points in one pass of vector arithmetic. The constructor turns the waves into terms for
 * one moment; the caller then repeats Add, Sum, Result and Clear. Clear keeps the terms, so one
 * batch serves many groups of points. Sum computes all eight lanes even when fewer are filled, so
 * only results below Count have a meaning.
 */
using System.Runtime.CompilerServices;
using Vantor.Drawing.Outdoors;
using Lanes = System.Runtime.Intrinsics.Vector256<float>;
using Wide = System.Runtime.Intrinsics.Vector256;

namespace Zeph.Physics.Waves;

/// <summary>Sums the waves of one moment at eight points side by side: a battle asks for 15,000 sines a frame.</summary>
struct WaveBatch
{
    public const int Capacity = 8;

    /// <summary>
    /// Six slots, so Wave.MaxCount, which bounds the filling, must not be more than six.
    /// </summary>
    readonly InlineArray6<Term> _Terms;
    readonly int _TermCount;
    Triple _Points, _Positions, _Velocities, _Normals;

    public WaveBatch(ReadOnlySpan<WaveDriver> waves, float time)
    {
        foreach (ref readonly var wave in waves)
        {
            // A length of zero would divide by zero in Term. A wave without amplitude is dropped
            // whole, its sideways part included, and waves beyond the maximum are ignored.
            if (wave.Length != 0 && wave.Amplitude != 0 && _TermCount < Wave.MaxCount)
                _Terms[_TermCount++] = new Term(wave, time);
        }
    }

    public int Count { get; private set; }

    /// <summary>
    /// There is no ninth slot: the caller must sum and clear once Count reaches Capacity.
    /// </summary>
    public void Add(Vector3 point) => _Points[Count++] = point;

    public void Clear() => Count = 0;

    /// <summary>Valid after <see cref="Sum"/>.</summary>
    public readonly OceanSampleResult Result(int index) =>
        new() { Position = _Positions[index], Velocity = _Velocities[index], Normal = _Normals[index] };

    public void Sum(OceanSampleOptions options)
    {
        var (askedX, askedY, askedZ) = _Points;
        var (x, y, z) = _Points;
        // Waves also shift water sideways, so the water now at the asked point belongs to a start
        // elsewhere. Each step moves the start back by a share of the miss: with a constant offset
        // of 2, a share of 0.5 and 10 asked for, x goes 10, 9, 8.5 and on towards 8.
        for (int step = 0; options.CompensatePlanarOffset && step < Wave.CompensationSteps; step++)
        {
            var (offsetX, height, offsetZ) = OffsetAt(x, y, z);
            x -= Wave.CompensationShare * (x + offsetX - askedX);
            y -= Wave.CompensationShare * (height - askedY);
            z -= Wave.CompensationShare * (z + offsetZ - askedZ);
        }

        // What was not asked for must read as still, level water and not as the previous group's
        // result.
        _Positions = _Velocities = default;
        _Normals = new Triple(Lanes.Zero, Lanes.One, Lanes.Zero);
        if (options.SamplePosition)
        {
            // Taken anew, since the last step moved x and z after their offset was read.
            var (offsetX, height, offsetZ) = OffsetAt(x, y, z);
            _Positions = new Triple(x + offsetX, height, z + offsetZ);
        }

        if (options.SampleVelocity || options.SampleNormal)
            SumMotion(x, y, z, options);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    readonly (Lanes X, Lanes Y, Lanes Z) OffsetAt(Lanes x, Lanes y, Lanes z)
    {
        Lanes sumX = default, sumY = default, sumZ = default;
        foreach (ref readonly var term in _Terms[.._TermCount])
        {
            var (sine, cosine) = SinCos(term.TurnsAt(x, y, z));
            sumX += cosine * term.Reach.X;
            sumY += sine * term.Reach.Y;
            sumZ += cosine * term.Reach.Z;
        }

        return (sumX, sumY, sumZ);
    }

    void SumMotion(Lanes x, Lanes y, Lanes z, OceanSampleOptions options)
    {
        Lanes flowX = default, flowY = default, flowZ = default, normalX = default, normalY = Lanes.One, normalZ = default;
        foreach (ref readonly var term in _Terms[.._TermCount])
        {
            var (sine, cosine) = SinCos(term.TurnsAt(x, y, z));
            flowX += sine * term.Reach.X;
            flowY -= cosine * term.Reach.Y;
            flowZ += sine * term.Reach.Z;
            normalX -= cosine * term.Slope.X;
            normalY -= sine * term.Slope.Y;
            normalZ -= cosine * term.Slope.Z;
        }

        // Waves can cancel the normal to nothing; the floor keeps the division finite.
        var length = Wide.Max(Wide.Sqrt(normalX * normalX + normalY * normalY + normalZ * normalZ), Wide.Create(1e-6f));
        if (options.SampleVelocity)
            _Velocities = new Triple(flowX, flowY, flowZ);
        if (options.SampleNormal)
            _Normals = new Triple(normalX / length, normalY / length, normalZ / length);
    }

    /// <summary>Sine and cosine of an angle in whole turns, to about a millionth: the series of half the angle, then doubled.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static (Lanes Sine, Lanes Cosine) SinCos(Lanes turns)
    {
        // Dropping whole turns leaves a half angle of at most a quarter turn either way, the range
        // that the short series must cover. For 0.75 turns: 0.75 - 1 = -0.25, the half angle is
        // -π/4 with sine -0.707 and cosine 0.707, and doubling gives -1 and 0.
        var half = (turns - Wide.Round(turns)) * MathF.PI;
        var square = half * half;
        var sine = half * Series(square, 1, -0.16666657f, 0.0083330173f, -1.9806615e-4f, 2.6000548e-6f);
        var cosine = Series(square, 0.99999995f, -0.49999905f, 0.041663585f, -1.3853704e-3f, 2.3153932e-5f);
        return ((sine + sine) * cosine, (cosine - sine) * (cosine + sine));
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Lanes Series(Lanes x, float a, float b, float c, float d, float e)
    {
        // Horner's scheme, from the highest coefficient down. The estimate may or may not fuse its
        // steps, depending on the processor, so the last bits can differ between machines.
        var sum = Wide.MultiplyAddEstimate(x, Wide.Create(e), Wide.Create(d));
        sum = Wide.MultiplyAddEstimate(x, sum, Wide.Create(c));
        sum = Wide.MultiplyAddEstimate(x, sum, Wide.Create(b));
        return Wide.MultiplyAddEstimate(x, sum, Wide.Create(a));
    }

    /// <summary>What one wave adds for each unit of its sine and cosine.</summary>
    readonly struct Term
    {
        /// <summary>
        /// X and Z scale the sideways parts, Y the upright one: Reach.Y is the amplitude, Slope.Y
        /// the steepness.
        /// </summary>
        public readonly Vector3 Reach, Slope;

        readonly Vector3 _TurnsAMetre;
        readonly float _TurnsRun;

        public Term(in WaveDriver wave, float time)
        {
            float number = 2 / wave.Length;
            Reach = (wave.Direction * (wave.Steepness / number)).WithY(wave.Amplitude);
            Slope = (wave.Direction * (number * wave.Amplitude)).WithY(wave.Steepness);
            _TurnsAMetre = wave.Direction * (number / MathF.Tau);

            // Folded in double precision, so that the phase stays exact however long a battle lasts.
            double turns = (double)wave.Speed / wave.Length * time;
            // A speed of 5, a length of 40 and a time of 1002 make 125.25 turns, kept as 0.25.
            _TurnsRun = (float)(turns - Math.Round(turns));
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public Lanes TurnsAt(Lanes x, Lanes y, Lanes z) =>
            x * _TurnsAMetre.X + y * _TurnsAMetre.Y + (z * _TurnsAMetre.Z - Wide.Create(_TurnsRun));
    }

    /// <summary>Eight vectors, held axis by axis.</summary>
    struct Triple
    {
        /// <summary>
        /// Plain floats, so that Add and Result can reach one point by index, while Sum loads and
        /// stores whole axes.
        /// </summary>
        InlineArray8<float> _X, _Y, _Z;

        public Triple(Lanes x, Lanes y, Lanes z)
        {
            Wide.CopyTo(x, _X);
            Wide.CopyTo(y, _Y);
            Wide.CopyTo(z, _Z);
        }

        public Vector3 this[int index]
        {
            readonly get => new(_X[index], _Y[index], _Z[index]);
            set => (_X[index], _Y[index], _Z[index]) = (value.X, value.Y, value.Z);
        }

        public readonly void Deconstruct(out Lanes x, out Lanes y, out Lanes z) =>
            (x, y, z) = (Wide.Create<float>(_X), Wide.Create<float>(_Y), Wide.Create<float>(_Z));
    }
}
