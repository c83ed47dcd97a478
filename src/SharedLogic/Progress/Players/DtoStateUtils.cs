using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Progress.Battles;
using TamberLib.Remote.Chat;

namespace TamberLib.Progress.Players;

/// <summary>Builds a player's public profile from the state: the backend does so for everybody, the game for its own player.</summary>
public static class DtoStateUtils
{
    public const string ExperienceKey = nameof(ExperienceKey), ModeratorExpireTicksKey = nameof(ModeratorExpireTicksKey);
    public const string ShipsStatisticsKey = nameof(ShipsStatisticsKey), BestShipConfigurationKey = nameof(BestShipConfigurationKey);

    public static ProfileDTO CreateDTO(ISharedLogic logic) => new()
    {
        PlayerId = logic.PlayerId,
        UpdateTime = logic.CommandTimestamp,
        Nick = logic.GetModule<NicknameModule>().Username,
        Level = logic.GetModule<AccountExperienceModule>().CurrentLevel,
        IntStats = new()
        {
            [ExperienceKey] = logic.GetModule<AccountExperienceModule>().Experience,
            [ModeratorExpireTicksKey] = logic.GetModule<CommunicationModule>().ModeratorExpireTicks,
        },
        BinStats = new()
        {
            [ShipsStatisticsKey] =
                logic.Serializer.Serialize<List<ShipStatistics>>([.. logic.GetModule<PlayerStatisticsModule>().GetStatistics()]),
            [BestShipConfigurationKey] = logic.Serializer.Serialize(FindBestShipConfiguration(logic)),
        },
    };

    /// <summary>The ship of the highest rank, or the first of several equals; null without ships.</summary>
    public static ShipConfiguration? FindBestShipConfiguration(ISharedLogic logic)
    {
        if (logic.GetModule<ShipModule>().ShipItems.MaxBy(logic.GetModule<ItemRankModule>().GetItemRank) is not { } best)
            return null;
        string templateId = logic.GetModule<InventoryModule>().GetTemplateId(best);
        return new ShipConfiguration { ShipId = templateId, ItemsModelIds = GetItemsModelIds(templateId, logic) };
    }

    /// <summary>The templates of everything fitted to the player's ship of that template, in slot order.</summary>
    public static List<string> GetItemsModelIds(string shipTemplateId, ISharedLogic logic)
    {
        var equipment = logic.GetModule<EquipmentModule>();
        var slots = logic.GetModule<ShipSlotsEquipmentModule>().SlotsOf(shipTemplateId);
        return
        [
            .. slots.Select(slot => equipment.GetSlotState(slot.Id)?.ItemId)
                .Where(itemId => !string.IsNullOrEmpty(itemId))
                .Select(itemId => logic.GetModule<InventoryModule>().GetTemplateId(itemId!)),
        ];
    }
}
