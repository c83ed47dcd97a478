using Vantor.Drawing;
using Vantor.Entities;
using Zeph.Core;

namespace Zeph.Border;

/// <summary>The border as it is seen: a curtain of light that stands in the water near the player's unit, and nowhere else.</summary>
public sealed class MapBorder : Component
{
    const float ShownWithin = 100, Height = 7, Depth = 10;

    readonly MeshRenderer _Curtain = new() { Enabled = false };
    readonly Material _Light = new("MapBorder");

    public required MapBoundsRoot Root { get; init; }

    public bool IsShown => _Curtain.Enabled;

    protected override void OnCreated()
    {
        _Curtain.Mesh = BuildMesh();
        _Curtain.Materials = [_Light];
        _Light.Set("_Reach", ShownWithin);
        _Light.Set("_Height", Height);
        Object.Add(_Curtain);
    }

    protected override void OnLateFrame()
    {
        TransformData pose = default;
        _Curtain.Enabled = World.Current is { IsDisposed: false } world && world.TryGet(world.First<LocalPlayerControlTag>(), out pose)
            && Root.RoomAt(pose.Position) < ShownWithin;
        if (IsShown)
            _Light.Set("_PlayerWorldPos", pose.Position);
    }

    Mesh BuildMesh()
    {
        var mesh = new Mesh();
        Vector3[] posts = [.. Root.Bounds2d.SelectMany(corner => new[] { corner.AtHeight(-Depth), corner.AtHeight(Height) })];
        mesh.SetPositions([.. posts.Select(post => post - Transform.Position)]);
        mesh.SetIndices([.. Enumerable.Range(0, Root.Bounds2d.Count).SelectMany(Wall)]);
        return mesh;

        IEnumerable<int> Wall(int index) => new[] { 0, 1, 2, 2, 1, 3 }.Select(post => (2 * index + post) % posts.Length);
    }
}
