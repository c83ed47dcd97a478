using System.Runtime.InteropServices;

namespace Vantor.Drawing.Outdoors;

/// <summary>The ribbons of all wakes in sight as one mesh, in the form that Outdoors/Wake.glsl reads.</summary>
sealed class WakeMesh
{
    readonly Mesh _Mesh = new() { Name = "Wakes" };
    readonly List<Vector3> _Positions = [];
    readonly List<Vector4> _Places = [], _Hulls = [];
    readonly List<int> _Indices = [];
    (float Length, float Beam, int FirstVertex) _Hull;

    public void Clear()
    {
        _Positions.Clear();
        _Places.Clear();
        _Hulls.Clear();
        _Indices.Clear();
    }

    public void Begin(float length, float beam) => _Hull = (length, beam, _Positions.Count);

    /// <param name="along">The row's place along the ship's track, in metres; the pattern in the water is fixed to it.</param>
    /// <param name="spread">The ribbon's width to port and to starboard of the track.</param>
    public void AddRow(Vector2 place, Vector2 ahead, float behindBow, float along, Vector2 spread, float power, float strength)
    {
        var starboard = new Vector2(ahead.Y, -ahead.X);
        int first = _Positions.Count;
        for (int side = -1; side <= 1; side++)
        {
            float off = side * (side < 0 ? spread.X : spread.Y);
            _Positions.Add((place + starboard * off).AtHeight(0));
            _Places.Add(new Vector4(behindBow, off, side, strength));
            _Hulls.Add(new Vector4(_Hull.Length, _Hull.Beam / 2, power, along));
        }

        bool isFirstRow = first == _Hull.FirstVertex;
        if (isFirstRow)
            return;

        for (int corner = first; corner < first + 2; corner++)
            _Indices.AddRange(corner - 3, corner - 2, corner, corner, corner - 2, corner + 1);
    }

    public void Draw(CommandList commands, Material material)
    {
        _Mesh.SetPositions(CollectionsMarshal.AsSpan(_Positions)).SetUv1(CollectionsMarshal.AsSpan(_Places));
        _Mesh.SetTangents(CollectionsMarshal.AsSpan(_Hulls)).SetIndices(CollectionsMarshal.AsSpan(_Indices));
        commands.DrawMesh(_Mesh, Matrix4x4.Identity, material);
    }
}
