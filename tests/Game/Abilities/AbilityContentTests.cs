/*
 * Checks the shipped abilities against the other content they rely on: slots, description texts,
 * displayed figures and icons. Abilities are taken by main item, so the levels of one count
 * together. Faults are gathered and reported at the end, so one run names them all.
 */
using System.Text.RegularExpressions;
using TamberLib.Fleet.Equipment;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Items.Stats;
using Zeph.Localization;
using Zeph.UI;

namespace Zeph.Tests.Abilities;

/// <summary>What an ability needs besides its item. Without these the game shows a gap, or never shows the ability.</summary>
[Trait("Checks", "items")]
public sealed partial class AbilityContentTests
{
    const string Texts = "Texts/en_US/ItemInfo", Figures = ConfigTable.Folder + "/AbilityDisplayedStat";

    [Fact]
    public void Every_ability_is_carried_and_has_a_description_its_figures_and_an_icon()
    {
        var files = ContentFiles.Shipped;
        var catalogue = ItemCatalogue.Shipped;
        var texts = files.Read<TextTable>(Texts).Texts;
        // A lookup gives an empty group for an unknown key, so an ability type without rows counts
        // as having no figures and does not throw.
        var figures = files.Read<ConfigTable>(Figures).Rows.OfType<AbilityDisplayedStatConfig>().ToLookup(row => row.Id, row => row.Stat);
        var carried = catalogue.All<ShipItem>().SelectMany(ship => ship.Slots.Select(slot => slot.DefaultItem))
            .Concat(catalogue.All<UnitItem>().SelectMany(unit => unit.Slots.Select(slot => slot.Item)))
            .ToHashSet();

        List<string> faults = [];
        foreach (var levels in catalogue.All<AbilityItem>().GroupBy(ability => ability.MainItemId))
        {
            // The first level stands for the rest in the text, figure and icon checks.
            var first = levels.First();
            string kind = first.Stats.AbilityType.ToString(), key = Constants.MenuStringKeys.GetAbilityDescriptionKey(levels.Key);
            // One carried level is enough, and consumables need no slot on a ship or unit.
            if (!levels.Any(level => carried.Contains(level.Id) || level.Definition.EquipmentSlotType == EquipmentSlotType.Consumable))
                faults.Add($"content/{Item.Folder}/{first.Id}.json: no ship and no unit has it in a slot");
            if (!texts.TryGetValue(key, out string? description))
                faults.Add($"content/{Texts}.json: {key} is missing");
            // Places count from 0, so {2} needs three rows; with two rows it is reported. A
            // missing description has no places and brings only the fault above.
            var places = Places().Matches(description ?? "").Where(place => int.Parse(place.Groups[1].Value) >= figures[kind].Count());
            if (string.Join(", ", places) is { Length: > 0 } unfilled)
                faults.Add($"content/{Figures}.json: {kind} has no row for {unfilled} of {key}");
            // Sharing the icon of Default is taken as having none.
            if (GameIcons.Of(first.Stats.AbilityType) == GameIcons.Of(AbilityType.Default))
                faults.Add($"src/Foundation/UI/GameIcons.cs: the {nameof(AbilityType)} {kind} has no icon of its own");
        }

        // The stat names are text in a table, so each is looked up as a public field; a misspelt
        // one is found here.
        faults.AddRange(figures.SelectMany(kind => kind).Distinct().Where(stat => typeof(AbilityConfig).GetField(stat) is null)
            .Select(stat => $"content/{Figures}.json: abilities have no stat '{stat}'"));
        Findings.AssertNone(faults);
    }

    /// <summary>
    /// Takes one digit and skips what follows up to the brace, such as a number format.
    /// </summary>
    [GeneratedRegex(@"\{(\d)[^}]*\}")]
    private static partial Regex Places();
}
