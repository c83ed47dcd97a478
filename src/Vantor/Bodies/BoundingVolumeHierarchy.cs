/*
 * Finds the triangles whose boxes meet a given box or ray by walking down a tree with up to eight
 * children per node. The constructor sorts the triangles, packs their boxes into blocks of eight,
 * and boxes each block into the next coarser level. Queries start at block 0 of the last level. No
 * child links are stored: box n of one level encloses block n of the level below, and at level 0
 * the same number picks the triangle.
 */
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Vantor.Bodies;

/// <summary>
/// A tree of boxes around the triangles of a mesh that does not move. Neighbours lie side by side, and each level has an eighth of the
/// boxes of the one below.
/// </summary>
internal sealed class BoundingVolumeHierarchy
{
    readonly RigidBodyShape[] _Triangles;
    readonly List<BoxBlocks> _Levels = [];

    public BoundingVolumeHierarchy(IReadOnlyList<RigidBodyShape> triangles)
    {
        _Triangles = [.. triangles];
        // Must come before the boxes are added, since box n of level 0 has to belong to triangle
        // n.
        Array.Sort(Array.ConvertAll(_Triangles, MortonCode), _Triangles);

        var level = new BoxBlocks();
        foreach (var triangle in _Triangles)
            level.Add(triangle.WorldBoundingBox);
        _Levels.Add(level);
        // 100 triangles fill 13 blocks; their 13 boxes fill 2 blocks, and those 2 boxes fill one,
        // which ends the loop.
        while (level.Blocks > 1)
        {
            var finer = level;
            level = new BoxBlocks();
            for (var block = 0; block < finer.Blocks; block++)
                level.Add(finer.Around(block));
            _Levels.Add(level);
        }

        Bounds = level.Around(0);
    }

    public JBoundingBox Bounds { get; }

    public bool Touches(Vector3 low, Vector3 high) => Touches(_Levels.Count - 1, 0, low, high);

    public void Gather(Vector3 low, Vector3 high, List<RigidBodyShape> found) => Gather(_Levels.Count - 1, 0, low, high, found);

    public void Cast(ref RayQuery ray) => Cast(_Levels.Count - 1, 0, ref ray);

    bool Touches(int level, int block, Vector3 low, Vector3 high)
    {
        // Clearing the lowest set bit moves on to the next box met, as IndexOf reads only the
        // lowest.
        for (var met = _Levels[level].Touching(block, low, high); met != 0; met &= met - 1)
        {
            if (level == 0 || Touches(level - 1, BoxBlocks.IndexOf(block, met), low, high))
                return true;
        }

        return false;
    }

    void Gather(int level, int block, Vector3 low, Vector3 high, List<RigidBodyShape> found)
    {
        for (var met = _Levels[level].Touching(block, low, high); met != 0; met &= met - 1)
        {
            if (level == 0)
                found.Add(_Triangles[BoxBlocks.IndexOf(block, met)]);
            else
                Gather(level - 1, BoxBlocks.IndexOf(block, met), low, high, found);
        }
    }

    void Cast(int level, int block, ref RayQuery ray)
    {
        for (var met = _Levels[level].Crossed(block, ray.Line, ray.Share); met != 0; met &= met - 1)
        {
            if (level == 0)
                ray.Try(_Triangles[BoxBlocks.IndexOf(block, met)]);
            else
                Cast(level - 1, BoxBlocks.IndexOf(block, met), ref ray);
        }
    }

    /// <summary>Weaves the bits of east and north together, so that what is near in the order is near on the map.</summary>
    static ulong MortonCode(RigidBodyShape triangle)
    {
        Vector3 center = triangle.WorldBoundingBox.Center;
        return Spread(center.X) | Spread(center.Z) << 1;
    }

    static ulong Spread(float metres)
    {
        const float StepsAMetre = 4;

        // Flipping the sign bit keeps negative positions below positive ones once unsigned: -0.25
        // m gives 0x7FFFFFFF, 0 gives 0x80000000.
        ulong bits = (uint)((int)(metres * StepsAMetre) ^ int.MinValue);
        // From here bit n moves to bit 2n, so 111 becomes 10101, leaving the odd places free for
        // the other axis.
        bits = (bits | bits << 16) & 0x0000FFFF0000FFFF;
        bits = (bits | bits << 8) & 0x00FF00FF00FF00FF;
        bits = (bits | bits << 4) & 0x0F0F0F0F0F0F0F0F;
        bits = (bits | bits << 2) & 0x3333333333333333;
        return (bits | bits << 1) & 0x5555555555555555;
    }
}
