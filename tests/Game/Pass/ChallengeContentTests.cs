using Quill.Protocol;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Battles;
using TamberLib.Progress.Challenges;
using TamberLib.Tables.Defs;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Profile.Challenges;

namespace Zeph.Tests.Pass;

/// <summary>What the pages of challenges and offers assume about ships and the port.</summary>
[Trait("Checks", "content")]
public sealed class ChallengeContentTests
{
    const string FeaturesPath = $"Config/{nameof(RookiePathAvailableFeatureSettings)}";

    static readonly Definitions _Defs = Definitions.Load(ContentFiles.Shipped);
    static readonly RookiePathAvailableFeatureSettings _Features =
        ContentFiles.Shipped.Read<RookiePathAvailableFeatureSettings>(FeaturesPath);

    [Fact]
    public void Every_player_who_draws_a_daily_challenge_has_a_ship_that_can_do_it()
    {
        var impossible =
            from daily in _Defs.BattlePassDailyChallenges
            from ship in ItemCatalogue.Shipped.All<ShipItem>()
            where IsDrawnFor(daily, ship) && !CanDo(daily, ship)
            select $"content/Definitions/BattlePassDailyChallenges.json ({daily.Id}): a player with no more than the {ship.Name} "
                + "may draw it and has no weapon or ship for it";
        Findings.AssertNone([.. impossible]);
    }

    /// <summary>A stage that nobody has counts as claimed, so the newcomer would have that part of the port at once.</summary>
    [Fact]
    public void Every_part_of_the_port_that_waits_for_a_stage_names_one_of_the_path() => Findings.AssertNone(
    [
        .. from entry in _Features.Features
           where !_Defs.RookiePathStageDefDict.ContainsKey(entry.ComplitedStageId)
           select $"content/{FeaturesPath}.json: there is no stage '{entry.ComplitedStageId}' in RookiePathStages for {entry.Feature}",
    ]);

    [Theory]
    [InlineData("pass_is_open", Feature.BattlePassView)]
    [InlineData("offers_are_open", Feature.OffersPreview)]
    [InlineData("roulettes_are_open", Feature.RoulettePreview)]
    public void Offers_wait_for_the_very_stage_that_opens_a_part_of_the_port(string condition, Feature feature)
    {
        var row = Assert.Single(_Defs.ConditionDefs, row => row.ConditionId == condition);
        Assert.Equal(("RookiePathStageClaimed", _Features.StageOf(feature)), (row.Condition, row.Argument));
    }

    /// <summary>Without a filter, the challenge is also drawn by players who have only their first ship.</summary>
    static bool IsDrawnFor(BattlePassDailyChallenge daily, ShipItem ship) => daily.FilterType switch
    {
        BPChallengeFilterType.HasShipType => ship.Stats.PawnSubtype.ToString() == daily.FilterParameter,
        BPChallengeFilterType.HasEquipmentSlot => ship.Slots.Any(slot => slot.SlotType.ToString() == daily.FilterParameter),
        _ => _Defs.StartShipDefDict.ContainsKey(ship.Id),
    };

    static bool CanDo(BattlePassDailyChallenge daily, ShipItem ship)
    {
        return (daily.ParameterType, daily.ParameterValue) switch
        {
            (ChallengeParameter.ShipType, var type) => ship.Stats.PawnSubtype.ToString() == type,
            (ChallengeParameter.WeaponType, var type) => Carries(weapon => weapon.Definition.EquipmentSlotType.ToString() == type),
            (_, nameof(AchievementType.Arsons)) => Carries(weapon => weapon.Stats.StatusEffectType == StatusEffectType.Fire),
            (_, nameof(AchievementType.WaterBreakthroughs)) => Carries(weapon => weapon.Stats.StatusEffectType == StatusEffectType.Sink),
            (_, nameof(AchievementType.HelicopterKills) or nameof(AchievementType.PlaneKills)) =>
                Carries(weapon => weapon.Stats.FocusTargetType.HasFlag(FocusTargetType.Aviation)),
            _ => true,
        };

        // A ship comes with weapons that the armoury would not sell her captain yet.
        bool Carries(Func<WeaponItem, bool> isMeant) =>
            ItemCatalogue.Shipped.All<WeaponItem>().Where(isMeant).Any(weapon => ship.Slots.Any(slot =>
                slot.DefaultItem == weapon.Id || !slot.Lock && slot.SlotType == weapon.Definition.EquipmentSlotType
                && weapon.Definition.AvailabilityLevel <= daily.MinPlayerLevel));
    }
}
