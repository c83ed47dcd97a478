using Quill.EcsView;
using Vantor.Drawing;
using Zeph.Toolbox;

namespace Zeph.Presentation;

/// <summary>For developers: a green box where a remote pawn is thought to be, and a line to where it was last reported.</summary>
public sealed class RawNetworkView : Component, IEntityView
{
    public bool _Enable;

    Mesh? _MeshToDraw;

    public void InitializeView(World world, Entity entity) => _MeshToDraw = null;

    public void UpdateView(World world, Entity entity)
    {
        if (!_Enable || !world.Has<RemoteTag>(entity))
            return;

        _MeshToDraw ??= Object.Find<MeshRenderer>(Scope.Descendants, inactiveToo: true)?.Mesh;
        var (guess, green) = (world.Get<ExtrapolatedData>(entity), new Color(0, 1, 0));
        var box = _MeshToDraw?.Bounds ?? Bounds.Around(Vector3.Zero, Vector3.One);
        GizmoUtils.DrawWiredParallelepipedAtPoint(guess.Pos + guess.Rot.Rotate(box.Center), guess.Rot, box.Size, green);
        App.Graphics.DebugLines.Line(guess.Pos, world.Get<NetworkMovementInput>(entity).Data.Position, green);
    }

    public void CleanUpView(World world, Entity entity) => _MeshToDraw = null;
}
