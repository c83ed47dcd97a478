/*
 * Builds one closed wall of quads along the map's corners and switches its renderer on or off in
 * each late frame. The mesh is made once, when the component is created; after that only the
 * watched point changes, and the material receives it to place the light. MapBoundsRoot supplies
 * both the corners and the distance to the edge.
 */
using Vantor.Drawing;
using Zeph.Core;
using Zeph.Net.Pawns;
using Zeph.Weapons;

namespace Zeph.Border;

/// <summary>The border as the player sees it: a curtain of light in the water near their unit, and nowhere else.</summary>
public sealed class MapBorder : Component
{
    const float ShownWithin = 100, Height = 7, Depth = 10, AimHeight = 1.2f;

    [Dependency] readonly World _World = null!;
    [Dependency] readonly LocalPlayerControlProvider _LocalPlayerControl = null!;
    [Dependency] readonly PawnSelectedWeaponSocketService _PawnSelectedWeaponSocketService = null!;

    readonly MeshRenderer _Curtain = new() { Enabled = false };
    readonly Material _Light = new("MapBorder");

    public required MapBoundsRoot Root { get; init; }

    public bool IsShown => _Curtain.Enabled;

    protected override void OnCreated()
    {
        ContainerHolder.Container.Inject(this);
        _Curtain.Mesh = BuildMesh();
        _Curtain.Materials = [_Light];
        _Light.Set("_Reach", ShownWithin);
        _Light.Set("_Height", Height);
        Object.Add(_Curtain);
    }

    protected override void OnLateFrame()
    {
        var watched = FindWatchedPoint();
        // The distance is negative outside the map, so the curtain also stays on for a point
        // beyond the edge, however far.
        _Curtain.Enabled = watched is { } point && Root.DistanceToEdge(point) < ShownWithin;
        if (IsShown)
            _Light.Set("_PlayerWorldPos", watched!.Value);
    }

    /// <summary>The player's unit or, while they aim a heavy rocket from above, the point of impact.</summary>
    Vector3? FindWatchedPoint()
    {
        if (!_LocalPlayerControl.TryGetLocalControlEntity(out var unit))
            return null;
        _PawnSelectedWeaponSocketService.TryGetSelectedWeaponSocket(_World.Get<GameEntityId>(unit).Id, out var group);
        if (!_World.Has<HeavyRocketData>(group) || Camera.Main?.Transform is not { Forward.Y: < 0 } eye)
            return _LocalPlayerControl.LocalControlPosition;
        // Follows the view ray down to AimHeight. From a height of 61.2 with a forward of (0,
        // -0.6, 0.8), the factor is (1.2 - 61.2) / -0.6 = 100, which lands 80 metres ahead. The
        // check for a negative Y above rules out a division by zero.
        return eye.Position + eye.Forward * ((AimHeight - eye.Position.Y) / eye.Forward.Y);
    }

    Mesh BuildMesh()
    {
        var mesh = new Mesh();
        Vector3[] posts = [.. Root.Bounds2d.SelectMany(corner => new[] { corner.AtHeight(-Depth), corner.AtHeight(Height) })];
        // The corners are world positions, while the mesh hangs on this object, so its position is
        // taken off again.
        mesh.SetPositions([.. posts.Select(post => post - Transform.Position)]);
        mesh.SetIndices([.. Enumerable.Range(0, Root.Bounds2d.Count).SelectMany(Wall)]);
        return mesh;

        // Each corner owns two posts, the lower one first. The remainder closes the ring: with
        // four corners, wall 3 gets 6, 7, 0, 0, 7, 1 and so ends at the first corner.
        IEnumerable<int> Wall(int index) => new[] { 0, 1, 2, 2, 1, 3 }.Select(post => (2 * index + post) % posts.Length);
    }
}
