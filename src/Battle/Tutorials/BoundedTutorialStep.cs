using Zeph.Core;
using Zeph.Models.Land;
using Zeph.Physics;
using Zeph.Profile.Tutorials;

namespace Zeph.Tutorials;

/// <summary>A step that keeps the player near: a unit outside all of its bounds is put back.</summary>
public abstract class BoundedTutorialStep : TutorialStepBase
{
    [Dependency] protected readonly World World = null!;

    /// <summary>Without any bounds, the player may go anywhere.</summary>
    public IReadOnlyList<TutorialBound> Bounds { get; private set; } = [];
    public MapPlace TeleportationPoint { get; private set; }

    /// <summary>The ship, or the helicopter while the player flies one; the null entity while there is none.</summary>
    protected Entity Controlled => World.First<LocalPlayerControlTag>();

    public BoundedTutorialStep InitializeBound(MapPlace teleportationPoint, params TutorialBound[] bounds)
    {
        TeleportationPoint = teleportationPoint;
        Bounds = bounds;
        return this;
    }

    public override void Initialize()
    {
        if (Bounds.Count > 0)
            EachFrame(KeepInside);
    }

    protected virtual void Teleport() => World.Create(new TeleportationData
    {
        TargetEntity = Controlled,
        TargetPosition = TeleportationPoint.Position,
        TargetRotation = TeleportationPoint.Rotation,
        CameraForward = TeleportationPoint.Rotation.Forward(),
    });

    void KeepInside()
    {
        if (!World.TryGet(Controlled, out TransformData unit))
            return;
        for (int i = 0; i < Bounds.Count; i++)
        {
            if (Bounds[i].InsideBound(unit.Position))
                return;
        }

        Teleport();
    }
}
