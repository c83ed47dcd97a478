namespace Zeph.Weapons;

/// <summary>Gives the path of the projectile that a weapon fires; all other values come from the weapon's stats.</summary>
public sealed class FiredProjectileDataAuthoring : Authoring
{
    public required string Projectile;

    public override void Bake(Baker baker) => baker.Add(new FiredProjectileData { ProjectileEntity = baker.Prototype(Projectile) });
}

/// <summary>A muzzle, which fires along its +z.</summary>
public sealed class ShootPivotDataAuthoring : Authoring
{
    public override void Bake(Baker baker)
    {
        baker.Add<ShootPivotData>();
        baker.Add<TransformViewData>();
    }
}

/// <summary>Lists all muzzles below a weapon, in the order in which they fire.</summary>
public sealed class ShootPivotsDataAuthoring : Authoring
{
    public bool RandomSortOrder;

    public override void Bake(Baker baker)
    {
        var pivots = Object.FindAll<ShootPivotDataAuthoring>(Scope.Descendants);

        // Muzzles are numbered in this order and named by number in messages, so every client must shuffle alike.
        var random = new SeededRandom(TextHash.Of(baker.Name));
        for (int left = pivots.Count; RandomSortOrder && left > 1; left--)
        {
            int drawn = random.Range(0, left);
            (pivots[drawn], pivots[left - 1]) = (pivots[left - 1], pivots[drawn]);
        }

        baker.AddBuffer(pivots.Select(pivot => new ShootPivotElement { Entity = baker.EntityOf(pivot) }));
    }
}

/// <summary>A weapon that only an ability fires.</summary>
public sealed class AbilityWeaponAuthoring : Authoring
{
    public override void Bake(Baker baker)
    {
        baker.Add<HiddenWeaponTag>();
        baker.Add<AbilityWeaponData>();
    }
}

/// <summary>The record of a shell that was fired.</summary>
public sealed class TurretShootDataAuthoring : ComponentAuthoring<TurretShootData>;

/// <summary>The record of a rocket or guided torpedo that was fired.</summary>
public sealed class RocketShootDataAuthoring : ComponentAuthoring<RocketShootData>;

/// <summary>The record of one torpedo of a spread.</summary>
public sealed class UnguidedTorpedoShootDataAuthoring : ComponentAuthoring<UnguidedTorpedoShootData>;

/// <summary>The record of a bomb that was dropped.</summary>
public sealed class AirbombShootDataAuthoring : ComponentAuthoring<AirbombShootData>;

/// <summary>The record of a mine that was laid.</summary>
public sealed class NavalMineShootDataAuthoring : ComponentAuthoring<NavalMineShootData>;

/// <summary>The record that lets the player feel a shot.</summary>
public sealed class FeedbackSignalDataAuthoring : ComponentAuthoring<FeedbackSignalData>;

/// <summary>A shot that waits to become a projectile.</summary>
public sealed class ShootIntentionAuthoring : Authoring
{
    public override void Bake(Baker baker)
    {
        baker.Add<ShootIntentionData>();
        baker.Add<SpawnProjectileTag>();
    }
}
