/*
 * Tests the dependency container: lookup through parents, error reports, injection into fields,
 * lifetimes and disposal. A child container is asked first and passes on to its parent what it
 * does not hold. Events that leave no other trace, such as error messages and calls to Unload or
 * Dispose, are written to a shared list, whose order is then compared. The small classes at the
 * end are the services being built; their private fields are filled by the container through the
 * Dependency attribute.
 */
using Quill.Composition;
using Quill.Services;
using Quill.Signals;
using VantorDI;

namespace Quill;

public class ContainerTests
{
    /// <summary>
    /// The test framework creates a new instance of the class for each test, so the list starts
    /// empty.
    /// </summary>
    readonly List<string> _Said = [];

    [Fact]
    public void A_child_container_resolves_first_and_names_never_fall_back()
    {
        var parent = new Container().RegisterInstance("parent");
        var child = new Container { ParentContainer = parent }.RegisterInstance("child").RegisterInstance("named", "name");

        Assert.Equal("child", child.Resolve<string>());
        Assert.Equal("named", child.Resolve<string>("name"));
        // Unnamed strings exist in both containers, yet an unknown name gives null and not one of
        // them.
        Assert.Null(child.Resolve<string>("other"));
        Assert.True(child.Unregister<string>());
        Assert.False(child.Unregister<string>());
        // Looks at the container's own unnamed registrations: neither the named one nor the
        // parent's counts, although Resolve below still finds the parent's.
        Assert.False(child.IsRegistred<string>());
        Assert.Equal("parent", child.Resolve<string>());
    }

    [Fact]
    public void Misses_are_reported_by_the_last_container_and_failures_by_the_holder()
    {
        var parent = new Container();
        var child = new Container { ParentContainer = parent, IgnoreResolveErrors = true };
        parent.OnErrorLog += message => _Said.Add("parent: " + message);
        // Keeps the first line, because the report of a failure goes on after it with details that
        // the test does not compare.
        child.OnErrorLog += message => _Said.Add("child: " + message.Split('\n')[0]);
        child.RegisterSingleton<Unbuildable>("name");

        // Nobody holds a Uri, so the parent, as the end of the chain, reports it. The throwing
        // constructor is reported by the child that holds the registration, even though it ignores
        // resolve errors. Both calls return null.
        Assert.Null(child.Resolve<Uri>());
        Assert.Null(child.Resolve<Unbuildable>("name"));
        Assert.Equal(
            [
                "parent: Cannot resolve dependency for type System.Uri",
                "child: Cannot resolve dependency for type Unbuildable name no steel",
            ],
            _Said);
    }

    [Fact]
    public void ResolveAll_keeps_the_order_of_registration_through_removals_and_lists_each_object_once()
    {
        var parent = new Container().RegisterInstance("d").RegisterInstance("c", "again");
        var child = new Container { ParentContainer = parent }.RegisterInstance("gone", "1").RegisterInstance("x", "2");
        child.RegisterInstance("b", "3").Unregister<string>("1");
        // Registering "a" under the name "2" replaces "x" but keeps its place ahead of "b". The
        // child thus lists a, b, c, and the parent adds d; its "c" is the same string object and
        // is left out.
        child.RegisterInstance("c", "4").RegisterInstance("a", "2");

        Assert.Equal(["a", "b", "c", "d"], child.ResolveAll<IComparable>().Cast<string>());
    }

    [Fact]
    public void Build_up_goes_level_by_level_and_leaves_public_fields_alone()
    {
        var ship = new Ship();
        new Container().RegisterInstance("keel").RegisterInstance("mast", "top").Inject(ship);

        // The fields of Ship are filled first and OnInjected is called, with the keel still empty;
        // then come the fields of Hull and a second call. OnInjected must therefore cope with
        // running once per level.
        Assert.Equal(["mast,", "mast,keel"], ship.Seen);
        Assert.Null(ship.Open);
        // The field started with a value, so null shows that a dependency which cannot be resolved
        // overwrites what was there.
        Assert.Null(ship.Missing);
    }

    [Fact]
    public void Singletons_may_need_each_other_and_see_only_their_own_container()
    {
        var parent = new Container().RegisterSingleton<Hen>().RegisterSingleton<Egg>();
        var hen = new Container { ParentContainer = parent }.RegisterInstance("of the child").Require<Hen>();

        // Each needs the other, which works only if an object is remembered before its fields are
        // filled; otherwise the two would build each other without end.
        Assert.Same(hen, hen.Egg!.Hen);
        // The egg is registered in the parent and is built from there, so the string in the child
        // stays out of its sight although the child started the request.
        Assert.Null(hen.Egg.Name);
    }

    [Fact]
    public void Resolved_objects_are_kept_or_made_again_as_they_were_registered()
    {
        var calls = 0;
        var container = new Container().RegisterType<Hen>().RegisterSingleton<Egg>()
            .RegisterCustom(typeof(string), () => $"{++calls}")
            .RegisterCustomSingleton(() => ++calls < 4 ? null : $"{calls}", "kept");

        // This must stay ahead of the lines that build an Egg: its Name is an unnamed string and
        // would also draw from the counter.
        Assert.Equal(("1", "2"), (container.Resolve<string>(), container.Resolve<string>()));
        // The third call of the counter yields null, which is not kept, so the factory runs again
        // and gives "4". The last request gets that same value without another call.
        Assert.Equal([null, "4", "4"], Enumerable.Range(0, 3).Select(_ => container.Resolve<string>("kept")));
        Assert.NotSame(container.Require<Hen>(), container.Require<Hen>());
        Assert.Same(container.Require<Hen>().Egg, container.Require<Egg>());
    }

    [Fact]
    public void Disposal_releases_in_the_order_of_handing_out_each_once_and_goes_on_after_an_error()
    {
        var global = new DisposableContainer().RegisterInstance(new Service("global", _Said), "global");
        var context = new DisposableContainer { ParentContainer = global };
        context.OnDisposeErrorLog += text => _Said.Add(text.Split(':')[0]);
        context.RegisterCustomSingleton(() => new Service("late", _Said), "late");
        context.RegisterCustomSingleton(() => new Service("never asked", _Said), "never");
        context.RegisterInstance(new Service("faulty", _Said), "faulty").RegisterInstance(new Service("forgotten", _Said), "forgotten");
        // The container now holds itself, and its disposal must not go round in circles over that.
        context.RegisterInstance<Container>(context).Unregister<Service>("forgotten");
        // The late service is held under two names but must be released once. The global one is
        // merely borrowed from the parent and stays untouched.
        context.RegisterInstance(context.Require<Service>("late"), "alias").Resolve<Service>("global");

        context.Dispose();
        context.Dispose();
        // "faulty" throws in Unload, so its own Dispose is not called, but the services after it
        // still get their turn. The second Dispose adds nothing.
        Assert.Equal(["unload faulty", "System.IO.IOException", "unload late", "dispose late"], _Said);

        _Said.Clear();
        // The container stays usable after disposal: the factory makes a new service, which the
        // next Dispose releases in turn.
        context.Resolve<Service>("late");
        context.Dispose();
        Assert.Equal(["unload late", "dispose late"], _Said);
    }

    [Fact]
    public void Disposal_ends_the_subscriptions_of_its_own_services_but_not_of_what_it_got_from_its_parent()
    {
        var bus = new SignalBus();
        var global = new DisposableContainer().RegisterInstance(bus).RegisterSingleton<Lookout>()
            .RegisterSingleton<ILoadableService, Lookout>("first asked for below");
        var context = new DisposableContainer { ParentContainer = global };
        // The context's own lookout comes first, followed by the two of the parent. The second of
        // those is created by this very request, yet it belongs to the parent.
        var lookouts = context.RegisterSingleton<Lookout>("own").ResolveAll<ILoadableService>().Cast<Lookout>().ToList();
        // Registering a parent's object in the context as well does not make the context its
        // owner.
        context.RegisterInstance<object>(global.Require<Lookout>());
        lookouts.ForEach(lookout => lookout.Load());

        context.Dispose();
        bus.FireSignal("sail ho");
        Assert.Equal([0, 1, 1], lookouts.Select(lookout => lookout.Sightings));
    }

    sealed class Lookout : ILoadableService
    {
        [Dependency] readonly SignalBus _SignalBus = null!;

        public int Sightings { get; private set; }

        /// <summary>
        /// Passes itself along with the handler, which gives the bus something to end the
        /// subscription by.
        /// </summary>
        public void Load() => _SignalBus.Subscribe<string>(_ => Sightings++, this);
    }

    sealed class Service(string name, List<string> said) : IUnloadableService, IDisposable
    {
        public void Unload()
        {
            said.Add("unload " + name);
            if (name == "faulty")
                throw new IOException();
        }

        public void Dispose() => said.Add("dispose " + name);
    }

    sealed class Unbuildable
    {
        public Unbuildable() => throw new InvalidOperationException("no steel");
    }

    abstract class Hull : IDependent
    {
        [Dependency] readonly string? _Keel;

        public List<string> Seen { get; } = [];

        protected abstract string? Mast { get; }

        /// <summary>
        /// Records what is filled in at the moment of the call, which shows the order of the
        /// levels.
        /// </summary>
        public void OnInjected() => Seen.Add($"{Mast},{_Keel}");
    }

    sealed class Ship : Hull
    {
        [Dependency] public string? Open;
        [Dependency] internal Uri? Missing = new("file:///before");
        [Dependency("top")] readonly string? _Mast;

        protected override string? Mast => _Mast;
    }

    sealed class Hen
    {
        [Dependency] internal readonly Egg? Egg;
    }

    sealed class Egg
    {
        [Dependency] internal readonly Hen? Hen;
        [Dependency] internal readonly string? Name;
    }
}
