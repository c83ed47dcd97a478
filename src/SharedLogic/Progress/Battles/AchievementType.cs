namespace TamberLib.Progress.Battles;

/// <summary>What is counted for a player in a battle; the numbers are stored.</summary>
public enum AchievementType
{
    ShipKills = 0,
    ShipAssistKills = 1,
    HelicopterKills = 2,
    PlaneKills = 3,
    LandingPawnKills = 4,
    Arsons = 5,
    WaterBreakthroughs = 6,
    Crit = 7,
}
