using Quill.Signals;
using TamberLib.Tables;
using Zeph.Signals;

namespace Zeph.Analytics;

/// <summary>Reports to the analytics where money comes from and goes to.</summary>
public static class MoneyReports
{
    /// <summary>Only gold and silver are reported.</summary>
    /// <param name="change">Negative for expenses.</param>
    public static void ReportMoney(this SignalBus bus, CurrencyCategory category, string itemId, string currencyId, int change)
    {
        if (currencyId == CurrencyConstants.HardCurrencyItemId)
            bus.FireSignal(new HardCurrencySignal(category, itemId, change));
        else if (currencyId == CurrencyConstants.SoftCurrencyItemId)
            bus.FireSignal(new SoftCurrencySignal(category, itemId, change));
    }
}
