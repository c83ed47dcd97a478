/*
 * Turns rows of points into flat bands that face the camera. Add appends two vertices per point to
 * the shared lists and joins them to the pair before; Flush uploads the lists, draws them in one
 * call and empties them. The bands suit only the view given to Add, so flush before another camera
 * adds its own.
 */
using System.Runtime.InteropServices;

namespace Vantor.Drawing.Effects;

/// <summary>A point of a trail or line, with the ribbon's full width there.</summary>
readonly record struct RibbonPoint(Vector3 Position, float Width, Color Color);

/// <summary>The trails and lines of one picture, as one mesh.</summary>
sealed class RibbonBatch
{
    readonly Mesh _Mesh = new() { Name = "Ribbons" };
    readonly List<Vector3> _Positions = [];
    readonly List<Color> _Colors = [];
    readonly List<Vector4> _Looks = [];
    readonly List<int> _Indices = [];

    public int Count => _Positions.Count;

    public void Add(ReadOnlySpan<RibbonPoint> points, RibbonLook look, CameraView view)
    {
        if (points.Length < 2)
            return;
        float along = 0;
        for (int i = 0; i < points.Length; i++)
        {
            var (position, width, color) = points[i];
            var before = points[Math.Max(i - 1, 0)].Position;
            var towardsCamera = view.Position - position;
            // The end points lack one neighbour and use themselves instead, which leaves the
            // direction of their only segment.
            var direction = points[Math.Min(i + 1, points.Length - 1)].Position - before;
            along += Vector3.Distance(before, position);

            // A ribbon thinner than a pixel would flicker, so it keeps that width and fades instead.
            float shownWidth = Math.Max(width, 1.5f * view.PixelAngle * towardsCamera.Length());
            var side = Vector3.Cross(direction.Normalized(), towardsCamera.Normalized()).Normalized();
            // A width of 0.02 shown as 0.05 keeps 40 % of its alpha; the check avoids dividing 0
            // by 0.
            color.A *= shownWidth > 0 ? width / shownWidth : 0;

            int first = _Positions.Count;
            _Positions.AddRange(position - side * shownWidth / 2, position + side * shownWidth / 2);
            _Colors.AddRange(color, color);
            _Looks.AddRange(new Vector4(-1, along, (int)look, width), new Vector4(1, along, (int)look, width));
            // Two triangles join this pair to the last: at the second point of the first ribbon,
            // 0-1-2 and 2-1-3. The first point joins nothing, which keeps ribbons apart.
            if (i > 0)
                _Indices.AddRange(first - 2, first - 1, first, first, first - 1, first + 1);
        }
    }

    public void Flush(CommandList commands, Material material)
    {
        _Mesh.SetPositions(CollectionsMarshal.AsSpan(_Positions)).SetColors(CollectionsMarshal.AsSpan(_Colors));
        _Mesh.SetUv1(CollectionsMarshal.AsSpan(_Looks)).SetIndices(CollectionsMarshal.AsSpan(_Indices));
        commands.DrawMesh(_Mesh, Matrix4x4.Identity, material);
        _Positions.Clear();
        _Colors.Clear();
        _Looks.Clear();
        _Indices.Clear();
    }
}
