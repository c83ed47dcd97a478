namespace Zeph.Weapons.Sending;

/// <summary>A shot that has become a projectile is done with.</summary>
public sealed class RemoveShootIntentionSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var shot in World.Each<ShootIntentionData, ShootHappendTag>())
            World.Add<RemoveTag>(shot);
    }
}
