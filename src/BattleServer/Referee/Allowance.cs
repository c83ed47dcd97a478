namespace Quill.Referee;

/// <summary>Limits how often something may happen: a number of times per second, of which some can be saved up.</summary>
sealed class Allowance(float perSecond, float atOnce)
{
    float _Owed;
    int _LastAsked = Clock.Current.TickCount;

    /// <summary>Returns false and takes nothing when there is not enough left.</summary>
    public bool TryTake()
    {
        int now = Clock.Current.TickCount;
        _Owed = Math.Max(0, _Owed - perSecond * Maths.TicksBetween(_LastAsked, now) / 1000f);
        _LastAsked = now;
        if (_Owed + 1 > atOnce)
            return false;
        _Owed++;
        return true;
    }
}
