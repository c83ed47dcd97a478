using Quill.Rendering.Effects;

namespace Zeph.Presentation.Ships;

/// <summary>A screw or engine outlet of a ship's model.</summary>
public sealed class ShipEngineViewPivot : Component
{
    /// <summary>A sibling at the same place, so that effects do not spin with the screw.</summary>
    public Transform VFXTransform => field ??= Object.Parent!.AddPoint(nameof(VFXTransform), Transform.LocalPosition);

    public SimpleRotationTransform? Rotation => Object.Get<SimpleRotationTransform>();
}

/// <summary>Where exhaust leaves a model.</summary>
public sealed class ShipEngineSmokeViewPivot : Component;
