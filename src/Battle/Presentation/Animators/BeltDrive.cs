using Vantor.Drawing;
using Zeph.Models.Units;

namespace Zeph.Presentation.Animators;

/// <summary>
/// Runs a belt, or turns a wheel in one, by the distance that its own side of the vehicle moves over the ground. When the vehicle turns on
/// the spot, one side runs ahead and the other back.
/// </summary>
public sealed class BeltDrive : Component
{
    static readonly ShaderId _BeltRunId = "_BeltRun";

    Vector3 _LastPosition;
    float _Way;

    /// <summary>Enabled while the vehicle is on the ground and not on a boat.</summary>
    public required VehicleSpeedAnimationView Vehicle { get; init; }

    /// <summary>In metres.</summary>
    public required float LinkLength { get; init; }

    /// <summary>The number of links that have run; negative after driving backwards.</summary>
    public float Run => _Way / LinkLength;

    protected override void OnFirstFrame() => _LastPosition = Transform.Position;

    protected override void OnLateFrame()
    {
        var step = Transform.Position - _LastPosition;
        _LastPosition = Transform.Position;
        if (!Vehicle._Enable)
            return;

        _Way += Vector3.Dot(step, Vehicle.Transform.Forward);
        if (Object.Name == UnitBuilder.Belt)
            Object.Get<MeshRenderer>()?.Values.Set(_BeltRunId, Run % UnitBuilder.BeltLinks);
        else
            Transform.LocalRotation = Rotations.AngleAxis(_Way / Transform.LocalPosition.Y * Maths.ToDegrees, Vector3.UnitX);
    }
}
