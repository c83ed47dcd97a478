namespace TamberLib.Progress.Battles;

/// <summary>How often the player did one thing.</summary>
[MessagePackObject]
public sealed class BattleAchievement
{
    [Key(0)] public AchievementType Type;
    [Key(1)] public int Count;
}

/// <summary>What the quality and the reward of a battle are calculated from.</summary>
[MessagePackObject]
public sealed class BattleResultDescriptor
{
    /// <summary>The type of all battles so far.</summary>
    public const string DefaultBattleType = "Default";

    [Key(0)] public string BattleType = DefaultBattleType;
    [Key(1)] public bool HasWin;

    /// <summary>The player's damage to the enemies, as a share from 0 to 1.</summary>
    [Key(2)] public decimal EnemyDamageClamp01;

    [Key(3)] public List<BattleAchievement> Achievements = [];

    /// <summary>The template of the ship that fought. Records of earlier versions have none.</summary>
    [Key(4)] public string? ShipId;
}

/// <summary>What the history and the statistics store about a battle.</summary>
[MessagePackObject]
public sealed class BattleResultFullInfo
{
    /// <summary>The ship's template.</summary>
    [Key(0)] public string? ShipId;

    [Key(1)] public int Kills;
    [Key(2)] public int PawnKills;
    [Key(3)] public decimal Damage;

    /// <summary>The quality that the player was shown.</summary>
    [Key(4)] public decimal Quality;

    [Key(5)] public int Death;

    /// <summary>1 or 0.</summary>
    [Key(6)] public int HasWin;

    [Key(7)] public int Rank;
    [Key(8)] public List<BattleAchievement> Achievements = [];
}

/// <summary>One battle of the history.</summary>
[MessagePackObject]
public sealed class BattleResult
{
    [Key(0)] public int Kills;
    [Key(1)] public int Death;
}

/// <summary>Something that the player has received.</summary>
public sealed record RewardDef(string TemplateId, int Count);
