/*
 * Checks that the audio system joins machine-gun bursts that follow each other closely into one
 * loop with one closing sound. ShowGuns builds a small world with a visible gun and the services
 * that the view and audio systems need; the test then flips the shooting flag at set intervals and
 * notes the name of each sound as it begins. The container is held in a static place, so Dispose
 * puts an empty one there for whatever runs next.
 */
using Quill.EcsView;
using Quill.Toolbox;
using Vantor.Entities;
using VantorDI;
using Zeph.Audio;
using Zeph.Weapons.Firing;

namespace Zeph.Tests.Weapons;

public sealed class MachinegunAudioTests : IDisposable
{
    readonly App _App = new();
    readonly World _World = new();

    public void Dispose()
    {
        _World.Dispose();
        _App.Dispose();
        ContainerHolder.Container = new Container();
    }

    /// <summary>
    /// The intervals alternate between firing and silence, starting with firing. The first silence
    /// lasts 0.1 seconds and is bridged, so the second burst starts no new loop; the two of 0.4
    /// seconds each bring the end sound.
    /// </summary>
    [Fact]
    public void Bursts_with_hardly_a_gap_between_them_are_heard_as_one_with_a_single_end()
    {
        var group = ShowGuns();
        List<string> heard = [];
        foreach (float seconds in (float[])[0.1f, 0.1f, 0.1f, 0.4f, 0.1f, 0.4f])
        {
            ref var burst = ref _World.Get<MachinegunShootingData>(group);
            // Changing the flag is not enough: the tag enabled next to it announces the change.
            burst.IsShooting = !burst.IsShooting;
            _World.Enable<MachinegunShootingStatusChanged>(group);
            double end = _App.Clock.GameTime + seconds;
            while (_App.Clock.GameTime < end)
            {
                // A copy of the list from before the step, so that only sounds begun in this step
                // are added and a running loop is counted once.
                var before = _App.Sound.Playing.ToList();
                _App.Step();
                heard.AddRange(_App.Sound.Playing.Except(before).Select(sound => sound.Info.Name));
            }
        }

        Assert.Equal(["machinegun_loop", "machinegun_end", "machinegun_loop", "machinegun_end"], heard);
    }

    /// <summary>
    /// Returns the weapon group whose shooting data the test changes.
    /// </summary>
    Entity ShowGuns()
    {
        var views = new ECSViewService();
        // The container registers itself too, and must hold all instances before anything is
        // injected from it.
        var container = ContainerHolder.Container = new Container();
        container.RegisterInstance(container).RegisterInstance(_World).RegisterInstance(views).RegisterInstance(new AudioService())
            .RegisterSingleton<TransformViewService>().RegisterSingleton<SceneObjectHierarchyService>().Inject(views);
        views.Use(new PrefabEntityViewConfig(new Template("guns", () =>
        {
            var root = new SceneObject("guns");
            root.Add<EntityView>();
            root.Add<Sounds>();
            return root;
        })));
        _World.Systems.Load(FrameTable.Game, 'B', [typeof(ViewStateSystem), typeof(RealViewCreateSystem), typeof(MachinegunAudioSystem)]);
        // The systems exist only once they are loaded, so their services are injected afterwards.
        container.Inject(_World.Systems.Get<ViewStateSystem>());
        container.Inject(_World.Systems.Get<MachinegunAudioSystem>());

        // The guns are their own ship.
        var guns = _World.Create(new View { ViewId = ViewIds.Of("guns") });
        _World.Add<TransformData>(guns);
        _World.Add<TransformViewData>(guns);
        var group = _World.Create(new OwnerData { Entity = guns });
        // The group finds its guns through this buffer, and the one gun listed is the entity that
        // has the view.
        _World.AddBuffer<SocketItemElementData>(group).Add(new() { Entity = guns });
        _World.Add<MachinegunShootingData>(group);
        _World.Add<MachinegunShootingStatusChanged>(group);
        _World.Run();
        _App.Step(2);
        return group;
    }

    /// <summary>
    /// Stands on the prefab and supplies the names that the test expects to hear. There is no sound
    /// for turning.
    /// </summary>
    sealed class Sounds : Component, IWeaponSounds
    {
        public string? SfxRotate => null;
        public string OverwaterShootSfx => "machinegun_loop";
        public string MachinegunEndShootSfx => "machinegun_end";
    }
}
