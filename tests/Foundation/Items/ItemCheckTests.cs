/*
 * Checks the shipped item files, and checks that the checker itself notices mistakes in them. The
 * first tests run over the shipped catalogue and list each fault as a line of text that names the
 * file. The others copy the content to a temporary folder with one file altered, build a catalogue
 * from the copy and compare its faults with those of the shipped one. CopyWith does the altering
 * and insists that the text to replace is really there.
 */
using System.Text.RegularExpressions;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Items.Stats;
using Zeph.Models.Shapes;

namespace Zeph.Tests.Items;

public sealed class ItemCheckTests : IDisposable
{
    const string Ship = "Items/pawn_ship_destroyer_tarrick";

    /// <summary>
    /// xUnit creates a new instance for each test case, so each case has a folder of its own, which
    /// Dispose deletes.
    /// </summary>
    readonly string _Copy = Directory.CreateTempSubdirectory("items").FullName;

    public void Dispose() => Directory.Delete(_Copy, recursive: true);

    [Fact]
    [Trait("Checks", "items")]
    public void Every_reference_of_the_shipped_items_holds() =>
        Findings.AssertNone(() => new ItemCheck(ItemCatalogue.Shipped).FindFaults());

    /// <summary>
    /// Adds the ship's own sourceRank to those of its default items and expects the tier: a ship of
    /// 0.5 with items of 0.3 and 0.2 has to be tier 1. The tolerance absorbs rounding in the sum.
    /// Ships with an unknown default item are passed over here, because ItemCheck reports those.
    /// </summary>
    [Fact]
    [Trait("Checks", "content")]
    public void Every_ship_has_a_whole_rank_with_its_default_equipment() => Findings.AssertNone(
    [
        .. from ship in ItemCatalogue.Shipped.All<ShipItem>()
           let fitted = ship.Slots.Where(slot => slot.DefaultItem is not null).Select(slot => ItemCatalogue.Shipped.Find(slot.DefaultItem!))
           where fitted.All(item => item is not null)
           let rank = fitted.Append(ship).Sum(item => item!.Definition.SourceRank)
           where Math.Abs(rank - ship.Definition.Tier) > 0.001
           select $"content/Items/{ship.Id}.json: definition: with its default equipment the sourceRank is {rank:0.##}, "
               + $"but the tier is {ship.Definition.Tier}",
    ]);

    /// <summary>The simplest of each kind may be for sale although every ship has it, as the first step of a ladder.</summary>
    [Fact]
    [Trait("Checks", "content")]
    public void Every_better_weapon_for_sale_is_an_improvement_for_a_ship()
    {
        // Weapons and ship slots are both grouped by slot type, so a weapon is compared only with
        // the slots it could go into. A type that no ship has gives an empty group, and its better
        // weapons for sale are then reported.
        var weapons = ItemCatalogue.Shipped.All<WeaponItem>().ToLookup(weapon => weapon.Definition.EquipmentSlotType);
        var slots = ItemCatalogue.Shipped.All<ShipItem>().SelectMany(ship => ship.Slots).ToLookup(slot => slot.SlotType);
        // With ranks 1, 2 and 3 in one slot type, the weapon of rank 1 is exempt as the simplest.
        // The one of rank 2 needs at least one ship whose default there ranks below 2; otherwise
        // buying it would improve no ship.
        Findings.AssertNone(
        [
            .. from kind in weapons
               from weapon in kind
               where weapon.Price is not null && RankOf(weapon) > kind.Min(RankOf)
               where !slots[kind.Key].Any(slot => RankOf(ItemCatalogue.Shipped.Find(slot.DefaultItem ?? "")) < RankOf(weapon))
               select $"content/Items/{weapon.Id}.json: price: every ship that takes this weapon has it or a better one from the start",
        ]);

        // An item that is not found ranks 0, below any weapon of positive rank.
        static float RankOf(Item? item) => item?.Definition.SourceRank ?? 0;
    }

    /// <param name="text">A # in it stands for any number, so that balancing the game breaks no test.</param>
    [Theory]
    [InlineData(Ship, "weapon_cannon_m_tolvar", "gun_x", "slots[0].defaultItem: unknown item 'gun_x'")]
    [InlineData(Ship, "weapon_aa_s_phalanx", "ability_flare_1", "slots[3].defaultItem: 'ability_flare_1' does not fit a AntiAir slot")]
    [InlineData(Ship, "heal_1\", \"lock\": true }",
        "heal_1\", \"lock\": true }, { \"slotType\": \"Marine\", \"canEmpty\": true }", "slots[6].slotType: no item fits a Marine slot")]
    [InlineData(Ship, "\"Tarrick\"", "\"Orsundar\"", "name: is also that of 'pawn_ship_cruiser_orsundar'")]
    [InlineData(Ship, "\"sector\": 1", "\"sector\": 2", "slots[2].sockets[1].sector: is not a sector of the ship")]
    [InlineData(Ship, "\"shipDraft\": #", "\"shipDraft\": 2", "handling.shipDraft: must be between 0 and 1")]
    [InlineData(Ship, "\"health\": #,", "", "stats.health: is missing, or not above 0")]
    [InlineData("Items/pawn_ship_destroyer_brontavel", "\"ability_smoke_#\"",
        "\"ability_smoke_1\" }, { \"slotType\": \"Ability\", \"defaultItem\": \"ability_smoke_1\"",
        "slots: 5 active abilities and consumables")]
    [InlineData("Items/weapon_cannon_m_tolvar", "\"maxRange\": #", "\"maxRange\": -1", "stats.maxRange: is missing, or not above 0")]
    [InlineData("Items/weapon_cannon_m_tolvar", "shell_medium", "pea", "mechanism.projectile: unknown projectile 'pea'")]
    [InlineData("Items/weapon_torpedo_m_eelis", "Abovewater\"", "Abovewater, Ground\"", "stats.focusTargetType: it locks on to")]
    [InlineData("Items/weapon_pawn_kamikaze_stingel", "\"Ship\"", "\"Ship, Landing\"", "stats.focusTargetType: it locks on to")]
    [InlineData("Items/weapon_aa_s_phalanx", "round_guard", "round_air", "stats.focusTargetType: 'round_air' cannot hit projectiles")]
    [InlineData("Items/weapon_cannon_m_tolvar", "\"Abovewater", "\"Underwater, Abovewater", "stats.focusTargetLayers: 'shell_medium'")]
    [InlineData("Items/weapon_aa_m_orvell", "Time\": #", "Time\": 0.1", "stats.projectileLifeTime: 'round_air' needs more than")]
    [InlineData("Items/weapon_utorpedo_m_skelt", "Time\": #", "Time\": 3", "stats.projectileLifeTime: 'torpedo_straight' needs")]
    [InlineData("Items/weapon_mortar_m_haukel", "Time\": #", "Time\": 1", "stats.projectileLifeTime: 'shell_mortar' needs")]
    [InlineData("Items/weapon_cannon_l_karthol", "maxRange\": #", "maxRange\": 9000", "stats.maxRange: 'shell_heavy' flies only")]
    [InlineData("Projectiles/round_air", "Ground, ", "", "collidesWith: without Ground")]
    [InlineData("Items/camo_storm_band", "currency_soft", "experience", "price.currency: 'experience' is not a currency")]
    [InlineData("Items/pawn_drone_wespil_2", "wespil_3", "wespil_1", "definition.mergeResult: 'pawn_drone_wespil_1' is not the next tier")]
    [InlineData("Models/pawn_ship_hovercraft_torrevik", "\"Mast\"", "\"Funnel\"", "blocks[2].part: no Funnel is drawn on a Hovercraft")]
    [InlineData("Models/pawn_ship_destroyer_tarrick", "\"length\": 0.07", "\"length\": 9", "blocks[3]: the Funnel reaches far beyond")]
    public void A_broken_item_is_named_with_file_and_place(string path, string text, string replacement, string fault)
    {
        var catalogue = new ItemCatalogue(CopyWith(path, text, replacement));

        // Faults that the shipped content already has are taken away, so the case sees only what
        // its own change caused.
        var faults = new ItemCheck(catalogue).FindFaults().Except(new ItemCheck(ItemCatalogue.Shipped).FindFaults());
        // Exactly one new fault may appear, so a change that sets off a second complaint fails
        // too. Only the beginning is compared, which is why many of the expected texts stop in the
        // middle of a sentence.
        Assert.StartsWith($"content/{path}.json: {fault}", Assert.Single(faults));
    }

    [Theory]
    [InlineData(Ship, "\"damageMultiplier\": #,")]
    [InlineData("Items/weapon_missile_l_grimholt", "\"shootRate\": #,")]
    public void An_item_may_leave_out_what_it_has_no_use_for(string path, string stat)
    {
        // The stat is cut out together with its comma, so the file remains valid JSON and the
        // catalogue can still be built.
        var faults = new ItemCheck(new ItemCatalogue(CopyWith(path, stat, ""))).FindFaults();
        Findings.AssertNone([.. faults.Except(new ItemCheck(ItemCatalogue.Shipped).FindFaults())]);
    }

    [Fact]
    public void A_misspelt_stat_stops_the_reading()
    {
        // A name that the reader does not know already fails while the catalogue is being built,
        // so no list of faults is reached. The message has to lead to the file and the line and
        // quote the wrong word.
        var failure = Assert.Throws<ContentException>(() => new ItemCatalogue(CopyWith(Ship, "\"health\"", "\"helth\"")));

        Assert.StartsWith($"content/{Ship}.json: line", failure.Message);
        Assert.Contains("helth", failure.Message);
    }

    /// <summary>
    /// Copies the shipped content to the temporary folder, with every match of the text in one file
    /// replaced, and returns the copy. The path is given without its extension, in the form in
    /// which the folder listing gives it.
    /// </summary>
    ContentFiles CopyWith(string changedPath, string text, string replacement)
    {
        var shipped = ContentFiles.Shipped;
        // Escaping turns # into \#, which is then exchanged for a pattern of digits and points
        // with an optional minus. So "maxRange": # matches "maxRange": 850 as well as "maxRange":
        // 7.5, while the rest of the text is taken literally.
        var place = new Regex(Regex.Escape(text).Replace(@"\#", @"-?[\d.]+"));
        // Without this check, a text that has vanished from the file would leave the copy
        // unchanged, and a case that expects no new fault would pass without testing anything.
        Assert.Matches(place, shipped.ReadText(changedPath + ".json"));
        // All four folders are needed, not just the one with the change, because items refer to
        // other files and a missing one would add faults of its own.
        foreach (string folder in new[] { Item.Folder, ProjectileRecord.Folder, ShipLook.Folder, ConfigTable.Folder })
        {
            Directory.CreateDirectory(Path.Combine(_Copy, folder));
            foreach (string path in shipped.List(folder))
            {
                string content = shipped.ReadText(path + ".json");
                // The replacement is a regular expression substitution, so a $ in it would have a
                // special meaning.
                File.WriteAllText(Path.Combine(_Copy, path + ".json"), path == changedPath ? place.Replace(content, replacement) : content);
            }
        }

        return new ContentFiles(_Copy);
    }
}
