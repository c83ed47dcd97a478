/*
 * Checks the life of scene objects: the order of their hooks, switching, destroying, reparenting
 * and the loading of scenes. Probe components and event handlers write to the shared _Calls, and
 * Take joins the entries into one string and empties the list, so an assertion sees only what came
 * after the last Take. Frames run only when a test calls _App.Step; hooks that come without it run
 * at once.
 */
namespace Vantor.Tests.Objects;

public sealed class SceneObjectTests : IDisposable
{
    readonly StrictLog _Log = new();
    readonly App _App = new();
    readonly List<string> _Calls = [];

    public void Dispose()
    {
        _App.Dispose();
        _Log.Dispose();
    }

    [Fact]
    public void A_tree_is_whole_then_created_then_enabled_in_execution_and_hierarchy_order()
    {
        new Template("tree", () =>
        {
            var root = new SceneObject("root").Add(new Probe("root", _Calls)).Object;
            new SceneObject("child", root).Add(new EarlyProbe("early", _Calls));
            new SceneObject("off", root) { Active = false }.Add(new Probe("off", _Calls));
            // Comes before all hooks in the expected string, because hooks wait until the whole
            // tree has been built.
            _Calls.Add("built");
            return root;
        }).Instantiate();
        _App.Step();

        // The early probe sits on the child yet precedes the root, since its execution order is
        // lower. Each phase is finished for both before the next begins, and the inactive object
        // gets no hook, not even created.
        Assert.Equal(
            "built, early created, root created, early enabled, root enabled, early first, root first, "
                + "early frame, root frame, early late, root late",
            Take());
    }

    [Fact]
    public void The_frame_runs_in_its_order()
    {
        // A fixed step lasts two frames, so none falls in the first. This step makes the next
        // frame one that has it.
        _App.Step();
        var probe = new SceneObject("a").Add(new Probe("a", _Calls));
        _App.Frame += () => _Calls.Add("subscriber");
        _App.FixedStep += () => _Calls.Add($"fixed subscriber {_App.Clock.DeltaTime:0.000}");
        _App.Routines.Start(Steps());
        // Destroy only marks the object: it still gets its hooks in the coming frame and is taken
        // down after the late ones.
        probe.Object.Destroy();
        Take();
        _App.Step();

        Assert.Equal(
            "a first, a frame, subscriber, routine, a fixed, fixed subscriber 0.033, "
                + "a late, a disabled, a destroyed, routine at end",
            Take());

        System.Collections.IEnumerator Steps()
        {
            // Start has already run the routine as far as here, so its first entry falls in the
            // frame under test.
            yield return null;
            _Calls.Add("routine");
            yield return Wait.EndOfFrame;
            _Calls.Add("routine at end");
        }
    }

    [Fact]
    public void A_component_added_in_a_frame_gets_no_frame_hook_before_its_first_frame()
    {
        // The callback runs inside the frame. Created and enabled follow at once, but first, frame
        // and late wait for the next step.
        _App.Clock.After(0, () => new SceneObject("a").Add(new Probe("a", _Calls)));
        _App.Step();
        Assert.Equal("a created, a enabled", Take());
        _App.Step();
        Assert.StartsWith("a first, a frame", Take());
    }

    [Fact]
    public void Switching_a_parent_acts_at_once_and_each_hook_runs_once_a_frame()
    {
        var parent = new SceneObject("parent");
        new SceneObject("child", parent).Add(new Probe("a", _Calls));
        _App.Step(2);
        Take();

        // Both switches are heard at once although no frame lies between them, and the frame hook
        // then runs once, not once for each time the object was enabled. The first-frame hook does
        // not come again.
        parent.Active = false;
        parent.Active = true;
        _App.Step();
        parent.Active = false;
        _App.Step();
        Assert.Equal("a disabled, a enabled, a frame, a late, a disabled", Take());
    }

    [Fact]
    public void A_hook_that_throws_is_logged_once_and_stops_nobody_else()
    {
        new SceneObject("hull").Add(new Thrower());
        new SceneObject("a").Add(new Probe("a", _Calls));
        _App.Step(3);

        // Three frames throw the same message and leave one entry, which names the hook, the
        // component and the object. The probe still gets its three frames.
        Assert.Equal("OnFrame of Thrower on 'hull': leak", Assert.Single(_Log.Errors));
        Assert.Equal(3, _Calls.Count(call => call == "a frame"));
    }

    [Fact]
    public void The_destroyed_count_as_absent_only_after_the_updates()
    {
        var parent = new SceneObject("parent");
        // Held as an interface, so IsAlive has to work without knowing the component's class.
        ISceneSetting probe = new SceneObject("child", parent).Add(new Probe("a", _Calls));
        parent.Destroy();
        Assert.True(probe.IsAlive());
        _App.Step();
        Assert.False(probe.IsAlive());
        Assert.Null(_App.Stage.Find<Probe>(inactiveToo: true));
    }

    [Fact]
    public void Reparenting_can_keep_the_place_in_the_world()
    {
        var ship = new SceneObject("ship") { Transform = { Position = new(5, 0, 0), Euler = new(0, 90, 0), LocalScale = new(2) } };
        var gun = new SceneObject("gun") { Transform = { Position = new(7, 0, 0) } };
        gun.SetParent(ship, keepWorld: true);
        // The gun is 2 to the right of a ship that is turned by 90 degrees and scaled by 2, which
        // makes it 1 ahead in the ship's own space. Its world scale stays 1.
        Assert.True(Vectors.Approximately(Vectors.Forward, gun.Transform.LocalPosition));
        Assert.Equal(Vector3.One, gun.Transform.LossyScale);

        ship.Transform.Position = Vector3.Zero;
        Assert.True(Vectors.Approximately(new(2, 0, 0), gun.Transform.Position));
        // The gun is already a child of the ship, so this would close a circle.
        Assert.Throws<InvalidOperationException>(() => ship.SetParent(gun));
    }

    [Fact]
    public void A_scene_replaces_all_but_the_persistent_and_hands_over_its_settings_first()
    {
        new SceneObject("old").Add(new Probe("old", _Calls));
        new SceneObject("kept").KeepAcrossScenes();
        // Subscribed after the old probe was added, so the one "setting" comes from the new
        // scene's probe, and before that probe is created.
        _App.Stage.SettingFound += _ => _Calls.Add("setting");
        Take();

        var loading = _App.Stage.Load(new Template("Scenes/Port", () => new SceneObject("port").Add(new Probe("new", _Calls)).Object));
        loading.Then(() => _Calls.Add("loaded"));
        _App.Step();

        Assert.StartsWith("old disabled, old destroyed, setting, new created, new enabled, new first, loaded, new frame", Take());
        Assert.Equal(["port", "kept"], _App.Stage.Objects().Select(found => found.Name));
        // The scene is named after the last part of the template's path.
        Assert.Equal("Port", _App.Stage.Active.Name);
    }

    [Fact]
    public void A_scene_that_cannot_be_loaded_leaves_the_old_one_and_says_why()
    {
        var old = new SceneObject("old");
        // Fails while it is being built. The old scene survives because it is not taken down until
        // the new one has been built.
        var broken = new Template("Scenes/Broken", () => Templates.Get("Prefabs/Nothing").Instantiate());

        Assert.Contains("'Atlantis'", _App.Stage.Load("Atlantis").Error!.Message);
        Assert.Equal("Template 'Scenes/Broken': There is no template 'Prefabs/Nothing'.", _App.Stage.Load(broken).Error!.Message);
        Assert.True(old.IsAlive());
    }

    [Fact]
    public void A_child_that_a_hook_takes_out_of_a_dying_tree_lives_on()
    {
        var ship = new SceneObject("ship");
        var lent = new SceneObject("lent", ship).Add(new Probe("lent", _Calls));
        // Runs while the ship is being destroyed, when lent has already been disabled with it.
        // Leaving the tree enables lent again and spares it the destroyed hook.
        ship.Add(new Acting { WhenDestroyed = () => lent.Object.SetParent(null) });
        Take();

        ship.DestroyNow();
        Assert.Equal("lent disabled, lent enabled", Take());
        Assert.True(lent.IsAlive());
    }

    [Fact]
    public void Disabled_comes_before_destroyed_even_when_a_hook_destroys_the_parent()
    {
        var ship = new SceneObject("ship");
        var mast = new SceneObject("mast", ship);
        // Destroys the whole tree from within the switching off of the mast, so two teardowns
        // overlap. The probe must still hear each hook once and in order.
        mast.Add(new Acting { WhenDisabled = ship.DestroyNow });
        mast.Add(new Probe("mast", _Calls));
        Take();

        mast.Active = false;
        Assert.Equal("mast disabled, mast destroyed", Take());
    }

    [Fact]
    public void A_scene_that_is_replaced_while_it_loads_never_comes_alive()
    {
        // Taking down the old scene for "first" starts the load of "second". The first load then
        // ends with an error, and its objects get no hooks at all.
        new SceneObject("old").Add(new Acting { WhenDestroyed = () => _App.Stage.Load(SceneOf("second")) });

        Assert.NotNull(_App.Stage.Load(SceneOf("first")).Error);
        Assert.Equal("second created, second enabled", Take());
        Assert.Equal("second", Assert.Single(_App.Stage.Loaded).Name);

        Template SceneOf(string name) => new(name, () => new SceneObject(name).Add(new Probe(name, _Calls)).Object);
    }

    [Fact]
    public void A_fault_that_reads_differently_in_every_frame_does_not_flood_the_log()
    {
        // The frame number makes each message new, so comparing messages would not hold the log
        // back. A limit must do it, and the last entry says that it was reached.
        _App.Frame += () => throw new InvalidOperationException($"frame {_App.Clock.Frame}");
        _App.Step(100);
        Assert.InRange(_Log.Errors.Count, 2, 10);
        Assert.EndsWith("its further faults are not logged.", _Log.Errors[^1]);
    }

    string Take()
    {
        string calls = string.Join(", ", _Calls);
        _Calls.Clear();
        return calls;
    }

    /// <summary>
    /// Records its hooks under a name. Being an ISceneSetting too, it also sets off SettingFound
    /// when a scene with it is loaded.
    /// </summary>
    class Probe(string name, List<string> calls) : Component, ISceneSetting
    {
        protected override void OnCreated() => calls.Add($"{name} created");
        protected override void OnEnabled() => calls.Add($"{name} enabled");
        protected override void OnFirstFrame() => calls.Add($"{name} first");
        protected override void OnFixedStep() => calls.Add($"{name} fixed");
        protected override void OnFrame() => calls.Add($"{name} frame");
        protected override void OnLateFrame() => calls.Add($"{name} late");
        protected override void OnDisabled() => calls.Add($"{name} disabled");
        protected override void OnDestroyed() => calls.Add($"{name} destroyed");
    }

    [ExecutionOrder(-5)]
    sealed class EarlyProbe(string name, List<string> calls) : Probe(name, calls);

    /// <summary>
    /// Lets a test run code from inside a hook, to change the tree while the app is working on it.
    /// </summary>
    sealed class Acting : Component
    {
        public Action? WhenDisabled { get; init; }
        public Action? WhenDestroyed { get; init; }

        protected override void OnDisabled() => WhenDisabled?.Invoke();
        protected override void OnDestroyed() => WhenDestroyed?.Invoke();
    }

    sealed class Thrower : Component
    {
        protected override void OnFrame() => throw new InvalidOperationException("leak");
    }
}
