using System.Text.Json;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Remote.Chat;
using TamberLib.Tables;
using TamberLib.Trade.Shop;

namespace TamberLib.Trade.Promo;

/// <summary>An action that a promo code can trigger.</summary>
public interface IPromoCommand
{
    /// <summary>False when the parameter is invalid, or nothing could be given.</summary>
    bool Execute(string? parameter);
}

/// <summary>A promo command whose parameter is a record in JSON.</summary>
public abstract class PromoCommand<TData> : IPromoCommand where TData : class
{
    public bool Execute(string? parameter) => Read(parameter) is { } data && Validate(data) && Apply(data);

    /// <summary>Null when the parameter is invalid.</summary>
    public static TData? Read(string? parameter)
    {
        try
        {
            return JsonSerializer.Deserialize<TData>(parameter ?? "", JsonSerializerOptions.Web);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    protected abstract bool Validate(TData data);

    protected abstract bool Apply(TData data);
}

public sealed record PromoCodeItemData(string? ItemId, int Count);

public sealed record PromoCodeItemsData(List<PromoCodeItemData?>? Items);

public sealed record ShopPackPromoCodeData(string? ShopPackId);

public sealed record AddModeratorPromoData(int DaysCount);

public sealed record DevItemsDataPromoCodeData(string? Parameter);

/// <summary>Gives a list of items; one invalid line makes the whole list fail.</summary>
public sealed class AddItemsPromoCommand : PromoCommand<PromoCodeItemsData>
{
    public const string Function = "AddItems";

    [Dependency] readonly Dictionary<string, InventoryItemDef> _InventoryDefsDict = null!;
    [Dependency] readonly PromoItemsModule _PromoItemsModule = null!;

    /// <summary>Says which line makes a list fail, or promises more than would arrive; null when all items can be given.</summary>
    public static string? FindFault(string parameter, IReadOnlyDictionary<string, InventoryItemDef> items) =>
        Read(parameter) is { } data ? FindFault(data, items) ?? FindLostCopies(data, items) : "its list of items cannot be read";

    protected override bool Validate(PromoCodeItemsData data) => FindFault(data, _InventoryDefsDict) is null;

    protected override bool Apply(PromoCodeItemsData data) =>
        _PromoItemsModule.AddItems(data.Items!.Select(item => new AddItemRequest(item!.ItemId!, item.Count)));

    static string? FindFault(PromoCodeItemsData data, IReadOnlyDictionary<string, InventoryItemDef> items) => data.Items is [_, ..] lines
        ? lines.Select(line => FindFault(line, items)).FirstOrDefault(fault => fault is not null)
        : "it lists no items";

    static string? FindLostCopies(PromoCodeItemsData data, IReadOnlyDictionary<string, InventoryItemDef> items) =>
        data.Items!.Find(line => line!.Count > 1 && !items[line.ItemId!].Stackable) is { } line
            ? $"'{line.ItemId}' does not stack: each copy takes a line"
            : null;

    static string? FindFault(PromoCodeItemData? line, IReadOnlyDictionary<string, InventoryItemDef> items) => line switch
    {
        { ItemId: { } id } when !items.ContainsKey(id) => $"there is no item '{id}'",
        { ItemId: { } id } when items[id] is { Type: ItemConstants.CurrencyType, Enabled: false } => $"'{id}' buys nothing",
        { ItemId: { } id } when items[id].Type == nameof(InventoryItemType.RotateShop) => $"'{id}' works only when it is bought",
        { ItemId: { } id, Count: < 1 } => $"it gives {line.Count} of '{id}'",
        { ItemId: not null } => null,
        _ => "a line does not name an item",
    };
}

/// <summary>Gives a shop item as if it had been bought. The player must be able to afford it, but is not charged.</summary>
public sealed class AddIapShopItemPromoCommand : PromoCommand<ShopPackPromoCodeData>
{
    public const string Function = "AddIapShopItem";

    [Dependency] readonly ShopModule _ShopModule = null!;

    protected override bool Validate(ShopPackPromoCodeData data) => data.ShopPackId is { } id && _ShopModule.EnoughCurrency(id);

    protected override bool Apply(ShopPackPromoCodeData data) => _ShopModule.AddShopItemPack(data.ShopPackId!) == PurchaseResult.Success;
}

/// <summary>Makes the player a moderator of the chat for some days.</summary>
public sealed class AddModeratorPromoCommand : PromoCommand<AddModeratorPromoData>
{
    public const string Function = "AddModerator";

    /// <summary>A century is as good as for ever, and still ends on a valid date.</summary>
    const int MaxDays = 36_500;

    [Dependency] readonly CommunicationModule _Communication = null!;

    protected override bool Validate(AddModeratorPromoData data) => data.DaysCount > 0;

    protected override bool Apply(AddModeratorPromoData data)
    {
        _Communication.GrantModeratorForDays(TimeSpan.FromDays(Math.Min(data.DaysCount, MaxDays)));
        return true;
    }
}

/// <summary>Gives a developer enough of everything to try it out.</summary>
public sealed class AddDevItemsPromoCommand : PromoCommand<DevItemsDataPromoCodeData>
{
    public const string Function = "AddDevItems";

    const int Copies = 5;

    static readonly AddItemRequest[] _Fortune =
    [
        new(CurrencyConstants.SoftCurrencyItemId, 50_000_000),
        new(CurrencyConstants.HardCurrencyItemId, 500_000),
        new(CurrencyConstants.UpgradeCurrencyItemId, 5_000_000),
        new(ExperienceConstants.ExperienceItemId, 450_000),
    ];

    [Dependency] readonly List<InventoryItemDef> _InventoryDefs = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly PromoItemsModule _PromoItemsModule = null!;
    [Dependency] readonly ShopModule _ShopModule = null!;

    protected override bool Validate(DevItemsDataPromoCodeData data) => !string.IsNullOrEmpty(data.Parameter);

    protected override bool Apply(DevItemsDataPromoCodeData data) => _PromoItemsModule.AddItems(
    [
        .. _Fortune,
        .. Requests(Copies, def => def.Type == ItemConstants.WeaponType && IsSold(def)),
        .. Requests(Copies, def => def.Type == ItemConstants.PawnType && IsSold(def)),
        .. Requests(Copies, def => def.Type == ItemConstants.CamouflageType),
        .. Requests(1, def => ShipModule.IsShipItemDef(def) && !_InventoryModule.HasItem(def.Id)),
    ]);

    IEnumerable<AddItemRequest> Requests(int copies, Func<InventoryItemDef, bool> wanted) =>
        _InventoryDefs.Where(def => def.Enabled && wanted(def)).SelectMany(def => Enumerable.Repeat(new AddItemRequest(def.Id, 1), copies));

    bool IsSold(InventoryItemDef def) => _ShopModule.GetPurchaseDef(def.Id) is not null;
}
