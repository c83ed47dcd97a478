using Zeph.Models.Land;

namespace Zeph.Tutorials;

/// <summary>A stretch of sea in which the player may be during a step. Heights are ignored.</summary>
public abstract record TutorialBound
{
    public abstract bool InsideBound(Vector3 position);
}

/// <summary>The edge counts as inside.</summary>
public sealed record CircleTutorialBound(Vector2 Center, float Radius = 50) : TutorialBound
{
    public override bool InsideBound(Vector3 position) => Vector2.DistanceSquared(Center, position.XZ()) <= Radius * Radius;
}

/// <summary><c>Deep</c> is its length along the heading of its middle. Its left and near edges are inside, the others are not.</summary>
public sealed record RectTutorialBound(MapPlace Center, float Width = 60, float Deep = 50) : TutorialBound
{
    public override bool InsideBound(Vector3 position)
    {
        var seen = Center.ToLocal(position.XZ());
        return seen.X >= -Width / 2 && seen.X < Width / 2 && seen.Y >= -Deep / 2 && seen.Y < Deep / 2;
    }
}
