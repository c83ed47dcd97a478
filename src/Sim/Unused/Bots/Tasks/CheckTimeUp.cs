using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>Fails until a drawn number of real seconds have passed since it was first asked, and succeeds from then on.</summary>
[UnusedByGame]
public sealed class CheckTimeUp : ActionTask, IDisposable
{
    double? _EndTime;

    /// <summary>Maps a draw from 0 to 1 to seconds.</summary>
    public Curve WaitRangeMap { get; init; } = Curve.Constant(0);

    public void Dispose() => _EndTime = null;

    protected override void OnStart()
    {
        double now = Clock.Current.RealTime;
        _EndTime ??= now + WaitRangeMap.Evaluate(Tree.Random.NextFloat());
        End(now >= _EndTime);
    }
}
