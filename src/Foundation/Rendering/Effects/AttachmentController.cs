using Vantor.Drawing.Effects;

namespace Quill.Rendering.Effects;

/// <summary>Keeps its object at a target: as its child, or by following it every frame.</summary>
[ExecutionOrder(EffectOrder.AfterEverythingMoved - 1)]
public class AttachmentController : Component
{
    SceneObject? _Parent;

    /// <summary>Raised when the target that it followed is gone, after it has let go.</summary>
    public event Action? TargetDestroyed;

    public bool Attached { get; private set; }

    /// <summary>Whether it follows its target without being its child.</summary>
    public bool AttachedToTransform { get; private set; }
    public bool IgnoreRotation { get; private set; }
    public Transform? Target { get; private set; }

    /// <summary>In the target's axes for a child, in the world's for a follower.</summary>
    public Vector3 Offset { get; private set; }

    public void SetTarget(Transform target, bool setParent, bool ignoreRotation) =>
        SetTarget(target, Vector3.Zero, setParent, ignoreRotation);

    public void SetTarget(Transform target, Vector3 offset, bool setParent, bool ignoreRotation)
    {
        ClearTarget();
        Attached = true;
        AttachedToTransform = !setParent;
        IgnoreRotation = ignoreRotation;
        Target = target;
        Offset = offset;
        _Parent = Object.Parent;
        if (!setParent)
        {
            // Moves at once, or a trail would be drawn from where the effect last was.
            Follow(target);
            return;
        }

        Object.SetParent(target.Object, keepWorld: true);
        Transform.LocalPosition = offset;
        if (ignoreRotation)
            Transform.LocalRotation = Quaternion.Identity;
    }

    public void ClearTarget()
    {
        if (Attached && !AttachedToTransform && this.IsAlive())
            Object.SetParent(_Parent.IsAlive() ? _Parent : null, keepWorld: true);
        Attached = AttachedToTransform = false;
        Target = null;
        Offset = Vector3.Zero;
    }

    protected override void OnLateFrame()
    {
        if (!AttachedToTransform)
            return;
        if (Target.IsAlive())
        {
            Follow(Target);
            return;
        }

        ClearTarget();
        TargetDestroyed?.Invoke();
    }

    protected virtual void Follow(Transform target) =>
        Transform.SetPose(target.Position + Offset, IgnoreRotation ? Transform.Rotation : target.Rotation);
}
