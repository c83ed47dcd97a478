using Quill.EcsView;
using Vantor.Drawing;
using Zeph.Toolbox;

namespace Zeph.Presentation;

/// <summary>Under the developers' overlay: a green box where a remote pawn is thought to be, and a line to its last report.</summary>
public sealed class RawNetworkView : Component, IEntityView
{
    Mesh? _MeshToDraw;

    public void InitializeView(World world, Entity entity) => _MeshToDraw = null;

    public void UpdateView(World world, Entity entity)
    {
        if (!App.Interface.Overlay.IsOpen || !world.Has<RemoteTag>(entity)
            || !world.TryGet(entity, out ExtrapolatedData guess) || !world.TryGet(entity, out NetworkMovementInput report))
            return;

        _MeshToDraw ??= Object.Find<MeshRenderer>(Scope.Descendants, inactiveToo: true)?.Mesh;
        var green = new Color(0, 1, 0);
        var box = _MeshToDraw?.Bounds ?? Bounds.Around(Vector3.Zero, Vector3.One);
        GizmoUtils.DrawWiredParallelepipedAtPoint(guess.Pos + guess.Rot.Rotate(box.Center), guess.Rot, box.Size, green);
        App.Graphics.DebugLines.Line(guess.Pos, report.Data.Position, green);
    }

    public void CleanUpView(World world, Entity entity) => _MeshToDraw = null;
}
