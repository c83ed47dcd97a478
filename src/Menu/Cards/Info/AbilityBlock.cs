/*
 * Turns the two sides of a comparison into display rows: first one for each ability of the main
 * item, then, for item types that the merge module accepts, one for each escort buff. Rows
 * collects the ids and stats controllers of both sides, and AbilityRow and BuffRow look for the
 * counterpart by ability type or by stat. A changed value goes through Changed, which puts the new
 * text beside the old. The services are injected and must be in place before Rows is called.
 */
using Quill.Protocol;
using Quill.Stats;
using Quill.Toolbox;
using TamberLib;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Upgrades;
using Zeph.Cards.Stats;
using Zeph.Items;
using Zeph.Items.Stats;
using Zeph.Profile.Inventory;
using static Zeph.Localization.Constants.MenuStringKeys;
using static Zeph.Localization.Constants.SharedStringKeys;

namespace Zeph.Cards.Info;

/// <summary>Builds the rows for a pane's abilities and escort buffs, with the changes against the compared item.</summary>
public sealed class AbilityBlock
{
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly StatControllerService _StatControllerService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly StatsDisplayService _Display = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly StatsService _StatsService = null!;
    [Dependency] readonly ItemMergeModule _ItemMergeModule = null!;
    [Dependency] readonly ShipService _ShipService = null!;

    /// <summary>
    /// The main side must have a model id, while the additional side may be empty. Abilities are
    /// compared only if byChangeSlot is set and both models share a main item id; buffs are matched
    /// in either case.
    /// </summary>
    public List<ItemAbilityInfo> Rows(StatsData data, bool byChangeSlot)
    {
        string modelId = data.MainStats.ModelId!;
        bool sameLine = data.AdditionalStats.ModelId is { } other
            && _StatsService.GetMainItemId(other) == _StatsService.GetMainItemId(modelId);
        // An empty list also keeps abilities from being marked as new, since that mark needs at
        // least one compared ability.
        var compared = byChangeSlot && sameLine ? AbilitiesOf(data.AdditionalStats.ModelId!) : [];
        var rows = AbilitiesOf(modelId).ConvertAll(id => AbilityRow(id, compared));
        if (_ItemMergeModule.IsMergableItemByItemTypeId(modelId))
            rows.AddRange(BuffsOf(data.MainStats).Select(buff => BuffRow(buff, BuffsOf(data.AdditionalStats), byChangeSlot, sameLine)));
        return rows;
    }

    static string Changed(string from, string to, bool better) =>
        $"{from} <color={(better ? "good" : "bad")}>{to.AsNewValue(better)}</color>";

    static int LevelOf(StatsController ability) => ability.GetStatValue<int>(AbilityStatId.AbilityLevel);

    static AbilityType TypeOf(StatsController ability) => ability.GetStatValue<AbilityType>(AbilityStatId.AbilityType);

    static StatType StatOf(StatsController buff) => buff.GetStatValue<StatType>(SatelliteBuffStatId.StatType);

    /// <summary>
    /// Drops the sign, so a buff that lowers a stat by 0.2 counts as larger than one that lowers it
    /// by 0.1.
    /// </summary>
    static float SizeOf(StatsController buff) => MathF.Abs(buff.GetStatValue<float>(SatelliteBuffStatId.ModificationValue));

    /// <summary>A supply is itself an ability; ships and units have slots for theirs.</summary>
    List<string> AbilitiesOf(string modelId)
    {
        if (_InventoryService.GetItemSubtype(modelId) == InventoryItemSubtype.Consumable)
            return [modelId];
        // For a model that passes this check, the slots are picked out of all ship slot
        // definitions by PawnId, and those without a default item are dropped. Other models get
        // theirs from the stats service.
        return _ShipService.CheckCompatability(modelId)
            ? [.. _ShipSlotsEquipmentService.ShipEquipmentSlotDefsDict.Values
                .Where(slot => slot.PawnId == modelId && slot.SlotType == EquipmentSlotType.Ability)
                .Select(slot => slot.DefaultItem).OfType<string>()]
            : [.. _StatsService.GetPawnWeaponSlots(modelId).Where(slot => slot.EquipmentSlotType == EquipmentSlotType.Ability)
                .Select(slot => slot.EquipItemModel)];
    }

    ItemAbilityInfo AbilityRow(string abilityId, List<string> comparedIds)
    {
        string mainId = _StatsService.GetMainItemId(abilityId);
        var ability = _StatControllerService.GetStatsController(abilityId)!;
        // Matching goes by type and not by id, because another level of the same ability may have
        // an id of its own.
        var sameType = comparedIds.Select(id => _StatControllerService.GetStatsController(id)!)
            .Where(old => TypeOf(old) == TypeOf(ability)).ToList();
        // Levels below 1 are never compared, and neither are equal ones. With level 3 against a
        // compared 2, before is the level 2 ability and better is true; with 2 against 3, better
        // is false; with 2 against 2, before stays null and the row shows no change.
        var before = LevelOf(ability) < 1 ? null : sameType.Find(old => LevelOf(old) >= 1 && LevelOf(old) != LevelOf(ability));
        // The level alone decides the colour of the whole row. A figure that drops from 30 to 25
        // at a higher level is therefore still shown as good, which suits stats where less is
        // better.
        bool better = before is not null && LevelOf(ability) > LevelOf(before);
        // A type without configured figures yields an empty array here, so the description is
        // formatted without arguments.
        object?[] figures = [.. (_StatsService.GetAbilityDisplayedStats(TypeOf(ability).ToString()) ?? []).Select(Figure)];
        string description = _TextIcons.ParseText(_Localization.Format(GetAbilityDescriptionKey(mainId), figures));
        return new ItemAbilityInfo(_Localization.Get(ItemTexts.SharedKey(abilityId)), GameIcons.Of(TypeOf(ability)), description)
        {
            PassiveAbility = ability.GetStatValue<AbilityUseType>(AbilityStatId.AbilityUseType) == AbilityUseType.Passive,
            IsNew = comparedIds.Count > 0 && sameType.Count == 0,
            LvlChangeText = before is null
                ? ""
                : _Localization.Format("Menu/ItemInfo/Level", Changed($"{LevelOf(before)}", $"{LevelOf(ability)}", better)),
        };

        // A stat that the ability lacks keeps its place, otherwise the later figures would move into the wrong places.
        string Figure(AbilityDisplayedStatConfig config)
        {
            if (!ability.TryGetStatValue(config.Stat, out float value))
                return "";
            // Differences up to StatEpsilon count as equal, so rounding noise in the floats does
            // not appear as a change.
            return before is not null && before.TryGetStatValue(config.Stat, out float old)
                && MathF.Abs(value - old) > StatsDisplayService.StatEpsilon
                    ? Changed(Written(old), Written(value), better)
                    : Written(value);

            string Written(float number) =>
                _Display.GetAbilityStatDisplayValue(config.DisplayType, number, config.ValueModifier);
        }
    }

    /// <summary>
    /// A side without stats gives an empty list, so an empty additional side needs no special case
    /// in BuffRow. With stats, the model id must be set too, and the escort's level selects the
    /// buffs.
    /// </summary>
    List<StatsController> BuffsOf(ItemStats escort) => escort.Stats is null
        ? []
        : _StatControllerService.GetSatelliteBuffs(escort.ModelId!, escort.Stats.GetStatValue<int>(PawnStatId.Level));

    ItemAbilityInfo BuffRow(StatsController buff, List<StatsController> compared, bool byChangeSlot, bool sameLine)
    {
        var stat = StatOf(buff);
        // Null if the compared side has no buff for this stat; the row then shows the buff's own
        // size.
        var before = compared.Find(old => StatOf(old) == stat);
        // Starts from the compared value, which stays in the text unless the condition below finds
        // a change to show.
        string text = Written(before ?? buff);
        // With byChangeSlot, a difference either way is shown: a size of 8 against a compared 10
        // gives 10 followed by 8 in the bad colour. Without it, only growth is shown, so the same
        // pair just reads 10, while 12 against 10 shows both.
        if (before is not null && (byChangeSlot ? SizeOf(buff) != SizeOf(before) : SizeOf(buff) > SizeOf(before)))
            text = Changed(text, Written(buff), SizeOf(buff) > SizeOf(before));
        string id = stat.ToString();
        return new ItemAbilityInfo(
            _Localization.Get(GetItemNameKey(id)), GameIcons.Of(stat), _Localization.Format(GetBuffDescriptionKey(id), text))
        {
            // Unlike an ability, a buff can be new even when the compared side has no buffs at
            // all.
            Buff = true,
            IsNew = byChangeSlot && sameLine && before is null,
        };
    }

    /// <summary>
    /// The size of a buff without its sign, since the sentence around it says whether it raises or lowers the stat. A resistance is a
    /// chance, so it is a percentage even where it is added.
    /// </summary>
    string Written(StatsController buff) =>
        buff.GetStatValue<StatModificationType>(SatelliteBuffStatId.ModificationType) == StatModificationType.NumericPercentage
        || StatOf(buff) == StatType.EffectResistance
            ? _Localization.Format("Menu/ItemInfo/Percent", (SizeOf(buff) * 100).ToSpacedString())
            : SizeOf(buff).ToSpacedString();
}
