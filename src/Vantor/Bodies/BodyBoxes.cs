using System.Runtime.Intrinsics;
using Jitter2.LinearMath;

namespace Vantor.Bodies;

/// <summary>
/// The box around each body, held axis by axis so that several are tested at once. For the few hundred bodies of a world that is
/// about twice as quick as the solver's tree, which also holds every triangle of the land.
/// </summary>
internal sealed class BodyBoxes
{
    const int Lanes = 8;

    readonly List<SolverBody> _Bodies = [];
    Batch[] _Batches = [];
    int[] _Found = [];

    public SolverBody this[int index] => _Bodies[index];

    public void Gather(List<SolverBody> bodies)
    {
        _Bodies.Clear();
        if (_Batches.Length * Lanes < bodies.Count)
        {
            _Batches = new Batch[2 * bodies.Count / Lanes + 1];
            _Found = new int[_Batches.Length * Lanes];
        }

        Array.Clear(_Batches);

        foreach (var body in bodies)
        {
            if (body.Box is not { } box)
                continue;

            _Batches[_Bodies.Count / Lanes].Put(_Bodies.Count % Lanes, box, body.Filter.BelongsTo);
            _Bodies.Add(body);
        }
    }

    /// <summary>The indices of the bodies of these categories whose boxes touch this one; good until the next question.</summary>
    public ReadOnlySpan<int> Touching(Vector3 low, Vector3 high, uint categories)
    {
        var count = 0;
        var sought = Vector256.Create(categories);
        Extents x = new(low.X, high.X), y = new(low.Y, high.Y), z = new(low.Z, high.Z);
        for (var first = 0; first < _Bodies.Count; first += Lanes)
        {
            ref readonly var batch = ref _Batches[first / Lanes];
            if ((batch.AllCategories & categories) == 0)
                continue;

            var isSought = Vector256.GreaterThan(batch.Categories & sought, Vector256<uint>.Zero);
            var touching = isSought & batch.X.Overlap(x) & batch.Y.Overlap(y) & batch.Z.Overlap(z);
            for (var lanes = touching.ExtractMostSignificantBits(); lanes != 0; lanes &= lanes - 1)
                _Found[count++] = first + BitOperations.TrailingZeroCount(lanes);
        }

        return _Found.AsSpan(0, count);
    }

    /// <summary>One box in each lane; a lane without one has no category.</summary>
    struct Batch
    {
        public Extents X, Y, Z;
        public Vector256<uint> Categories;
        public uint AllCategories;

        public void Put(int lane, in JBoundingBox box, uint category)
        {
            X.Put(lane, box.Min.X, box.Max.X);
            Y.Put(lane, box.Min.Y, box.Max.Y);
            Z.Put(lane, box.Min.Z, box.Max.Z);
            Categories = Categories.WithElement(lane, category);
            AllCategories |= category;
        }
    }

    /// <summary>From where to where the boxes of a batch reach along one axis.</summary>
    struct Extents(float low, float high)
    {
        Vector256<float> _Low = Vector256.Create(low), _High = Vector256.Create(high);

        public void Put(int lane, float from, float to)
        {
            _Low = _Low.WithElement(lane, from);
            _High = _High.WithElement(lane, to);
        }

        /// <summary>All bits are set in each lane that shares a point with the other's.</summary>
        public readonly Vector256<uint> Overlap(in Extents other) =>
            (Vector256.LessThanOrEqual(_Low, other._High) & Vector256.GreaterThanOrEqual(_High, other._Low)).AsUInt32();
    }
}
