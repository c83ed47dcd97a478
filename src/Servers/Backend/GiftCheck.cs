using System.Text.Json;
using TamberLib.Remote.Backend;
using TamberLib.State.Modules;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Promo;
using TamberLib.Trade.Shop;

namespace Quill.Backend;

/// <summary>
/// Holds back what no game could read or hand out, such as a misspelt item: its player would get nothing, and never again.
/// </summary>
sealed class GiftCheck(Definitions defs)
{
    /// <summary>The shops as every player's profile makes them.</summary>
    readonly ShopModule _Shop = new SharedLogicCore(DefaultStateFactory.MakeDefaultState(Guid.Empty), defs).GetModule<ShopModule>();

    public Orders HoldBackFaulty(Orders orders)
    {
        // The first version's own example was such a letter.
        foreach (var letter in orders.Mail.Where(letter => letter.Type != nameof(LocalizedMessage)))
        {
            Log.Warning($"{OrdersFile.FileName}: nobody sees the letter '{letter.Id}', since games show only those of the type "
                + $"{nameof(LocalizedMessage)}. Once mended it needs a new id: each comes once.");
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
        Log.Warning($"{OrdersFile.FileName}: nobody gets the {what} until it is mended: {fault}.");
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
            && _Shop.GetPurchaseDef(pack) is not null ? null : "its 'shopPackId' names no pack of the shops",
        AddModeratorPromoCommand.Function =>
            AddModeratorPromoCommand.Read(gift.Parameter) is { DaysCount: > 0 } ? null : "its 'daysCount' is no number of days",
        AddDevItemsPromoCommand.Function =>
            AddDevItemsPromoCommand.Read(gift.Parameter) is { Parameter.Length: > 0 } ? null : "its 'parameter' has no text of that name",
        _ => $"there is no function '{gift.Function}'",
    };
}
