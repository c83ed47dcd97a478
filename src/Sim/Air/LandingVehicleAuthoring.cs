namespace Zeph.Air;

/// <summary>Makes a pawn a landing vehicle.</summary>
public sealed class LandingVehicleAuthoring : Authoring
{
    public float DeploymentTime = 3;

    public override void Bake(Baker baker)
    {
        baker.AddLaunchedPawn(collisionDelay: 0.5f);
        baker.Add<LandingVehicleTag>();
        baker.Add<LandingGroupMember>();
        baker.Add<LandingData>();
        baker.Add<LandingPointTrackData>();
        baker.AddBuffer<LaunchedHeavyRocketElement>();
        baker.Add(new LandingDeploymentData { TimeToDeploy = DeploymentTime });
    }
}

/// <summary>How a landing vehicle leaves its ship and drives up the beach.</summary>
public sealed class LandingVehicleMoveAuthoring : Authoring
{
    public float TimeToStart = 3;
    public float RotateLerp = 1;
    public float Speed = 1;

    public override void Bake(Baker baker)
    {
        baker.Add<MoveData>();
        baker.Add(new LandingProcessData { TimeToStart = TimeToStart });
        baker.Add(new LandingVehicleMovementData { RotateLerp = RotateLerp, Speed = Speed });
    }
}

/// <summary>The entity that gathers the vehicles of one landing.</summary>
public sealed class LandingGroupAuthoring : Authoring
{
    public override void Bake(Baker baker)
    {
        baker.Add<SquadronTag>();
        baker.Add<LandingGroupTag>();
        baker.Add<GameEntityId>();
        baker.Add<OwnerData>();
        baker.Add<TransformViewData>();
    }
}

/// <summary>On a ship: the path by which vehicles leave it, and where a beach must lie, in degrees from the bow and metres.</summary>
public sealed class StraightLandingAuthoring : Authoring
{
    public List<LandingProcessSteps> LandingProcessSteps = [];
    public float StartAngle;
    public float FinishAngle;
    public float MinDistance;
    public float MaxDistance;
    public float AssistForce = 500;

    public override void Bake(Baker baker)
    {
        baker.AddBuffer<LandingQueueElement>();
        baker.AddBuffer(LandingProcessSteps
            .Select(step => new LandingStep { StepEntity = baker.EntityOf(step.Transform), StartProgress = step.StartProgress }));
        baker.Add(new StraightLandingSectorData
        {
            StartAngle = StartAngle,
            FinishAngle = FinishAngle,
            MinDistance = MinDistance,
            MaxDistance = MaxDistance,
            AssistForce = AssistForce,
        });
    }
}

/// <summary>A point of that path, and the share of the launch at which a vehicle passes it.</summary>
public sealed record LandingProcessSteps(SceneObject Transform, float StartProgress);
