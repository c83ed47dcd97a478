using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Quill.Protocol;
using Quill.Rendering.Effects;
using Vantor.Interface;
using Vantor.Sound;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Presentation;
using Zeph.Rendering.Effects;
using Zeph.Rendering.Weather;
using Zeph.UI;

namespace Zeph.Tests.Content;

/// <summary>Checks everything that a designer adds, without a test for each item.</summary>
public sealed class ContentTests
{
    /// <summary>The pages of the definitions have their own form and their own check.</summary>
    static string[] DataFiles => [.. ContentFiles.Shipped.List("").Except(ContentFiles.Shipped.List(TamberLib.Tables.Defs.Definitions.Folder))];

    [Fact]
    [Trait("Checks", "files")]
    public void Every_data_file_can_be_read()
    {
        var paths = DataFiles;
        Assert.NotEmpty(paths);
        Findings.AssertNone(
        [
            .. paths.Select(path => Record.Exception(() => ContentFiles.Shipped.Read(path))?.Message).OfType<string>(),

            // Windows hides the ending of text files, and finds a file whatever the case of its name.
            .. from file in Directory.EnumerateFiles(ContentFiles.Shipped.Root, "*", SearchOption.AllDirectories)
               where Regex.IsMatch(file, @"\.json(\.txt)?$", RegexOptions.IgnoreCase) && !file.EndsWith(ContentFiles.DataEnding)
               let shown = ContentFiles.DisplayPath(Path.GetRelativePath(ContentFiles.Shipped.Root, file))
               select $"{shown}: is not read, because its name does not end in {ContentFiles.DataEnding}",
        ]);
    }

    [Fact]
    [Trait("Checks", "content")]
    public void Every_data_file_can_be_written_and_read_back() => Assert.All(DataFiles, path =>
    {
        byte[] written = ContentJson.Write(ContentFiles.Shipped.Read(path));
        Assert.Equal(written, ContentJson.Write(ContentJson.Parse(written)));
    });

    /// <summary>Includes upgrades, which add a fifth at most.</summary>
    [Fact]
    [Trait("Checks", "content")]
    public void No_weapon_and_no_ship_is_faster_than_a_room_believes()
    {
        const float Upgrades = 1.2f;
        Assert.All(ItemCatalogue.Shipped.All<WeaponItem>().Select(weapon => weapon.Stats), stats =>
        {
            float seconds = 1 / (Upgrades * stats.RechargeRate) + (stats.MagasinSize - 1) / Math.Max(stats.ShootRate, 0.1f);
            Assert.InRange(stats.MagasinSize / seconds, 0, FairPlay.ShotsASecond);
            Assert.InRange(stats.MagasinSize, 0, FairPlay.ShotsAtOnce);
        });
        Assert.All(ItemCatalogue.Shipped.All<ShipItem>(), ship => Assert.InRange(Upgrades * ship.Handling.MaxVelocity, 0, FairPlay.FastestShip));
    }

    /// <summary>
    /// The name of a member tells what kind of thing it names. In the cues of the battle, everything that is not a sound is an effect.
    /// </summary>
    [Fact]
    [Trait("Checks", "names")]
    public void Whatever_a_file_names_exists()
    {
        var sounds = new SoundTable(ContentFiles.Shipped);
        (string Members, string Kind, Func<string, bool> Exists)[] references =
        [
            (@"(itemIds?|shipName|defaultWeapon)$", "item", id => ItemCatalogue.Shipped.FindAnyTier(id) is not null),
            (@"(icons?|iconLinkage|emblem|iconsContainers\.\w+)$", "icon", Icons.Has),
            (@"(sfx|sfxRotate|sound|voiceId)$", "sound", name => sounds.Variants(name).Count > 0),
            (@"(^Config/ViewCues.*(?<!\.kind|styles|projectiles)|effect)$", "effect",
                name => Templates.Find($"{VisualEffectService.Folder}/{name}") is not null || IsFile($"{EffectRecipe.Folder}/{name}.json")),
            (@"(environments?|weather)$", "weather", name => EnvironmentSettingsData.AllMoods.Contains(new EnvironmentSettingsData(name).Name)),
            (@"loadingScreen$", "picture", path => IsFile(path + ".jpg")),
        ];

        var faults =
            from path in DataFiles
            where Regex.IsMatch(path, "^(Config|HolidayEvents|Items)/")
            from text in TextsIn(JsonNode.Parse(ContentJson.Write(ContentFiles.Shipped.Read(path))))
            let member = path + Regex.Replace(text.GetPath(), @"^\$|\[\d+\]", "")
            let reference = references.FirstOrDefault(each => Regex.IsMatch(member, each.Members, RegexOptions.IgnoreCase))
            let name = text.GetValue<string>()
            where reference.Exists is not null && name.Length > 0 && !reference.Exists(name)
            select $"content/{path}.json: {text.GetPath()[2..]}: there is no {reference.Kind} '{name}'";
        Findings.AssertNone([.. faults]);
    }

    [Fact]
    [Trait("Checks", "names")]
    public void Every_listed_sound_has_a_file_and_its_version_from_afar_is_listed_too()
    {
        var sounds = new SoundTable(ContentFiles.Shipped);
        var silent =
            from sound in sounds.All
            let file = $"{SoundTable.Folder}/{sound.Name}"
            where !IsFile(file + ".wav") && !IsFile(file + ".ogg")
            select $"content/{SoundTable.Folder}/sounds.csv: there is no file for '{sound.Name}'";

        var mute =
            from sound in sounds.All
            where sound.Afar is { } afar && sounds.Variants(afar).Count == 0
            select $"content/{SoundTable.Folder}/sounds.csv: there is no sound '{sound.Afar}' for '{sound.Name}' from afar";

        Findings.AssertNone([.. silent, .. mute]);
    }

    /// <summary>One that is not named would be fired, fly and burst like a gun's shell.</summary>
    [Fact]
    [Trait("Checks", "content")]
    public void Every_projectile_is_named_in_both_lists_of_effects()
    {
        var cues = ViewCues.Shipped;
        (string Name, IEnumerable<string> Projectiles)[] lists =
        [
            ("weapons", cues.Weapons.SelectMany(entry => entry.Projectiles)),
            ("projectiles", cues.Projectiles.SelectMany(entry => entry.Projectiles)),
        ];
        Findings.AssertNone(
        [
            .. from list in lists
               from projectile in ItemCatalogue.Shipped.Projectiles.Select(projectile => projectile.Id).Except(list.Projectiles)
               select $"content/Config/ViewCues.json: {list.Name}: no entry names the projectile '{projectile}'",
        ]);
    }

    [Fact]
    [Trait("Checks", "content")]
    public void Every_ship_has_the_flag_of_her_navy()
    {
        string known = string.Join(", ", Enum.GetValues<FractionType>().Where(navy => UIIconsProviderService.FlagOf(navy) is not null));
        Findings.AssertNone(
        [
            .. from ship in ItemCatalogue.Shipped.All<ShipItem>()
               let navy = ship.Definition.Fraction
               where UIIconsProviderService.FlagOf(navy) is null
               select $"content/{Item.Folder}/{ship.Id}.json: definition.fraction: {navy} has no flag; these have one: {known}",
        ]);
    }

    [Fact]
    [Trait("Checks", "content")]
    public void No_ship_leaves_the_yard_with_two_abilities_of_one_kind() => Assert.All(ItemCatalogue.Shipped.All<ShipItem>(), ship =>
        Assert.Distinct(ship.Slots.Select(slot => ItemCatalogue.Shipped.Find(slot.DefaultItem ?? "")).OfType<AbilityItem>()
            .Select(ability => ability.Stats.AbilityType)));

    [Fact]
    [Trait("Checks", "content")]
    public void Every_item_has_one_icon_that_exists_under_both_of_its_ids() => Assert.All(ItemCatalogue.Shipped.Items, item =>
    {
        Assert.True(Icons.Has(GameIcons.OfItem(item.Id)), item.Id);
        Assert.Equal(GameIcons.OfItem(item.Id), GameIcons.OfItem(item.MainItemId));
    });

    [Fact]
    [Trait("Checks", "content")]
    public void Every_template_can_be_built()
    {
        using var game = BootedGame.InTestDrive();
        Assert.All(Templates.In(""), template => template.BuildDetached());
        Assert.Empty(game.Log.Errors);
    }

    static bool IsFile(string path) => ContentFiles.Shipped.Find(path) is not null;

    static IEnumerable<JsonValue> TextsIn(JsonNode? node) => node switch
    {
        JsonObject members => members.SelectMany(member => TextsIn(member.Value)),
        JsonArray list => list.SelectMany(TextsIn),
        JsonValue value when value.GetValueKind() == JsonValueKind.String => [value],
        _ => [],
    };
}
