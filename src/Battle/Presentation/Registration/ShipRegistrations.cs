/*
 * Connects a ship's model to the view parts above it: each component runs once on creation and
 * passes on an animator, bones, engine pivots or smoke outlets. Where the receiving part is
 * absent, the call and the search for its arguments are both skipped.
 */
using Vantor.Animation;
using Zeph.Presentation.Animators;
using Zeph.Presentation.Ships;

namespace Zeph.Presentation.Registration;

public sealed class RegisterAnimatorView : ModelRegistration
{
    public required Animator _Animator;

    /// <summary>
    /// Looks only at the root object itself, and gives the same animator to each animation part
    /// there.
    /// </summary>
    protected override void OnCreated() =>
        Root?.FindAll<IAnimation>(Scope.Self, inactiveToo: true).ForEach(part => part.RegisterAnimator(_Animator));
}

public sealed record SocketBoneData(string Id, Transform Transform);

public sealed class RegisterBonesView : ModelRegistration
{
    public required List<SocketBoneData> _SocketBoneDates;

    protected override void OnCreated() =>
        FindAbove<BonesView>()?.RegisterBones(_SocketBoneDates.Select(bone => (bone.Id, bone.Transform)));
}

[ExecutionOrder(999)]
public sealed class RegisterShipEnginePivotsView : ModelRegistration
{
    protected override void OnCreated() => FindAbove<ShipEngineView>()?.RegisterEnginePivots(FindAllBelow<ShipEngineViewPivot>());
}

[ExecutionOrder(999)]
public sealed class RegisterVehicleEngineSmoke : ModelRegistration
{
    protected override void OnCreated() =>
        Root?.Find<VehicleEngineSmokeView>(Scope.Ancestors, inactiveToo: true)
            ?.EngineSmokesPositions(FindAllBelow<ShipEngineSmokeViewPivot>());
}
