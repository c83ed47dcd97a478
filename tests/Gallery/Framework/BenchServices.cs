/*
 * Forms a chain of services that talk only through signals and report their life to the side list.
 * A bell starts it: in port it turns the tide, which frees a berth; at sea it yields a contact,
 * then a salvo, then hits. Reactions fire further signals from within a delivery, which gives the
 * signal log its nesting. The base class loads a service by calling its Start, where the
 * subscriptions are made.
 */
using Quill.Composition;
using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using VantorDI;

namespace Zeph.Gallery.Framework;

readonly record struct BellSignal(string Rung);

readonly record struct TideSignal(string Tide);

readonly record struct BerthFreeSignal(int Berth);

readonly record struct ContactSignal(int Bearing);

readonly record struct SalvoSignal(int Shells);

readonly record struct HitSignal(int Damage);

readonly record struct CastOffSignal;

/// <summary>A service of the framework bench: it reports each step of its life to the side list.</summary>
abstract class BenchService : ILoadableService, IUnloadableService, IDisposable
{
    [Dependency] protected readonly SignalBus _SignalBus = null!;
    [Dependency] readonly ServiceList _List = null!;
    [Dependency] readonly Container _Container = null!;

    bool IsGlobal => _Container == CompositionRoot.GlobalContainer;

    public void Load()
    {
        // Start runs before the report, so a service that throws there, as ChartService does,
        // never appears as loaded.
        Start();
        _List.Add(this, ServiceStep.Loaded, IsGlobal);
    }

    public virtual void Unload() => _List.Add(this, ServiceStep.Unloaded, IsGlobal);

    public void Dispose() => _List.Add(this, ServiceStep.Disposed, IsGlobal);

    /// <summary>
    /// Counts most as a possible result, hence the added 1: Roll(0, 359) asks for Range(0, 360).
    /// </summary>
    protected static int Roll(int least, int most) => SeededRandom.Shared.Range(least, most + 1);

    protected abstract void Start();

    /// <summary>
    /// Passes the service itself as the subscriber, which is the handle RepairService later uses to
    /// unsubscribe.
    /// </summary>
    protected void Listen<TSignal>(Action<TSignal> react) => _SignalBus.Subscribe(react, this);
}

/// <summary>Lives in the global container, so it receives the signals of every context.</summary>
sealed class LogbookService : BenchService
{
    protected override void Start()
    {
        Listen<BellSignal>(Enter);
        Listen<HitSignal>(Enter);
        Listen<CastOffSignal>(Enter);
    }

    static void Enter<TSignal>(TSignal signal) => Log.Info($"Logbook: {signal}");
}

/// <summary>Rings the bell in game time, so a time scale of 0 silences it.</summary>
sealed class WatchService : BenchService
{
    const float BellSeconds = 3;

    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    Routine? _Ringing;

    public override void Unload()
    {
        // The routine belongs to the event provider rather than to this service, so it must be
        // stopped here or the bell would ring on after the context is left. It is null if Start
        // never ran.
        _Ringing?.Stop();
        base.Unload();
    }

    protected override void Start() =>
        _Ringing = _VantorEventProvider.Repeat(() => _SignalBus.FireSignal(new BellSignal("by the watch")), first: 1, BellSeconds);
}

sealed class HarbourService : BenchService
{
    bool _IsFlood;

    protected override void Start() => Listen<BellSignal>(_ =>
    {
        // Flips before firing, so the first bell brings "flood", the second "ebb".
        _IsFlood = !_IsFlood;
        _SignalBus.FireSignal(new TideSignal(_IsFlood ? "flood" : "ebb"));
    });
}

/// <summary>Fires a signal without subscribers.</summary>
sealed class DockyardService : BenchService
{
    protected override void Start() => Listen<TideSignal>(_ => _SignalBus.FireSignal(new BerthFreeSignal(Roll(1, 9))));
}

sealed class LookoutService : BenchService
{
    protected override void Start() => Listen<BellSignal>(_ => _SignalBus.FireSignal(new ContactSignal(Roll(0, 359))));
}

sealed class GunneryService : BenchService
{
    protected override void Start()
    {
        Listen<ContactSignal>(_ => _SignalBus.FireSignal(new SalvoSignal(Roll(1, 2))));
        Listen<SalvoSignal>(salvo =>
        {
            // Fires one signal for each shell, so a salvo of 2 gives two hits with separate damage
            // rolls.
            for (var shell = 0; shell < salvo.Shells; shell++)
                _SignalBus.FireSignal(new HitSignal(Roll(300, 900)));
        });
    }
}

/// <summary>Leaves in the middle of its first delivery, so the next hit has one subscriber less.</summary>
sealed class RepairService : BenchService
{
    protected override void Start() => Listen<HitSignal>(_ => _SignalBus.UnSubscribe<HitSignal>(this));
}

sealed class ChartService : BenchService
{
    protected override void Start() => throw new PlainException("There is no chart of these waters.");
}
