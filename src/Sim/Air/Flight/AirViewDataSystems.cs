namespace Zeph.Air.Flight;

/// <summary>Gives the views of a wing ship, despite the name, an engine force that follows its throttle.</summary>
public sealed class UpdateAirPlaneViewMoveDataSystem : EntitySystem
{
    const float ShareOfTheGapPerStep = 0.03f;

    static readonly Query _WingShips = Query.All<ShipTag, GlideBuoyancyData, ShipTrailViewData, AirMovementViewData>();

    protected override void OnUpdate()
    {
        foreach (var ship in World.Each(_WingShips))
        {
            float throttle = World.Get<ShipTrailViewData>(ship).EngineThrottle;
            ref var view = ref World.Get<AirMovementViewData>(ship);
            float wanted = view.MinForce + (view.MaxForce - view.MinForce) * (throttle + 1) / 2;
            view.CurrentForce += (wanted - view.CurrentForce) * ShareOfTheGapPerStep;
        }
    }
}

/// <summary>Gives the views of an airplane, despite the name, its force and its limits.</summary>
public sealed class UpdateWingShipViewMoveDataSystem : EntitySystem
{
    static readonly Query _Led = Query.All<AirplaneMovementData, AirMovementViewData, NetworkMovementInput, RemoteTag>()
        .None<TakeOffData, KamikazeTag, DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var airplane in World.Each<AirplaneMovementData, AirMovementViewData>())
        {
            var flight = World.Get<AirplaneMovementData>(airplane);
            World.Get<AirMovementViewData>(airplane) = new AirMovementViewData
            {
                MinForce = flight.MinForce,
                MaxForce = flight.MaxForce,
                MaxPitchSpeed = flight.MaxPitchSpeed,
                MaxRollSpeed = flight.MaxRollSpeed,
                CurrentForce = flight.CurrentForce,
            };
        }

        // Another client's airplane flies without its engine here, so its view shows the force that its speed requires.
        foreach (var airplane in World.Each(_Led))
        {
            float density = World.Get<AirplaneMovementData>(airplane).AirDensity;
            if (World.Get<NetworkMovementInput>(airplane) is { ShouldUpdate: true, Data.Velocity: var velocity })
                World.Get<AirMovementViewData>(airplane).CurrentForce = velocity.Length() * density;
        }
    }
}

/// <summary>Tells the view of an airplane whether it still waits below deck, or has burst on a ship.</summary>
public sealed class UpdateAirplaneVisibilityViewData : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var airplane in World.Each<AirplaneVisibilityViewData>())
        {
            World.Get<AirplaneVisibilityViewData>(airplane) = new AirplaneVisibilityViewData
            {
                IsTakeOffEnabled = World.IsEnabled<TakeOffData>(airplane),
                IsSetOnStart = World.TryGet(airplane, out TakeOffData takeOff) && takeOff.SetOnStart,
                IsKamikazeLocalHitTag = World.Has<KamikazeLocalHitTag>(airplane),
            };
        }
    }
}
