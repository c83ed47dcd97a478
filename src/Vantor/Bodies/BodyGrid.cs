using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Vantor.Entities;

namespace Vantor.Bodies;

/// <summary>
/// The bodies that one kind of query looks for, by the squares of the map that their boxes touch. Most of these queries are about empty
/// squares.
/// </summary>
public sealed class BodyGrid
{
    /// <summary>In metres. The squares repeat after <see cref="Squares"/> of them, so that a map of any size fits.</summary>
    const float SquareSide = 32;
    const int Squares = 32;

    readonly ShapeIndex _Index;
    readonly CollisionFilter _Filter;
    readonly Func<Entity, bool>? _Wanted;

    readonly Square[] _Squares = new Square[Squares * Squares];
    readonly List<(int Place, int Next)> _Entries = [default];
    readonly List<Place> _Places = [];
    int _Revision = -1;

    internal BodyGrid(ShapeIndex index, CollisionFilter filter, Func<Entity, bool>? wanted) =>
        (_Index, _Filter, _Wanted) = (index, filter, wanted);

    /// <summary>Whether the box around some body of these categories touches this box. False means that no query in it can find one.</summary>
    public bool MayBeIn(Vector3 low, Vector3 high, uint categories = uint.MaxValue)
    {
        if (_Revision != _Index.Revision)
            Rebuild();

        var (west, south, east, north) = SquaresOf(low, high);
        var entries = CollectionsMarshal.AsSpan(_Entries);
        var places = CollectionsMarshal.AsSpan(_Places);
        for (var z = south; z <= north; z++)
        {
            for (var x = west; x <= east; x++)
            {
                ref readonly var square = ref SquareAt(x, z);
                if (low.Y > square.Top)
                    continue;

                for (var entry = square.First; entry != 0; entry = entries[entry].Next)
                {
                    ref readonly var place = ref places[entries[entry].Place];
                    if ((place.Category & categories) != 0 && place.Touches(low, high) && place.Mesh?.Touches(low, high) != false)
                        return true;
                }
            }
        }

        return false;
    }

    void Rebuild()
    {
        _Revision = _Index.Revision;
        Array.Clear(_Squares);
        _Entries.RemoveRange(1, _Entries.Count - 1);
        _Places.Clear();
        foreach (var kind in _Index.Kinds)
        {
            if (!kind.Filter.Meets(_Filter))
                continue;

            var bodies = kind.Bodies;
            for (var i = 0; i < bodies.Length; i++)
            {
                if (_Wanted?.Invoke(bodies[i].Entity) != false)
                    Add(kind.Boxes[i], kind.Filter.BelongsTo, bodies[i].Mesh);
            }
        }
    }

    void Add((Vector3 Low, Vector3 High) box, uint category, BoundingVolumeHierarchy? mesh)
    {
        var (low, high) = box;
        var (west, south, east, north) = SquaresOf(low, high);
        for (var z = south; z <= north; z++)
        {
            for (var x = west; x <= east; x++)
            {
                ref var square = ref SquareAt(x, z);
                square.Top = square.First == 0 ? high.Y : Math.Max(square.Top, high.Y);
                _Entries.Add((_Places.Count, square.First));
                square.First = _Entries.Count - 1;
            }
        }

        _Places.Add(new Place(low.AsVector128(), high.AsVector128(), category, mesh));
    }

    ref Square SquareAt(int x, int z) => ref _Squares[(z & (Squares - 1)) * Squares + (x & (Squares - 1))];

    /// <summary>The squares that a box touches, each once.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static (int West, int South, int East, int North) SquaresOf(Vector3 low, Vector3 high)
    {
        var first = Vector128.ConvertToInt32Native(Vector128.Floor(low.AsVector128() * (1 / SquareSide)));
        var last = Vector128.ConvertToInt32Native(Vector128.Floor(high.AsVector128() * (1 / SquareSide)));
        last = Vector128.Min(last, first + Vector128.Create(Squares - 1));
        return (first[0], first[2], last[0], last[2]);
    }

    struct Square
    {
        /// <summary>The number of the square's first entry; 0 for none.</summary>
        public int First;

        /// <summary>The height above which the square is empty: most shells fly there.</summary>
        public float Top;
    }

    readonly record struct Place(Vector128<float> Low, Vector128<float> High, uint Category, BoundingVolumeHierarchy? Mesh)
    {
        public bool Touches(Vector3 low, Vector3 high) =>
            !Vector128.GreaterThanAny(Low, high.AsVector128()) && !Vector128.GreaterThanAny(low.AsVector128(), High);
    }
}
