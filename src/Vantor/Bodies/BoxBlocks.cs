using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Jitter2.LinearMath;
using Vantor.Entities;

namespace Vantor.Bodies;

/// <summary>Boxes in blocks of eight that are tested together.</summary>
internal sealed class BoxBlocks
{
    public const int Lanes = 8;

    /// <summary>Each block holds the lows of its boxes in x, y and z, then their highs.</summary>
    const int BlockLength = 6 * Lanes;

    float[] _Sides = [];

    public int Count { get; private set; }
    public int Blocks => (Count + Lanes - 1) / Lanes;

    public (Vector3 Low, Vector3 High) this[int index]
    {
        get
        {
            var box = _Sides.AsSpan(index / Lanes * BlockLength + index % Lanes);
            return (new Vector3(box[0], box[Lanes], box[2 * Lanes]), new Vector3(box[3 * Lanes], box[4 * Lanes], box[5 * Lanes]));
        }
    }

    /// <summary>The number of the first box that a test of a block has met.</summary>
    public static int IndexOf(int block, uint met) => block * Lanes + BitOperations.TrailingZeroCount(met);

    public void Clear() => Count = 0;

    public void Add(in JBoundingBox box)
    {
        var place = Count / Lanes * BlockLength + Count % Lanes;
        if (place + BlockLength > _Sides.Length)
            Array.Resize(ref _Sides, Math.Max((Blocks + 1) * BlockLength, _Sides.Length * 2));

        Vector3 low = box.Min, high = box.Max;
        for (var axis = 0; axis < 3; axis++)
        {
            _Sides[place + axis * Lanes] = low[axis];
            _Sides[place + (axis + 3) * Lanes] = high[axis];
        }

        Count++;
    }

    /// <summary>The box around all boxes of a block.</summary>
    public JBoundingBox Around(int block)
    {
        Vector3 low = new(float.PositiveInfinity), high = new(float.NegativeInfinity);
        for (var lane = 0; lane < Math.Min(Lanes, Count - block * Lanes); lane++)
        {
            for (var axis = 0; axis < 3; axis++)
            {
                low[axis] = Math.Min(low[axis], _Sides[block * BlockLength + axis * Lanes + lane]);
                high[axis] = Math.Max(high[axis], _Sides[block * BlockLength + (axis + 3) * Lanes + lane]);
            }
        }

        return new JBoundingBox(low, high);
    }

    /// <summary>One bit for each box of the block that touches this one.</summary>
    public uint Touching(int block, Vector3 low, Vector3 high)
    {
        var apart = Vector256.GreaterThan(Side(block, 0), Vector256.Create(high.X))
            | Vector256.GreaterThan(Side(block, 1), Vector256.Create(high.Y))
            | Vector256.GreaterThan(Side(block, 2), Vector256.Create(high.Z))
            | Vector256.LessThan(Side(block, 3), Vector256.Create(low.X))
            | Vector256.LessThan(Side(block, 4), Vector256.Create(low.Y))
            | Vector256.LessThan(Side(block, 5), Vector256.Create(low.Z));
        return ~apart.ExtractMostSignificantBits() & Filled(block);
    }

    /// <summary>One bit for each box of the block that the line meets between its start and this share of its length.</summary>
    public uint Crossed(int block, in Line line, float share)
    {
        var enter = Vector256<float>.Zero;
        var leave = Vector256.Create(share);
        Clip(Side(block, 0), Side(block, 3), line.From.X, line.Inverse.X, ref enter, ref leave);
        Clip(Side(block, 1), Side(block, 4), line.From.Y, line.Inverse.Y, ref enter, ref leave);
        Clip(Side(block, 2), Side(block, 5), line.From.Z, line.Inverse.Z, ref enter, ref leave);
        return Vector256.LessThanOrEqual(enter, leave).ExtractMostSignificantBits() & Filled(block);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Clip(
        Vector256<float> low, Vector256<float> high, float from, float inverse, ref Vector256<float> enter, ref Vector256<float> leave)
    {
        var toLow = (low - Vector256.Create(from)) * inverse;
        var toHigh = (high - Vector256.Create(from)) * inverse;
        enter = Vector256.MaxNative(enter, Vector256.MinNative(toLow, toHigh));
        leave = Vector256.MinNative(leave, Vector256.MaxNative(toLow, toHigh));
    }

    /// <summary>The block must exist; nothing is checked.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    Vector256<float> Side(int block, int side) => Vector256.LoadUnsafe(ref _Sides.Unchecked(block * BlockLength + side * Lanes));

    /// <summary>One bit for each box of the block; the last block may not be full.</summary>
    uint Filled(int block) => (1u << Math.Min(Count - block * Lanes, Lanes)) - 1;

    /// <summary>A line, prepared for the box tests.</summary>
    public readonly struct Line(Vector3 from, Vector3 way)
    {
        /// <summary>Stands in for a length of 0, whose inverse would break the test.</summary>
        const float MinLength = 1e-20f;

        public readonly Vector3 From = from;
        public readonly Vector3 Inverse = new(1 / NotZero(way.X), 1 / NotZero(way.Y), 1 / NotZero(way.Z));

        static float NotZero(float value) => MathF.Abs(value) < MinLength ? MinLength : value;
    }
}
