using Vantor.Behaviour;

namespace Zeph.Bots;

/// <summary>The names of the variables that code and tree files share.</summary>
public static class BlackboardConstants
{
    public const string ControlledEntity = nameof(ControlledEntity);
    public const string IdAIData = nameof(IdAIData);
    public const string TeamAIData = nameof(TeamAIData);
    public const string SelectedWeaponGroupId = nameof(SelectedWeaponGroupId);
    public const string Squadron = nameof(Squadron);
    public const string Initialized = nameof(Initialized);
    public const string LandingProcess = nameof(LandingProcess);
    public const string TargetPosition = nameof(TargetPosition);
    public const string TargetRotation = nameof(TargetRotation);
    public const string LandingPosition = nameof(LandingPosition);
    public const string PreferredSpeed = nameof(PreferredSpeed);

    /// <summary>Whom the unit fights; the developers' overlay shows it.</summary>
    public const string Target = nameof(Target);
}

/// <summary>An entity on a blackboard. Variables that hold the same object see each other's changes to it.</summary>
public sealed class EntityAIData
{
    public Entity Entity { get; set; }
}

/// <summary>The player that a tree plays.</summary>
public sealed class IdAIData
{
    public byte ShortPlayerId { get; init; }
}

/// <summary>How tasks hand entities on.</summary>
public static class EntityVariables
{
    /// <summary>Leaves the object that the variable held unchanged, since others may hold it too.</summary>
    public static void Publish(this Variable<EntityAIData> variable, Entity entity)
    {
        if (variable.Value.Entity != entity)
            variable.Value = new EntityAIData { Entity = entity };
    }
}
