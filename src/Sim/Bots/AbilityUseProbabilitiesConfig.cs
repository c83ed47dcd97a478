namespace Zeph.Bots;

/// <summary>How often bots let a good moment for an ability pass: 0 means never, 1 always.</summary>
[ContentKind]
public sealed class AbilityUseProbabilitiesConfig : DataAsset
{
    public List<AbilityUseProbability> Abilities { get; init; } = [];

    /// <summary>For the kinds that are not listed.</summary>
    public AbilityUseProbability Default { get; init; }

    public float GetProbability(AbilityType type)
    {
        foreach (var row in Abilities)
        {
            if (row.AbilityType == type)
                return row.Probability;
        }

        return Default.Probability;
    }
}

/// <summary>The chance that a bot does not use an ability of a kind although it would help.</summary>
public readonly record struct AbilityUseProbability(AbilityType AbilityType, float Probability);
