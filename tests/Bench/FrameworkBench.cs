/*
 * Times the firing of a signal and the injection of fields, and checks that neither allocates.
 * Firing compares the bus with a bare loop over the same delegates, so their ratio is what the bus
 * adds. Injecting fills the fields of one View again and again from a container and its parent.
 * Both rely on Nanoseconds, which repeats a call often enough for the clock to resolve it.
 */
using System.Runtime.CompilerServices;
using Quill.Composition;
using Quill.Services;
using Quill.Signals;
using DependencyAttribute = VantorDI.DependencyAttribute;

namespace Zeph.Bench;

/// <summary>The two things that the framework does all day: firing signals and filling fields.</summary>
[Bench("framework")]
sealed class FrameworkBench : Benchmark
{
    const int Subscribers = 10;
    const int CallsPerRun = 5000;

    public override void Run(Report report)
    {
        Firing(report);
        Injecting(report);
    }

    static void Firing(Report report)
    {
        var bus = new SignalBus();
        Action<Hit>[] delegates = [.. Enumerable.Range(0, Subscribers).Select(_ => (Action<Hit>)new Listener().Hear)];
        // The loop and the bus get the same delegate instances, so the listeners' own work weighs
        // equally on both sides. Target is not null, since Hear is an instance method.
        foreach (var callback in delegates)
            bus.Subscribe(callback, callback.Target!);

        var plain = Nanoseconds(() => CallEach(delegates, new Hit(7, 120)));
        var fired = Nanoseconds(() => bus.FireSignal(new Hit(7, 120)));
        report.Figure("a plain loop over ten delegates", plain, "ns");
        report.Figure("a signal to ten subscribers", fired, "ns");
        report.Figure("the signal against the loop", fired / plain, "times", atMost: 2);
        report.NoAllocation("firing", () => bus.FireSignal(new Hit(7, 120)));
    }

    static void Injecting(Report report)
    {
        var global = new DisposableContainer();
        // Seven of the ten registrations sit in the parent and three in the context, so injecting
        // through the context has to search both.
        var context = new DisposableContainer { ParentContainer = global };
        global.RegisterSingleton<Service<byte>>().RegisterSingleton<Service<short>>().RegisterSingleton<Service<int>>()
            .RegisterSingleton<Service<long>>().RegisterSingleton<Service<char>>().RegisterSingleton<ILoadableService, Service<bool>>()
            .RegisterInstance(new SignalBus());
        context.RegisterSingleton<Service<float>>().RegisterSingleton<Service<double>>().RegisterInstance(new Service<decimal>());

        var view = new View();
        var time = Nanoseconds(() => context.Inject(view));
        // Nanoseconds per injection divided by 1,000 equals milliseconds per thousand injections:
        // 200 ns each make 0.2 ms.
        report.Time("ten dependencies through two containers, a thousand times", time / 1000, atMost: 0.25);
        // Guards the timing: a field that was not found stays null and lowers the count, so a
        // quick but incomplete injection cannot pass.
        report.Figure("of them filled", view.Filled, "fields", atLeast: 10);
        report.NoAllocation("injecting", () => context.Inject(view));
    }

    /// <summary>
    /// Turns the median milliseconds of a run into nanoseconds per call: 1e6 / 5,000 = 200, so a
    /// run of 0.5 ms means 100 ns. The loop and the call of the delegate are included.
    /// </summary>
    static double Nanoseconds(Action once) => 1e6 / CallsPerRun * Measure.Time(() =>
    {
        for (var i = 0; i < CallsPerRun; i++)
            once();
    }).Median;

    static void CallEach(Action<Hit>[] delegates, Hit hit)
    {
        foreach (var callback in delegates)
            callback(hit);
    }

    readonly record struct Hit(uint Target, float Damage);

    sealed class Listener
    {
        float _Damage;

        /// <summary>Never inlined: real subscribers all differ, so neither side may gain from having only one.</summary>
        [MethodImpl(MethodImplOptions.NoInlining)]
        public void Hear(Hit hit) => _Damage += hit.Damage;
    }

    /// <summary>
    /// Each type argument makes a distinct service type, so one class yields as many separate
    /// registrations as the test needs.
    /// </summary>
    sealed class Service<T> : ILoadableService, IUnloadableService
    {
        public void Load() { }
        public void Unload() { }
    }

    sealed class View
    {
        [Dependency] readonly SignalBus? _SignalBus;
        [Dependency] readonly ILoadableService? _ByInterface;
        [Dependency] readonly Service<byte>? _A;
        [Dependency] readonly Service<short>? _B;
        [Dependency] readonly Service<int>? _C;
        [Dependency] readonly Service<long>? _D;
        [Dependency] readonly Service<char>? _E;
        [Dependency] readonly Service<float>? _F;
        [Dependency] readonly Service<double>? _G;
        [Dependency] readonly Service<decimal>? _H;

        public int Filled => new object?[] { _SignalBus, _ByInterface, _A, _B, _C, _D, _E, _F, _G, _H }.Count(found => found is not null);
    }
}
