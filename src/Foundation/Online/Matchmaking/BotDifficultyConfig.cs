namespace Zeph.Online.Matchmaking;

/// <summary>The strength of bots, in steps of increasing difficulty.</summary>
[ContentKind]
public sealed class BotDifficultyConfig : DataAsset
{
    public required IReadOnlyList<BotDifficultyValues> Configs { get; init; }

    public override void OnLoaded()
    {
        if (Configs.Count == 0)
            throw new PlainException("No bot difficulty values defined");
    }

    /// <summary>The nearest step; if two are equally near, the easier one.</summary>
    public BotDifficultyValues GetBotDifficultyValues(float botDifficulty) =>
        Configs.MinBy(step => MathF.Abs(step.BotDifficulty - botDifficulty))!;
}

/// <summary>The handicaps of bots at one difficulty.</summary>
public sealed record BotDifficultyValues
{
    public float BotDifficulty { get; init; }
    public float PlayerHealthThreshold { get; init; }
    public float HelpEnemyHealthThreshold { get; init; }
    public int DeathAlliesCount { get; init; }
    public int PlayerAssistCount { get; init; }
    public int AbilityUsageCount { get; init; }
    public float KillLastEnemyTimer { get; init; }
    public float EnemyAggression { get; init; } = 1;
    public float TeamMateAggression { get; init; } = 1;
}
