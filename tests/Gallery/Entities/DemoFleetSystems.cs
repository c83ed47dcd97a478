using Quill.EcsView;
using Vantor.Drawing.Outdoors;
using Vantor.Entities;
using Zeph.Core;
using Zeph.Items;
using Zeph.Lifecycle;
using Zeph.Projectiles;

namespace Zeph.Gallery.Entities;

record struct Circle(int Berth, Vector3 Center, float Radius) : IComponent;

record struct Quarry(Entity Ship) : IComponent;

/// <summary>Sends each ship round its circle as fast as its engine's power allows, on the drawn sea if there is one.</summary>
sealed class CirclingSystem : EntitySystem
{
    const float FullSpeed = 5;
    const float HeaveRate = 2;

    protected override void OnUpdate()
    {
        foreach (var ship in World.Each<Circle>())
        {
            var body = World.Body(ship);
            var speed = FullSpeed * World.EngineOf(ship).CurrentEnginePower;
            var heave = (Sea.Current?.HeightAt(body.Transform.Position) ?? 0) - body.Transform.Position.Y;
            body.Velocity.Linear = body.Transform.Forward * speed + Vectors.Up * heave * HeaveRate;
            body.Velocity.Angular = Vectors.Up * speed / World.Get<Circle>(ship).Radius;
        }
    }
}

/// <summary>Flies rockets along the curves of the game's ship rocket; a ship that is hit expires.</summary>
sealed class DemoRocketSystem : EntitySystem
{
    const float Speed = 45;
    const float HitDistance = 2;

    public void Fire(Entity from, Entity at)
    {
        var start = World.Get<TransformData>(from).Position + Vectors.Up;
        var end = World.Get<TransformData>(at).Position;
        var curves = World.Get<ProjectileTrajectoryCurveData>(World.Prototypes.Get(PrefabPaths.Projectiles + DemoFleet.Rocket));
        var rocket = World.Create(new View { ViewId = ViewIds.Of(DemoFleet.Rocket) });
        World.Place(rocket, new TransformData(start, Rotations.Look(Vectors.Up, start - end)));
        World.Add<TransformViewData>(rocket);
        World.Add(rocket, curves);
        World.Add(rocket, new Quarry(at));
        World.Add(rocket, new ProjectileDirectionData
        {
            InitialMagnitude = Vector3.Distance(start, end),
            InitialHeight = start.Y,
            OffsetScale = SeededRandom.Shared.Range(-1f, 1) * curves.OffsetScale,
            NoiseScale = SeededRandom.Shared.Range(0f, 100),
        });
    }

    protected override void OnUpdate()
    {
        foreach (var rocket in World.Each<Quarry>())
        {
            var ship = World.Get<Quarry>(rocket).Ship;
            ref var pose = ref World.Get<TransformData>(rocket);
            if (!World.TryGet(ship, out TransformData target) || Vector3.Distance(pose.Position, target.Position) < HitDistance)
            {
                Later.Add<RemoveTag>(rocket);
                Later.Add(ship, new LifeTimeData { LifeTime = 0.5f });
                continue;
            }

            var direction = TrajectoryExtension.GetCurveTrajectorySteerDirection(
                ref World.Get<ProjectileDirectionData>(rocket), World.Get<ProjectileTrajectoryCurveData>(rocket),
                pose.Position, target.Position, pose.Rotation, Speed, DeltaTime);
            pose = new TransformData(pose.Position + direction * Speed * DeltaTime, Rotations.Look(direction));
        }
    }
}
