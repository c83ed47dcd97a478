namespace Vantor.Navigation;

/// <summary>The straight legs between the corners of a navigation mesh, and the search for the shortest chain of them.</summary>
sealed class VisibilityGraph
{
    const int None = -1;

    readonly PathCorner[] _Corners;
    readonly Func<Vector2, Vector2, bool> _IsClear;
    readonly List<int>[] _Legs;
    readonly float[] _Travelled;
    readonly int[] _CameFrom;

    /// <summary>Corners by the minimum length of a path through them.</summary>
    readonly PriorityQueue<int, float> _Frontier = new();

    public VisibilityGraph(PathCorner[] corners, Func<Vector2, Vector2, bool> isClear)
    {
        _Corners = corners;
        _IsClear = isClear;
        _Legs = [.. corners.Select(_ => new List<int>())];
        _Travelled = new float[corners.Length];
        _CameFrom = new int[corners.Length];
        for (int one = 0; one < corners.Length; one++)
        {
            for (int other = 0; other < one; other++)
                Join(one, other);
        }
    }

    /// <summary>Fills an empty list with the corners on the shortest path between two points.</summary>
    public bool FindWay(Vector2 from, Vector2 to, List<Vector3> way)
    {
        Array.Fill(_Travelled, float.MaxValue);
        _Frontier.Clear();
        for (int corner = 0; corner < _Corners.Length; corner++)
        {
            if (IsSeenFrom(from, corner))
                Reach(corner, None, Vector2.Distance(from, _Corners[corner].Place), to);
        }

        while (_Frontier.TryDequeue(out int corner, out _))
        {
            if (IsSeenFrom(to, corner))
            {
                for (int passed = corner; passed != None; passed = _CameFrom[passed])
                    way.Insert(0, _Corners[passed].Place.AtHeight(0));
                return true;
            }

            foreach (int next in _Legs[corner])
                Reach(next, corner, _Travelled[corner] + Vector2.Distance(_Corners[corner].Place, _Corners[next].Place), to);
        }

        return false;
    }

    void Join(int one, int other)
    {
        bool grazesBoth = _Corners[one].IsGrazedFrom(_Corners[other].Tip) && _Corners[other].IsGrazedFrom(_Corners[one].Tip);
        if (!grazesBoth || !_IsClear(_Corners[one].Place, _Corners[other].Place))
            return;
        _Legs[one].Add(other);
        _Legs[other].Add(one);
    }

    bool IsSeenFrom(Vector2 point, int corner) => _Corners[corner].IsGrazedFrom(point) && _IsClear(point, _Corners[corner].Place);

    void Reach(int corner, int cameFrom, float travelled, Vector2 goal)
    {
        if (travelled >= _Travelled[corner])
            return;
        _Travelled[corner] = travelled;
        _CameFrom[corner] = cameFrom;
        _Frontier.Enqueue(corner, travelled + Vector2.Distance(_Corners[corner].Place, goal));
    }
}
