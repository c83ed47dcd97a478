namespace TamberLib.Progress.Battles;

/// <summary>The grade of a battle's quality.</summary>
public enum BattleQualityType { Inferior, Moderate, Impressive, Epic, Legendary }

/// <summary>The share of a win, the achievements and full damage in the quality, in percent.</summary>
public sealed class BattleQualityDef
{
    public string BattleType = "";
    public int MinQuality;
    public int WinQuality, AchievementQuality, DamageQuality;

    /// <summary>The points at which the achievements give their whole share.</summary>
    public int AchievementMaxScore;
}

/// <summary>The points for one achievement.</summary>
public sealed class BattleAchievementDef
{
    public string BattleType = "";
    public AchievementType AchievementType;
    public int Score;
}

/// <summary>The quality at which a grade begins.</summary>
public sealed class BattleQualityTypeDef
{
    /// <summary>Stands for every rank without rows of its own.</summary>
    public const int AnyRank = -1;

    public string BattleType = "";
    public int BattleRank;

    /// <summary>In percent.</summary>
    public int RawBattleQuality;

    /// <summary>Where the grade begins on the scale shown to the player, in percent.</summary>
    public int RawVisualBattleQuality;

    public BattleQualityType BattleQualityType;

    public decimal BattleQuality => RawBattleQuality * 0.01m;

    public decimal VisualBattleQuality => RawVisualBattleQuality * 0.01m;
}

/// <summary>The reward for a battle of full quality; a lesser one pays its share.</summary>
public sealed class BattleRewardDef
{
    public string Id = "";
    public string BattleType = "";
    public string ItemId = "";
    public int Count;

    /// <summary>The count is multiplied by the whole rank of the player's ship.</summary>
    public bool UseRankMult;
}
