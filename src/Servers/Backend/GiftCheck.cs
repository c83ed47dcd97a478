using TamberLib.Remote.Backend;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Promo;

namespace Quill.Backend;

/// <summary>
/// Holds back what promises a gift that no game could hand out, such as a misspelt item: its player would get nothing, and never again.
/// </summary>
sealed class GiftCheck(Definitions defs)
{
    public Orders HoldBackFaulty(Orders orders) => orders with
    {
        PromoCodes = orders.PromoCodes.FindAll(promo => IsSound($"promo code '{promo.Code}'", promo.Gift)),
        Mail = orders.Mail.FindAll(letter => IsSound($"letter '{letter.Id}'", PostOffice.GiftOf(letter))),
    };

    bool IsSound(string what, Gift? gift)
    {
        if (gift is null || FindFault(gift) is not { } fault)
            return true;
        Log.Warning($"{OrdersFile.FileName}: nobody gets the {what} until it is mended: {fault}.");
        return false;
    }

    string? FindFault(Gift gift)
    {
        if (!PromoModuleCommands.Knows(gift.Function))
            return $"there is no function '{gift.Function}'";
        return gift.Function == AddItemsPromoCommand.Function
            ? AddItemsPromoCommand.FindFault(gift.Parameter, defs.InventoryItemDefDict)
            : null;
    }
}
