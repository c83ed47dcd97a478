using Quill.Online.Backend;
using TamberLib.State.Commands;

namespace Zeph.Shop;

/// <summary>Executes the backend's answer to a code that was redeemed through the base class.</summary>
public sealed class PromoService : PromoServiceBase
{
    protected override void ProcessPromocodeCommand(string? function, string? parameter, string? promocode) =>
        SharedLogicCommand.PromoModule.UsePromo(promocode ?? "", function ?? "", parameter ?? "");
}
