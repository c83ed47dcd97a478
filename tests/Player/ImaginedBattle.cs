using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Progress.Battles;
using TamberLib.Progress.Challenges;
using TamberLib.State.Commands;
using static TamberLib.Simulated.DeedReporter;

namespace TamberLib.Simulated;

/// <summary>Rolls how a battle went, and sends the commands that the game sends at a battle's end.</summary>
public static class ImaginedBattle
{
    const int Enemies = 5;

    /// <summary>The damage, in whole ships, that an average player deals in an even battle: as much as a bot does.</summary>
    const float ShipsOfDamage = 1;

    const float HealthAtRankOne = 5000, HealthGrowthPerRank = 1.1f;

    /// <summary>Winners did that much better than usual and losers that much worse; luck adds its own spread.</summary>
    const float WinnersEdge = 0.2f, Luck = 0.6f;

    /// <summary>The share of a ship's damage that each of its weapons is taken to deal.</summary>
    const float SharePerWeapon = 0.25f;

    /// <summary>How often an average player does each in an even battle: as often as a bot does.</summary>
    static readonly (AchievementType Deed, float Times)[] _Deeds =
    [
        (AchievementType.ShipKills, 0.8f), (AchievementType.ShipAssistKills, 1.6f), (AchievementType.Arsons, 1.4f),
        (AchievementType.Crit, 0.5f), (AchievementType.WaterBreakthroughs, 0.7f), (AchievementType.HelicopterKills, 0.4f),
        (AchievementType.PlaneKills, 1.9f), (AchievementType.LandingPawnKills, 0.2f),
    ];

    /// <param name="skill">1 for an average player.</param>
    /// <returns>The battle's quality.</returns>
    public static decimal Fight(TestPlayer player, bool won, float skill, ref SeededRandom dice)
    {
        float form = skill * (1 + (won ? WinnersEdge : -WinnersEdge)) * dice.Range(1 - Luck, 1 + Luck);
        var battle = new BattleResultDescriptor { HasWin = won, EnemyDamageClamp01 = (decimal)Math.Min(1, form * ShipsOfDamage / Enemies) };
        foreach (var (deed, times) in _Deeds)
            battle.Achievements.Add(new BattleAchievement { Type = deed, Count = (int)(form * times + dice.Range(0f, 1f)) });

        SharedLogicCommand.ZephPlayerInfoModule.IncrementBattlesStarts();
        ReportDeeds(player, battle, form);
        SharedLogicCommand.BattleRewardModule.CalculateBattleReward(battle);
        SharedLogicCommand.ZephPlayerInfoModule.IncrementPlayersBattles();
        return player.Get<BattleQualityModule>().CalculateBattleQuality(battle);
    }

    static void ReportDeeds(TestPlayer player, BattleResultDescriptor battle, float form)
    {
        string ship = player.Get<ShipModule>().CurrentShipId!;
        string template = player.Get<InventoryModule>().GetTemplateId(ship);
        string shipClass = player.Get<ShipModule>().GetPawnSubType(template);
        int rank = (int)player.Get<ItemRankModule>().GetItemRank(ship);
        int damage = (int)(form * ShipsOfDamage * HealthAtRankOne * MathF.Pow(HealthGrowthPerRank, rank - 1));

        Report(ChallengeType.FinishBattle, 1, ChallengeParameter.ShipType, shipClass);
        for (int reached = 1; reached <= rank; reached++)
            Report(ChallengeType.FinishBattleValueMore, 1, ChallengeParameter.Rank, reached);
        if (battle.HasWin)
            Report(ChallengeType.WinBattle, 1, ChallengeParameter.ShipType, shipClass);

        Report(ChallengeType.ApplyDamage, damage);
        Report(ChallengeType.ApplyDamageOneBattle, damage);
        var steady = player.Defs.BattlePassDailyChallenges.Find(row => row.ChallengeType == ChallengeType.TargetDamageInBattle);
        if (damage >= steady?.ExceedTarget)
            Report(ChallengeType.TargetDamageInBattle, 1);
        foreach (var slot in player.Get<ShipSlotsEquipmentModule>().SlotDefsByShip[template].DistinctBy(slot => slot.SlotType))
            Report(ChallengeType.ApplyDamageByWeaponSlot, (int)(damage * SharePerWeapon), ChallengeParameter.WeaponType, slot.SlotType);

        foreach (var deed in battle.Achievements)
        {
            Report(ChallengeType.EarnAchievement, deed.Count, ChallengeParameter.AchievementType, deed.Type);
            Report(ChallengeType.EarnAchievementOneBattle, deed.Count, ChallengeParameter.AchievementType, deed.Type);
        }
    }
}
