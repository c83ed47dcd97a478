using Quill.Online.Backend;
using TamberLib.State.Commands;

namespace Zeph.Shop;

/// <summary>Carries out what the backend has answered to a code that was redeemed through its base class.</summary>
public sealed class PromoService : PromoServiceBase
{
    protected override void ProcessPromocodeCommand(string? function, string? parameter, string? promocode) =>
        SharedLogicCommand.PromoModule.UsePromo(promocode ?? "", function ?? "", parameter ?? "");
}
