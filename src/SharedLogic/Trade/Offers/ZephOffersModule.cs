using TamberLib.State.Commands;
using TamberLib.Tables.Conditions;

namespace TamberLib.Trade.Offers;

/// <summary>Offers that use the conditions of the page "Conditions".</summary>
public abstract class OffersModule(ISharedLogic logic) : BaseOffersModule(logic)
{
    [Dependency] readonly ConditionsModule _ConditionsModule = null!;

    protected override bool CheckCondition(string conditionId) => _ConditionsModule.CheckCondition(conditionId);

    protected override bool TryAddOfferContent(string offerId) => true;
}

/// <summary>The game's offers, with the kind of card that shows each.</summary>
public sealed class ZephOffersModule(ISharedLogic logic) : OffersModule(logic)
{
    [Dependency] readonly Dictionary<string, ZephOfferDef> _ZephOfferDefsDict = null!;

    public IReadOnlyDictionary<string, ZephOfferDef> ZephOfferDefsDict => _ZephOfferDefsDict;

    /// <summary>Accepted but ignored: players cannot choose their own offers.</summary>
    [SharedCommand]
    public void ApplyTestOffers(List<string>? testOffers) { }
}
