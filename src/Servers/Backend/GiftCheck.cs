using System.Text.Json;
using TamberLib.Remote.Backend;
using TamberLib.State.Modules;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Promo;
using TamberLib.Trade.Shop;

namespace Quill.Backend;

/// <summary>
/// Holds back gifts that no game could read or give, such as a misspelt item: the player would get nothing, and could never get it later.
/// </summary>
sealed class GiftCheck(Definitions defs)
{
    /// <summary>The shops as built for every player's profile.</summary>
    readonly ShopModule _Shop = new SharedLogicCore(DefaultStateFactory.MakeDefaultState(Guid.Empty), defs).GetModule<ShopModule>();

    public Orders HoldBackFaulty(Orders orders)
    {
        // Older files may contain such letters, because the sample letter in them once had a type that no game shows.
        foreach (var letter in orders.Mail.Where(letter => letter.Type != nameof(LocalizedMessage)))
        {
            Log.Warning($"{OrdersFile.FileName}: nobody sees the letter '{letter.Id}', since games show only those of the type "
                + $"{nameof(LocalizedMessage)}. Once fixed, it needs a new id, because each id is delivered only once.");
        }

        return orders with
        {
            PromoCodes = orders.PromoCodes.FindAll(promo => IsSound($"promo code '{promo.Code}'", () => promo.Gift)),
            Mail = orders.Mail.FindAll(letter => IsSound($"letter '{letter.Id}'", () => PostOffice.GiftOf(letter))),
        };
    }

    bool IsSound(string what, Func<Gift?> read)
    {
        if (FindFault(read) is not { } fault)
            return true;
        Log.Warning($"{OrdersFile.FileName}: nobody gets the {what} until it is fixed: {fault}.");
        return false;
    }

    string? FindFault(Func<Gift?> read)
    {
        try
        {
            return read() is { } gift ? FindFault(gift) : null;
        }
        catch (JsonException exception)
        {
            return $"in its data, {ContentJson.Describe(exception).TrimEnd('.')}";
        }
    }

    string? FindFault(Gift gift) => gift.Function switch
    {
        AddItemsPromoCommand.Function => AddItemsPromoCommand.FindFault(gift.Parameter, defs.InventoryItemDefDict),
        AddIapShopItemPromoCommand.Function => AddIapShopItemPromoCommand.Read(gift.Parameter) is { ShopPackId: { } pack }
            && _Shop.GetPurchaseDef(pack) is not null ? null : "its 'shopPackId' is not a pack of any shop",
        AddModeratorPromoCommand.Function =>
            AddModeratorPromoCommand.Read(gift.Parameter) is { DaysCount: > 0 } ? null : "its 'daysCount' is not a number of days",
        AddDevItemsPromoCommand.Function =>
            AddDevItemsPromoCommand.Read(gift.Parameter) is { Parameter.Length: > 0 } ? null : "its 'parameter' has no text of that name",
        _ => $"there is no function '{gift.Function}'",
    };
}
