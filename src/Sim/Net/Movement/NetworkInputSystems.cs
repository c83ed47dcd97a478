using Vantor.Bodies;

namespace Zeph.Net.Movement;

/// <summary>Steers the ships of other clients to where their last course and turn must have taken them by now.</summary>
public sealed class ApplyShipNetworkMovementInputSystem : EntitySystem
{
    static readonly Query _Ships = Query.All<RemoteTag, ShipTag, NetworkMovementInput, ExtrapolatedData>().And<BodyVelocity>();

    protected override void OnUpdate()
    {
        foreach (var ship in World.Each(_Ships))
        {
            if (World.Get<NetworkMovementInput>(ship) is { ShouldUpdate: true, Data: var state })
                Steer(World.Body(ship), state, ref World.Get<ExtrapolatedData>(ship));
        }
    }

    void Steer(Body body, in NetworkMovement state, ref ExtrapolatedData guess)
    {
        float age = state.AgeInSeconds();
        float turned = state.AngularVelocity.Y * age / Maths.ToRadians;
        float heading = state.Rotation.ToEuler().Y + turned;

        // The chord of an arc points halfway between the courses at its ends.
        guess.Pos = (state.Position + age * Rotations.Euler(0, turned / 2, 0).Rotate(state.Velocity)).WithY(body.Transform.Position.Y);
        guess.Rot = Rotations.Euler(0, heading, 0);
        if (Vector3.Distance(guess.Pos, body.Transform.Position) >= RemoteSteering.PositionToleranceBase)
        {
            body.Transform.Position = guess.Pos;
            body.SetHeading(heading);
        }

        body.TurnTo(heading, state.AngularVelocity.Y, DeltaTime);
        body.Follow(guess.Pos, Rotations.Euler(0, turned, 0).Rotate(state.Velocity), DeltaTime);
    }
}

/// <summary>Steers the helicopters of other clients along their last course. One that is far off its place is drawn in.</summary>
public sealed class ApplyHelicopterNetworkMovementInputSystem : EntitySystem
{
    const float DrawInRate = 6;

    static readonly Query _Helicopters = Query.All<RemoteTag, HelicopterTag, NetworkMovementInput, ExtrapolatedData>().And<BodyVelocity>();

    protected override void OnUpdate()
    {
        foreach (var helicopter in World.Each(_Helicopters))
        {
            if (World.Get<NetworkMovementInput>(helicopter) is not { ShouldUpdate: true, Data: var state })
                continue;

            var body = World.Body(helicopter);
            var place = World.Get<ExtrapolatedData>(helicopter).Pos = state.Position + state.Velocity * state.AgeInSeconds();
            float heading = state.Rotation.ToEuler().Y;
            if (Vector3.Distance(place, body.Transform.Position) >= RemoteSteering.PositionToleranceBase)
            {
                body.Transform.Position = Vector3.Lerp(body.Transform.Position, place, Maths.ApproachShare(DrawInRate, DeltaTime));
                body.SetHeading(heading);
            }

            body.TurnTo(heading, turnRate: 0, DeltaTime);
            body.Follow(place, state.Velocity, DeltaTime);
        }
    }
}

/// <summary>
/// Gives other clients' airplanes the velocity that they have there, and draws them to their place. Every client flies drones on its own.
/// </summary>
public sealed class ApplyAirplaneNetworkMovementSystem : EntitySystem
{
    /// <summary>Seconds for which an airplane flies on without news, before it is held where it is.</summary>
    const float MaxGuessSeconds = 3.5f;

    /// <summary>Seconds for which a turn is assumed to go on.</summary>
    const float MaxTurnSeconds = 0.8f;
    const float PositionRate = 4, RotationRate = 8;

    /// <summary>In metres a second. No airplane flies slower: such a state is from before the end of its run along the deck.</summary>
    const float MinSpeed = 1;

    static readonly Query _Airplanes = Query.All<RemoteTag, AirplaneTag, NetworkMovementInput, ExtrapolatedData>().And<BodyVelocity>()
        .None<KamikazeTag, TakeOffData>();

    protected override void OnUpdate()
    {
        foreach (var airplane in World.Each(_Airplanes))
        {
            var state = World.Get<NetworkMovementInput>(airplane).Data;
            var body = World.Body(airplane);
            if (state.AgeInSeconds() > MaxGuessSeconds)
                body.Velocity = default;
            else if (state.Velocity.Length() >= MinSpeed)
                Lead(body, state, ref World.Get<ExtrapolatedData>(airplane));
        }
    }

    void Lead(Body body, in NetworkMovement state, ref ExtrapolatedData guess)
    {
        float age = state.AgeInSeconds();
        bool isTurning = age < MaxTurnSeconds;
        float turned = state.AngularVelocity.Y * MathF.Min(age, MaxTurnSeconds) / Maths.ToRadians;
        var turn = Rotations.Euler(0, turned, 0);
        guess.Pos = state.Position + age * Rotations.Euler(0, turned / 2, 0).Rotate(state.Velocity);
        guess.Rot = turn * state.Rotation;

        // If it were only drawn to its place, it would trail behind, and would stop in the air when it is shot down.
        body.Velocity.Linear = turn.Rotate(state.Velocity);
        body.WorldAngularVelocity = isTurning ? state.AngularVelocity : Vector3.Zero;
        ref var pose = ref body.Transform;
        pose.Position = Vector3.Lerp(pose.Position, guess.Pos, Maths.ApproachShare(PositionRate, DeltaTime));
        pose.Rotation = Rotations.Slerp(pose.Rotation, guess.Rot, Maths.ApproachShare(RotationRate, DeltaTime));
    }
}

/// <summary>Draws other clients' landing vehicles to their last known place, once they have left their ship.</summary>
public sealed class ApplyLandingVehicleNetworkMovementSystem : EntitySystem
{
    const float FollowRate = 3;

    static readonly Query _Vehicles = Query.All<RemoteTag, LandingVehicleTag, NetworkMovementInput>().None<LandingProcessData>();

    protected override void OnUpdate()
    {
        float share = Maths.ApproachShare(FollowRate, DeltaTime);
        foreach (var vehicle in World.Each(_Vehicles))
        {
            if (World.Get<NetworkMovementInput>(vehicle) is not { ShouldUpdate: true, Data: var state })
                continue;
            ref var pose = ref World.Get<TransformData>(vehicle);
            pose.Position = Vector3.Lerp(pose.Position, state.Position + state.DeltaPosition * state.AgeInSeconds(), share);
            pose.Rotation = Rotations.Slerp(pose.Rotation, state.Rotation, share);
        }
    }
}

/// <summary>Gives the turrets of other clients the angles that they are to turn to.</summary>
public sealed class ApplyNetworkRotationInputSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var turret in World.Each<RemoteTag, NetworkRotationInput, RotationBufferData>())
        {
            if (World.Get<NetworkRotationInput>(turret) is { ShouldUpdate: true, Rotation: var angles })
                World.Get<RotationBufferData>(turret) = new RotationBufferData { X = angles.X, Y = angles.Y, Z = angles.Z };
        }
    }
}

/// <summary>Lets another client's transport helicopter lower its load and turn for home, each once.</summary>
public sealed class ApplyNetworkHelicopterLandingInputSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var hoist in World.Each<RemoteTag, NetworkHelicopterLandingInput, OwnerData>())
        {
            ref var rope = ref World.Get<NetworkHelicopterLandingInput>(hoist);
            if (!rope.ShouldUpdate)
                continue;
            if (rope is { PlayAnimation: true, AnimationHandled: false })
                World.Add<PlayTrosseAnimation>(World.CarrierOf(hoist));
            if (rope is { ReturnPhase: true, ReturnPhaseHandled: false })
                World.Add<ReturnAfterLandingTag>(World.CarrierOf(hoist));
            rope.AnimationHandled |= rope.PlayAnimation;
            rope.ReturnPhaseHandled |= rope.ReturnPhase;
        }
    }
}
