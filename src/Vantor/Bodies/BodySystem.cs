using Vantor.Entities;

namespace Vantor.Bodies;

/// <summary>Moves the rigid bodies by one fixed step.</summary>
public sealed class BodySystem : EntitySystem
{
    protected override void OnUpdate() => World.Bodies.Step(DeltaTime);
}
