/*
 * Pins the MessagePack layout of states, commands and backend records as hexadecimal text, and the
 * JSON views and checksums that go with them. Most tests hand a record and its expected bytes to
 * Written, which serializes it, compares, and then reads the bytes back and writes them again.
 * Others use Read to feed in arrays that are shorter or longer than the current type. Since
 * members are found by their position in the array, moving or removing one shifts the bytes and
 * fails here.
 */
using System.Buffers;
using System.Text.Json;
using MessagePack;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Fleet.Upgrades;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Battles;
using TamberLib.Progress.Challenges;
using TamberLib.Progress.DailyRewards;
using TamberLib.Progress.HolidayEvents;
using TamberLib.Progress.Players;
using TamberLib.Remote.Backend;
using TamberLib.Remote.Chat;
using TamberLib.Serialization;
using TamberLib.State;
using TamberLib.State.Commands;
using TamberLib.State.Formats;
using TamberLib.State.Modules;
using TamberLib.State.Numbers;
using TamberLib.Trade.Offers;
using TamberLib.Trade.Roulettes;
using TamberLib.Trade.Shop;

namespace TamberLib;

/// <summary>Saves and backends rely on exactly these bytes.</summary>
public sealed class FormatTests
{
    /// <summary>
    /// A Guid in these records is text: d9 announces a string with a length byte, 0x24 is 36, and
    /// the 36 ASCII characters follow.
    /// </summary>
    static readonly string _EmptyGuid = "d924" + Convert.ToHexStringLower("00000000-0000-0000-0000-000000000000"u8);

    [Fact]
    public void Records_are_arrays_with_nil_in_the_gaps()
    {
        Written<Command?>("c0", null);
        Written("90", new EmptyState());
        Written("95 90 00 00 00 c2", new CommandBatch());
        Written("93 00 01 c0", new Command { SerialNumber = 1 });
        // The leading nil keeps a position that has no member. d2 announces a signed 32-bit
        // number, and int.MinValue + 1 is 80000001 with the highest byte first.
        Written("94 c0 d2 80000001 c0 c0", new CommandContainer { CommandId = int.MinValue + 1 });
        // 97 is an array of seven. 70000 does not fit into 16 bits, so it takes the form ce with
        // four bytes: 0x00011170.
        Written("97 c0 c0 ce00011170 80 00 00 00", new UserProfile { CommandSerialNumber = 70000 });
        // Here the Guid is binary, c4 with length 0x10, in the byte order of Guid.ToByteArray,
        // which turns the first group 01020304 round.
        Written($"97 c0 c410 04030201{Times(12, "00")} 00 80 04 00 00",
            DefaultStateFactory.MakeDefaultState(new Guid("01020304-0000-0000-0000-000000000000")));
    }

    [Fact]
    public void States_keep_their_layouts()
    {
        Written("93 a161 c0 03", new CurrencyShopItemState { ShopItemId = "a", PurchaseCount = 3 });
        Written("91 c0", new ZephShopModuleState { CurrencyShopItems = null! });
        Written("91 c0", new UKassaModuleState());
        // A decimal is written as text: a4 is a string of four characters, and 30 2e 39 39 spells
        // 0.99.
        Written("96 a170 a0 a0 a4302e3939 a0 c3", new UKassaPayment { PaymentId = "p", Price = 0.99m, IsTest = true });
        Written("93 01 91 93a0c002 03",
            new RotatableShopState { LastRefreshTimestamp = 1, Slots = [new() { PurchaseCount = 2 }], PurchasedRotationCounter = 3 });
        Written("93 c0 a165 c3", new EventState { EventId = "e", LeaderboardRewardClaimed = true });
        // The keys come out sorted although "b" was added first, so equal states give equal bytes
        // whatever the order of insertion.
        Written("91 82 a161 02 a162 01", new DailyShipBattleRewardModuleState { ItemRewardTimeOfEnds = { ["b"] = 1, ["a"] = 2 } });
        // 1.50m is written as "1.50": the trailing zero belongs to the decimal's scale and has to
        // survive.
        Written("9b 00 00 c2 00 00 c0 a4312e3530 c0 c0 00 c2", new PlayerInfoModuleState { IAPRealPointsSpent = 1.50m });
        Written("9e c2 00 90 c0 00 90 90 00 c2 c2 00 c2 c2 c0", new BattlePassModuleState());
        Written("95 c0 a0 00 00 90", new HolidayEventModuleState());
        Written("93 05 a170 02", new DailyRewardModuleState { NextStepTimeOfEnd = 5, CurrentPool = "p", LastStep = 2 });
        Written($"93 c0 00 {_EmptyGuid}", new ChatReport());
        Written("92 a130 c0", new GameVersionModuleState { LastApplicationVersion = "0" });
    }

    [Fact]
    public void States_of_items_and_offers_keep_their_layouts()
    {
        // Keys are sorted as text and not as numbers, so "10" precedes "2".
        Written("91 82 a23130 93a0a000 a132 93a132a16103",
            new InventoryModuleState { States = { ["2"] = new() { InstanceId = "2", TemplateId = "a", Count = 3 }, ["10"] = new() } });
        Written("93 a131 a173 a174", new EquipState { ItemId = "1", SlotId = "s", SlotType = "t" });
        Written("91 81 a131 90", new ShipModuleState { States = { ["1"] = new() } });
        Written("92 c0 a163", new StartShipModuleState { SelectedCamouflageModelId = "c" });
        Written("93 a161 9102 03", new UpgradeStatState { StatId = "a", Upgrades = [UpgradeType.Ultra], UpUpgradeBoostCount = 3 });
        Written("95 a0 01 02 03 04",
            new OfferState { PurchaseCount = 1, LastCooldownStartTimeTicks = 2, LastOfferStartTimeTicks = 3, GenerateCount = 4 });
        // ff is the one-byte form of -1.
        Written("99 92a000 ff 02 c3 a0 05 06 07 c2", new DropRouletteSlotState
        {
            PickUpCount = -1, TakenCount = 2, Featured = true, TargetRoll = 5, Weight = 6, LastTakenRoll = 7,
        });
        Written("91 91 93 a173 91a167 02",
            new ShipBuildContainer { ShipBuilds = [new() { ShipItemId = "s", EquippedWeaponItemIds = ["g"], Rank = 2 }] });
    }

    [Fact]
    public void Commands_and_the_backend_s_records_keep_their_layouts()
    {
        Written("90", new RandomModule_Random());
        Written("90", new BattlePassModule_SwitchSeason());
        Written("94 c0 a27231 c3 c2", new BattlePassModule_TakeReward("r1", true, false));
        Written("94 c0 a131 a161 02", new UpgradeItemModule_Upgrade("1", "a", 2));
        Written("94 c0 a173 a169 94a166c0c0c0", new IAPShopModule_PurchaseIAP("s", "i", new() { Store = "f" }));
        // Enums travel as their numbers, also as keys of a map: WinBattle is 05 and ShipType is
        // 06. Renumbering either would change the meaning of bytes already written.
        Written("92 c0 95 05 02 81 06 a161 c2 c3", new ChallengeModule_AddProgress(new()
        {
            ChallengeType = ChallengeType.WinBattle,
            Amount = 2,
            Parameters = new() { [ChallengeParameter.ShipType] = "a" },
            Silent = true,
        }));
        Written("94 c0 c3 a27231 c0", new PlayerInfoModule_SetAppsFlyerConversionData(true, "r1", null));
        Written("9f c0 02 c0 c0 00 c0 c0 00 c0 c2 c0 00 c0 c0 00", new Response { ResponseCode = ResponseCode.OK });
        // The short array header holds at most 15 elements, as in the response above. This record
        // has 0x30 = 48, so it needs dc and a two-byte count.
        Written($"dc0030 c0 c0 00 00 {Times(7, "c0")} 00 90 c0 c0 00 c0 c0 00 {Times(29, "c0")}",
            new Request { SyncTime = new SyncTime() });
        Written("96 c0 c0 05 03 c2 c2", new ProcessCommandsBatchRequest { hashCode = 5, CommandCount = 3 });
        Written("97 c0 c0 a161 c0 c0 c0 c0", new GetProfileByFacebookIdRequest { FacebookId = "a" });
        Written($"92 {_EmptyGuid} 0a", new LeagueTopRequest { Amount = 10 });
        Written("92 c0 c0", new LeaderboardGetRank());
        Written("94 c0 c0 01 c0", new MatchEnd { Result = MatchResult.Win });
        // Through Serializer a MadId is an empty array. Its number is written by MadIdFormatter,
        // which the test of short ids uses directly.
        Written("90", new MadId(5));
    }

    [Fact]
    public void Members_that_an_older_writer_lacked_are_zero_and_those_that_a_newer_one_added_are_skipped()
    {
        // The array ends before the position of ModulesDict, so the member is null here and code
        // that loads such a profile has to cope with that.
        Assert.Null(Read<UserProfile>("93 05 c0 07").ModulesDict);
        Assert.Null(Read<PlayerInfoModuleState>("95 01 02 c3 04 05").PurchasedIAPs);
        Assert.Null(Read<DefsData>("91 c0").PageName);
        Assert.Null(Read<ShipBuildContainer>("90").ShipBuilds);
        Assert.Null(Read<LeaderboardGetRankTopResponse>("91 c0").Records);
        Assert.Equal(new ShipSlotsEquipmentModule_EquipItem("a", null), Read<ShipSlotsEquipmentModule_EquipItem>("92 c0 a161"));
        Assert.Equal(0, Read<RandomModuleState>("90").RandomSeed);
        // This list comes back empty where the members above come back null.
        Assert.Empty(Read<IAPShopModuleState>("90").Transactions);
        Assert.Null(Read<BattleResultDescriptor>("94 a161 c3 a130 90").ShipId);
        // The array has more elements than the type knows, among them a nested array with a map
        // inside; they must be skipped whole for the known ones to be read.
        Assert.Equal(2, Read<BattleResult>("94 01 02 92 01 81 a161 90 c3").Death);
        // Tolerance covers the number of elements and not their types: text where a number belongs
        // is an error.
        Assert.Throws<MessagePackSerializationException>(() => Read<BattleResult>("92 a161 02"));
    }

    [Fact]
    public void A_command_s_id_is_the_checksum_of_its_name()
    {
        // 0xCBF43926 is the well-known check value of CRC-32 for these nine digits.
        Assert.Equal(0xCBF43926, Crc32.Compute("123456789"u8));
        // The id follows from the name of the command's type, so renaming the type changes the id,
        // and bytes that carry the old one no longer match. An empty name gives 0.
        Assert.Equal((0, 341318536), (CommandCode.CodeByName(""), CommandCode.CodeByName(nameof(ShopModule_PurchaseItem))));
    }

    [Fact]
    public void Short_ids_are_spelt_read_and_sent()
    {
        // Ids are six digits in base 36 with a dash in the middle: 36 is "10", padded to 000-010,
        // and the greatest is ZZZ-ZZZ. Lower case and a missing dash are accepted when reading.
        Assert.Equal(["000-010", "ZZZ-ZZZ", "ABC-DEF"], new[] { new MadId(36), MadId.MaxValue, new MadId("abcdef") }.Select(id => $"{id}"));
        // The message shows the text after the dash was dropped and the letters were raised, and
        // its position counts in that text.
        Assert.Equal("Unsupported symbol at 2 in : 'AB.DEF'", Assert.Throws<FormatException>(() => new MadId("ab.-def")).Message);
        Assert.False(MadId.TryParse("ABCDEFG", out _));

        var bytes = new ArrayBufferWriter<byte>();
        var writer = new MessagePackWriter(bytes);
        MadIdFormatter.Instance.Serialize(ref writer, new MadId(128), MessagePackSerializerOptions.Standard);
        // The writer keeps bytes to itself until it is flushed, so without this line the buffer
        // would still be empty. 128 is the first number too big for a single byte, hence the
        // prefix cc.
        writer.Flush();
        Assert.Equal([0xCC, 0x80], bytes.WrittenSpan.ToArray());
    }

    /// <summary>
    /// An empty array stands for no modules. Otherwise each module's value is kept as the UTF-8
    /// bytes of its JSON, with the spaces removed.
    /// </summary>
    [Theory]
    [InlineData("[]", "")]
    [InlineData("""{ "A": { "x": 1 } }""", """A={"x":1}""")]
    [InlineData("[1]", "Non-empty JSON array does not make a valid Dictionary!")]
    [InlineData("""{ "A": 1 }""", "Unexpected token!")]
    public void States_are_read_from_their_view_as_text(string text, string expected)
    {
        var options = new JsonSerializerOptions { Converters = { new UserProfileModulesConverter() } };
        var read = "";

        // On failure read stays empty and the exception's message is compared instead, so one
        // column can hold either kind of expectation.
        var failure = Record.Exception(() => read = string.Concat(JsonSerializer.Deserialize<Dictionary<string, byte[]>>(text, options)!
            .Select(module => $"{module.Key}={System.Text.Encoding.UTF8.GetString(module.Value)}")));

        Assert.Equal(expected, failure?.Message ?? read);
    }

    [Fact]
    public void A_state_and_its_commands_can_be_read_by_people()
    {
        using var player = new TestPlayer();
        SharedLogicCommand.TutorialModule.CompleteTutorial("Knots");

        Assert.Contains("\"Knots\": {", player.Logic.StateInJson());
        // The buffer holds containers with a numeric id and packed bytes; the view must show the
        // name and the arguments instead.
        Assert.Contains("""TutorialModule_CompleteTutorial" : {"tutorialId":"Knots"}""",
            player.Logic.CommandsInJson(SharedLogicCommand.CommandProcessor.RAMBuffer.commandsList));
    }

    /// <summary>Asserts the bytes of the record, and that reading them loses nothing.</summary>
    static void Written<T>(string hex, T record)
    {
        // The second assertion compares bytes and not objects, so it also works for records that
        // do not define equality.
        Assert.Equal(hex.Replace(" ", ""), Convert.ToHexStringLower(Serializer.Serialize(record)));
        Assert.Equal(Serializer.Serialize(record), Serializer.Serialize(Read<T>(hex)));
    }

    /// <summary>
    /// The spaces in the expected text are there for reading; Convert.FromHexString would reject
    /// them.
    /// </summary>
    static T Read<T>(string hex) => Serializer.Deserialize<T>(Convert.FromHexString(hex.Replace(" ", "")));

    static string Times(int count, string hex) => string.Concat(Enumerable.Repeat(hex, count));
}
