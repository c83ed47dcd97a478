namespace Vantor;

/// <summary>
/// Limits how much each caller may request: an amount per second, of which some can be saved up. Limits outlast a caller's connections;
/// only callers who owe nothing are forgotten. Thread-safe.
/// </summary>
public sealed class RateLimits<TCaller>(double perSecond, double atOnce, TimeProvider? time = null) where TCaller : notnull
{
    const int FewCallers = 256;

    readonly TimeProvider _Time = time ?? TimeProvider.System;
    readonly Dictionary<TCaller, Debt> _Debts = [];
    int _NextSweep = FewCallers;

    /// <summary>Returns false and takes nothing when there is not enough left.</summary>
    public bool TryTake(TCaller caller, double cost = 1)
    {
        lock (_Debts)
        {
            long now = _Time.GetTimestamp();
            double owed = _Debts.TryGetValue(caller, out var debt) ? Owed(debt, now) : 0;
            if (owed + cost > atOnce)
                return false;
            _Debts[caller] = new Debt(owed + cost, now);
            if (_Debts.Count >= _NextSweep)
                Sweep(now);
            return true;
        }
    }

    /// <summary>Returns an amount that was taken for something that turned out to cost nothing.</summary>
    public void GiveBack(TCaller caller, double cost = 1)
    {
        lock (_Debts)
        {
            if (_Debts.TryGetValue(caller, out var debt))
                _Debts[caller] = debt with { Amount = debt.Amount - cost };
        }
    }

    double Owed(Debt debt, long now) => Math.Max(0, debt.Amount - perSecond * _Time.GetElapsedTime(debt.Since, now).TotalSeconds);

    void Sweep(long now)
    {
        foreach (var (caller, debt) in _Debts)
        {
            if (Owed(debt, now) == 0)
                _Debts.Remove(caller);
        }
        _NextSweep = Math.Max(FewCallers, 2 * _Debts.Count);
    }

    readonly record struct Debt(double Amount, long Since);
}
