namespace Zeph.Physics.LocalInput;

/// <summary>Hands the player's movement input to the living pawn of one kind that the player controls.</summary>
public abstract class ApplyLocalMovementInputSystem(Query kind) : EntitySystem
{
    readonly Query _Controlled = kind.And<LocalPlayerControlTag, MoveData>().None<DeadTag, AutopilotTag>();

    protected virtual Vector2 MovementOf(in LocalInputData input) => input.StickMovement;

    protected override void OnUpdate()
    {
        foreach (var pawn in World.Each(_Controlled))
            World.Get<MoveData>(pawn).Value = MovementOf(World.Singleton<LocalInputData>());
    }
}

/// <summary>A ship takes helm and gear.</summary>
public sealed class ApplyLocalMovementInputToShipSystem() : ApplyLocalMovementInputSystem(Query.All<ShipTag>())
{
    protected override Vector2 MovementOf(in LocalInputData input) => input.ShipMovement;
}

/// <summary>An airplane takes the stick.</summary>
public sealed class ApplyLocalMovementInputToAirplaneSystem() : ApplyLocalMovementInputSystem(Query.All<AirplaneTag>());

/// <summary>A helicopter takes the stick, unless it is landing troops on its own.</summary>
public sealed class ApplyLocalMovementInputToHelicopterSystem()
    : ApplyLocalMovementInputSystem(Query.All<HelicopterTag>().None<IndependentMove>());

/// <summary>A landing craft takes the stick.</summary>
public sealed class ApplyLocalMovementInputToLandingVehicleSystem() : ApplyLocalMovementInputSystem(Query.All<LandingVehicleTag>());
