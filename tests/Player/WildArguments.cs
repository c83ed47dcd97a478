/*
 * Builds an argument list for a command from its reflected parameters, so that random play can
 * call it without code of its own. Each parameter is made by its type, and texts also by their
 * name, from the definitions and from what the player owns at that moment. Most values then pass
 * through OrNonsense, which now and then replaces them. Item, stat, stage and function are
 * remembered as they are made, so later parameters of the same command can match earlier ones. The
 * dice come from the seed, so a run can be repeated only if the draws and the player's state stay
 * in the same order.
 */
using System.Globalization;
using System.Reflection;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Upgrades;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Battles;
using TamberLib.Progress.Challenges;
using TamberLib.Progress.HolidayEvents;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Offers;
using TamberLib.Trade.Shop;

namespace TamberLib.Simulated;

/// <summary>Makes up the arguments of any command: mostly what a screen might send, and now and then nonsense.</summary>
sealed class WildArguments(TestPlayer player, uint seed)
{
    const float ShareOfNonsense = 0.15f;

    /// <summary>
    /// Both ends of the range are here to provoke overflow, and zero and negative numbers to pass
    /// below what a count or level allows.
    /// </summary>
    static readonly int[] _WildNumbers = [int.MinValue, -1000, -1, 0, 1_000_000, int.MaxValue];
    static readonly string[] _WildTexts = ["", " ", "nothing", "İı-1,5", "currency_soft", "0", "slot_ship", "quest_0_0", "{"];

    /// <summary>
    /// One source for all draws: an additional draw anywhere shifts every later argument of the
    /// same seed.
    /// </summary>
    SeededRandom _Dice = new(seed);

    /// <summary>What the arguments so far refer to, so that the next ones can fit them.</summary>
    string _Item = "", _Stat = "", _Stage = "", _Function = "";

    Definitions Defs => player.Defs;

    InventoryModule Inventory => player.Get<InventoryModule>();

    /// <summary>
    /// Goes through the parameters in their declared order. That matters: "targetLevel" looks up
    /// the item and stat that the parameters before it have left behind.
    /// </summary>
    public object?[] For(MethodInfo command) => [.. command.GetParameters().Select(parameter => For(command, parameter))];

    /// <summary>
    /// Text stores the sensible value in its field before OrNonsense may replace the result. A
    /// command can therefore get a nonsense item together with a stat and level that fit the
    /// remembered one.
    /// </summary>
    object? For(MethodInfo command, ParameterInfo parameter)
    {
        var type = parameter.ParameterType;
        if (type == typeof(string))
            return OrNonsense(Text(command, parameter.Name!));
        if (type == typeof(int))
            return OrNonsense(parameter.Name == "targetLevel" ? player.Get<UpgradeItemModule>().GetPossibleUpgradeId(_Item, _Stat) : Few());
        // Extremes and plausible spans are mixed in one list here, so there is no further step for
        // nonsense.
        if (type == typeof(long))
            return _Dice.Pick([long.MinValue, -1, 3600, TimeSpan.TicksPerHour, long.MaxValue]);
        if (type == typeof(bool))
            return _Dice.Chance(0.5f);
        // Only the first number varies, within a small range, so that the same id soon comes up
        // again.
        if (type == typeof(Guid))
            return new Guid(Few(), 0, 0, new byte[8]);
        if (type.IsEnum)
            return Enum.ToObject(type, OrNonsense(Few()));
        return Record(type);
    }

    /// <summary>
    /// Chosen by the bare type name, which for a generic list does not tell the element type: a
    /// list parameter gets offer ids in any case. A type without an arm throws, so a command with a
    /// new kind of parameter needs an arm here.
    /// </summary>
    object? Record(Type type) => type.Name switch
    {
        "Int32[]" => Some(() => OrNonsense(_Dice.Pick(Defs.HolidayRewardDefs).Cost)).ToArray(),
        "List`1" => Some(() => OrNonsense(_Dice.Pick(Defs.OfferDefs).Id)),
        nameof(ChallengeEvent) => Deed(),
        nameof(VantorPurchaseReceipt) => null,
        nameof(UKassaPayment) => new UKassaPayment { PaymentId = Payment() },
        nameof(BattleResultDescriptor) => new BattleResultDescriptor
        {
            BattleType = OrNonsense(BattleResultDescriptor.DefaultBattleType),
            HasWin = _Dice.Chance(0.5f),
            EnemyDamageClamp01 = OrNonsense(Few()) / 4m,
            Achievements = Achievements(),
            ShipId = OrNonsense(_Dice.Pick(Defs.PawnTypeDefs).Id),
        },
        nameof(BattleResultFullInfo) => new BattleResultFullInfo
        {
            ShipId = OrNonsense(_Dice.Pick(Defs.PawnTypeDefs).Id),
            Kills = OrNonsense(Few()),
            Death = OrNonsense(Few()),
            HasWin = OrNonsense(1),
            Damage = OrNonsense(Few()) * 1000.5m,
            Quality = OrNonsense(Few()) / 4m,
            Achievements = Achievements(),
        },
        _ => throw new NotSupportedException($"Nothing here can make up a {type.Name}."),
    };

    /// <summary>
    /// The order of the arms counts: "id" means a shop item for PurchaseItem and a challenge
    /// elsewhere, so the guarded arm has to stand first. An unlisted name yields itself and a small
    /// number, such as "code3" for "code".
    /// </summary>
    string Text(MethodInfo command, string name) => name switch
    {
        "id" when command.Name == "PurchaseItem" => _Dice.Pick(Defs.ShopItemDefs).Id,
        "shopId" => _Dice.Pick(Defs.ShopItemDefs.FindAll(item => item.IAPId != "")).Id,
        "id" or "challengeId" => Challenge(command),
        "stageId" => _Stage = _Dice.Pick(Defs.RookiePathStageDefs).Id,
        "rewardId" => _Dice.Pick([Defs.BattlePassRewardDefs[0], .. player.Get<BattlePassModule>().AllCurrentSeasonRewards]).Id,
        "itemId" or "mainItemId" => _Item = _Dice.Chance(0.5f) ? Favourite() : Owned(_ => true),
        "secondaryItemId" => Owned(template => Defs.ZephInventoryItemDefDict[template].ItemSubType == FamilyOf(_Item)),
        "itemHostId" => Slot(),
        "statId" => _Stat = Stat(),
        "offerId" => _Dice.Pick(Defs.OfferDefs).Id,
        "trigger" => Triggers.EnterPortTrigger,
        "shipModelId" => _Dice.Pick(Defs.StartShipDefs).Id,
        "startCamouflage" => _Dice.Pick(Defs.StartShipAdditionalItemDefs).ItemId,
        "eventId" => player.Get<HolidayEventModule>().CurrentEventId,
        "paymentId" => Payment(),
        "function" => _Function = _Dice.Pick(["AddItems", "AddIapShopItem", "AddModerator"]),
        "parameter" => PromoParameter(),
        _ => name + Few(),
    };

    /// <summary>
    /// The class that declares the command decides which challenges fit. Those of the rookie path
    /// are narrowed to the remembered stage. The empty text keeps the choice from being empty when
    /// no challenge matches.
    /// </summary>
    string Challenge(MethodInfo command)
    {
        if (command.DeclaringType!.Name == nameof(BattlePassModule))
            return _Dice.Pick(["", .. player.Get<BattlePassModule>().CurrentDailyChallenges.Select(daily => daily.Id)]);
        return _Dice.Pick(["", .. Defs.RookiePathChallengeDefs.Where(row => row.StageId == _Stage).Select(row => row.Id)]);
    }

    /// <summary>
    /// Takes a real goal and goes a little more than halfway: for an amount of 10 it reports 10 / 2
    /// + 1 = 6, so two such deeds complete it and one does not.
    /// </summary>
    ChallengeEvent Deed()
    {
        var goal = _Dice.Pick<ChallengeDef>([.. Defs.BattlePassDailyChallenges, .. Defs.RookiePathChallengeDefs]);
        return new ChallengeEvent
        {
            ChallengeType = (ChallengeType)OrNonsense((int)goal.ChallengeType),
            Amount = OrNonsense(goal.CollectAmount / 2 + 1),
            Parameters = _Dice.Chance(ShareOfNonsense) ? null : new() { [goal.ParameterType] = OrNonsense(goal.ParameterValue) },
            Reset = _Dice.Chance(ShareOfNonsense),
            Silent = _Dice.Chance(0.5f),
        };
    }

    /// <summary>
    /// An item that is already fitted gets its present slot. Otherwise the choice is between the
    /// ship's slot and those of the item's own type; the ship's slot is in the list even if the
    /// item is unknown.
    /// </summary>
    string Slot()
    {
        if (player.Get<EquipmentModule>().ItemEquipStates.TryGetValue(_Item, out var fitted))
            return fitted.SlotId;
        var kind = Defs.EquipmentItemDefDict.GetValueOrDefault(TemplateOf(_Item))?.EquipmentSlotType;
        return _Dice.Pick(
            [ShipEquipStrategy.ShipSlot, .. Defs.EquipmentSlotDefs.Where(slot => slot.SlotType == kind).Select(slot => slot.Id)]);
    }

    /// <summary>
    /// The level can be chosen for any item, the other stats only if an upgrade exists for the
    /// remembered item's subtype.
    /// </summary>
    string Stat() => _Dice.Pick(
        [ItemMergeModule.LevelStatId, .. Defs.UpgradeDefs.Where(row => row.ItemSubtype == FamilyOf(_Item)).Select(row => row.StatId)]);

    /// <summary>Prefers one item: attempts spread over all items would never raise one far enough to merge it.</summary>
    string Favourite() =>
        Inventory.State.States.Keys.FirstOrDefault(item => player.Get<ItemMergeModule>().MergeAvailable(item) == MergeResult.Success) ?? "";

    /// <summary>
    /// Null if the player does not own the instance or its template has no definition, since
    /// TemplateOf then gives an empty text.
    /// </summary>
    InventoryItemSubtype? FamilyOf(string instanceId) =>
        Defs.ZephInventoryItemDefDict.GetValueOrDefault(TemplateOf(instanceId))?.ItemSubType;

    /// <summary>
    /// Writes the JSON that fits the remembered function, so "function" has to come before
    /// "parameter" in the command. The count is a multiple of 1000 unless nonsense replaces it.
    /// </summary>
    string PromoParameter()
    {
        string count = OrNonsense(Few() * 1000).ToString(CultureInfo.InvariantCulture);
        return _Function switch
        {
            "AddItems" => $$"""{ "items": [{ "itemId": "{{_Dice.Pick(Defs.InventoryItemDefs).Id}}", "count": {{count}} }] }""",
            "AddIapShopItem" => $$"""{ "shopPackId": "{{_Dice.Pick(Defs.ShopItemDefs).Id}}" }""",
            _ => $$"""{ "daysCount": {{count}} }""",
        };
    }

    /// <summary>
    /// The empty text stands for no item and leaves something to pick when nothing owned is wanted.
    /// </summary>
    string Owned(Func<string, bool> isWanted) =>
        _Dice.Pick(["", .. Inventory.State.States.Values.Where(item => isWanted(item.TemplateId)).Select(item => item.InstanceId)]);

    string TemplateOf(string instanceId) => Inventory.GetState(instanceId)?.TemplateId ?? "";

    string Payment() => "payment" + Few();

    List<BattleAchievement> Achievements() =>
        Some(() => new BattleAchievement { Type = (AchievementType)OrNonsense(Few()), Count = OrNonsense(Few()) });

    /// <summary>
    /// Calls make anew for each element, so the elements differ. The list may be empty.
    /// </summary>
    List<T> Some<T>(Func<T> make) => [.. Enumerable.Range(0, Few()).Select(_ => make())];

    int Few() => _Dice.Range(0, 5);

    /// <summary>
    /// With a share of 0.15, about one value in seven is replaced. The sensible value has been made
    /// by then, so its draws are used up either way.
    /// </summary>
    int OrNonsense(int sense) => _Dice.Chance(ShareOfNonsense) ? _Dice.Pick(_WildNumbers) : sense;

    string OrNonsense(string sense) => _Dice.Chance(ShareOfNonsense) ? _Dice.Pick(_WildTexts) : sense;
}
