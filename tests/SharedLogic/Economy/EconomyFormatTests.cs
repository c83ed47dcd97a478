using TamberLib.Chance;
using TamberLib.Commands;
using TamberLib.Equipment;
using TamberLib.Inventory;
using TamberLib.Offers;
using TamberLib.Roulettes;
using TamberLib.Serialization;
using TamberLib.Ships;
using TamberLib.Shop;
using TamberLib.Upgrades;

namespace TamberLib.Economy;

/// <summary>Saved profiles and the backend rely on these bytes.</summary>
public sealed class EconomyFormatTests
{
    [Fact]
    public void States_and_commands_keep_their_bytes()
    {
        Keeps(new InventoryModuleState { States = { ["2"] = new() { InstanceId = "2", TemplateId = "a", Count = 3 }, ["10"] = new() } },
            "91 82 A23130 93A0A000 A132 93A132A16103");
        Keeps(new EquipState { ItemId = "1", SlotId = "s", SlotType = "t" }, "93 A131 A173 A174");
        Keeps(new ShipModuleState { States = { ["1"] = new() } }, "91 81 A131 90");
        Keeps(new StartShipModuleState { SelectedCamouflageModelId = "c" }, "92 C0 A163");
        Keeps(new UpgradeStatState { StatId = "a", Upgrades = [UpgradeType.Ultra], UpUpgradeBoostCount = 3 }, "93 A161 9102 03");
        Keeps(new CurrencyShopItemState { ShopItemId = "a", PurchaseCount = 2 }, "93 A161 C0 02");
        Keeps(new ZephShopModuleState { CurrencyShopItems = null! }, "91 C0");
        Keeps(new RotatableShopState { LastRefreshTimestamp = 1, Slots = [new() { PurchaseCount = 2 }], PurchasedRotationCounter = 3 },
            "93 01 91 93A0C002 03");
        Keeps(new UKassaModuleState(), "91 C0");
        Keeps(new UKassaPayment { PaymentId = "p", Price = 0.99m, IsTest = true }, "96 A170 A0 A0 A4302E3939 A0 C3");
        Keeps(new OfferState { PurchaseCount = 1, LastCooldownStartTimeTicks = 2, LastOfferStartTimeTicks = 3, GenerateCount = 4 },
            "95 A0 01 02 03 04");
        Keeps<DropRouletteSlotState>(
            new() { PickUpCount = -1, TakenCount = 2, Featured = true, TargetRoll = 5, Weight = 6, LastTakenRoll = 7 },
            "99 92A000 FF 02 C3 A0 05 06 07 C2");
        Keeps(new ShipBuildContainer { ShipBuilds = [new() { ShipItemId = "s", EquippedWeaponItemIds = ["g"], Rank = 2 }] },
            "91 91 93 A173 91A167 02");
        Keeps(new UpgradeItemModule_Upgrade("1", "a", 2), "94 C0 A131 A161 02");
        Keeps(new IAPShopModule_PurchaseIAP("s", "i", new() { Store = "f" }), "94 C0 A173 A169 94A166C0C0C0");
        Keeps(new RandomModule_Random(), "90");
    }

    [Fact]
    public void What_is_missing_from_the_bytes_reads_as_zero_or_null()
    {
        Assert.Equal(0, Read<RandomModuleState>("90").RandomSeed);
        Assert.Empty(Read<ShipBuildContainer>("91 90").ShipBuilds);
        Assert.Equal(new ShipSlotsEquipmentModule_EquipItem("a", null!), Read<ShipSlotsEquipmentModule_EquipItem>("92 C0 A161"));
    }

    static T Read<T>(string hex) => Serializer.Deserialize<T>(Convert.FromHexString(hex.Replace(" ", "")));

    static void Keeps<T>(T record, string hex)
    {
        Assert.Equal(hex.Replace(" ", ""), Convert.ToHexString(Serializer.Serialize(record)));
        Assert.Equal(Serializer.Serialize(record), Serializer.Serialize(Read<T>(hex)));
    }
}
