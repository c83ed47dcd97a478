/*
 * Tests the path from a MarkerProvider through the MarkerCanvas to the widget that is drawn for
 * it. Most tests let a followed unit drive the camera, mark a point with a provider, step the App
 * and look for the widgets on the stage. The nested Buoy and Beacon are providers whose visibility
 * the test controls; Dot and Flag are their widgets, built by templates under
 * MarkerService.Folder, one parting by a fade and the other by an animator state.
 */
using Quill.UI.Interpolators;
using Quill.UI.Markers;
using Vantor.Animation;
using Vantor.Interface;
using Zeph.CameraControl;
using Zeph.Markers;
using Zeph.Tests.CameraControl;

namespace Zeph.Tests.Markers;

public sealed class MarkerTests : StageTest
{
    [Fact]
    public void A_marker_stands_over_its_object_in_the_very_frame_in_which_the_camera_moves()
    {
        var ship = Follow(Unit());
        var buoy = Mark(MarkerLayers.ShipStatus);
        // This provider's layer differs from the other's, and the single Dot found below shows
        // that it gets no widget.
        Mark(new MarkerLayer("Elsewhere"));
        App.Step(2);
        ship.Transform.Position = new Vector3(15, 0, 0);
        // Just one step follows the move: a widget placed with the camera of the frame before
        // would be off by the distance the view has shifted.
        App.Step();

        var widget = Assert.Single(App.Stage.FindAll<Dot>());
        var seen = Stage.Main.Camera.WorldToViewport(buoy.Transform.Position);
        // The viewport position runs from 0 to 1, so it is scaled by the screen size before it is
        // compared, with half a pixel allowed.
        Assert.Equal(0, Vector2.Distance(new Vector2(seen.X, seen.Y) * App.ScreenSize, widget.RectTransform.WorldRect.Center), 0.5f);
    }

    [Fact]
    public void A_widget_serves_again_once_it_has_faded_and_a_destroyed_provider_is_forgotten()
    {
        Follow(Unit());
        var buoy = Mark(MarkerLayers.ShipStatus);
        foreach (bool wanted in new[] { true, false, true })
        {
            buoy.Wanted = wanted;
            // A single frame without the marker is shorter than the fade of 0.3 seconds, so it is
            // wanted again while its first widget is still parting.
            App.Step(wanted ? 60 : 1);
        }

        Assert.Single(App.Stage.FindAll<Dot>());
        buoy.Object.Destroy();
        App.RunFor(1);
        Assert.Empty(App.Stage.FindAll<Dot>());
        Assert.Empty(App.Stage.Find<MarkerCanvas>()!.Providers);

        Mark(MarkerLayers.ShipStatus);
        App.Step();
        // Three showings have begun by now, yet there are two widgets with the hidden ones
        // counted, since one that has faded is taken again.
        Assert.Equal(2, App.Stage.FindAll<Dot>(inactiveToo: true).Count);
    }

    [Fact]
    public void A_widget_with_an_animator_stays_until_its_parting_state_has_played()
    {
        Follow(Unit());
        var beacon = new SceneObject("Beacon").Add(new Beacon { Layer = MarkerLayers.LandingPoint });
        App.Step(3);
        var widget = Assert.Single(App.Stage.FindAll<Flag>());
        Assert.Equal("Shown", widget.Object.Require<Animator>().Current.Name);

        beacon.Enabled = false;
        // The parting state lasts 1 second: after 0.9 the widget must still be there, and after
        // 1.1 it must be gone.
        App.RunFor(0.9);
        Assert.True(widget.Object.Active);
        App.RunFor(0.2);
        Assert.False(widget.Object.Active);
    }

    [Fact]
    public void Left_to_itself_the_service_asks_fifty_providers_a_frame()
    {
        var service = new MarkerService(UpdateMode.Auto);
        Stage.Container.Inject(service);
        var buoys = Enumerable.Range(0, 120).Select(_ => new SceneObject("Buoy").Add(new Buoy())).ToList();
        // The camera's service is stopped first, so that the markers advance by the service's own
        // updates.
        Stage.Get<CameraArmUpdateService>().Unload();
        buoys.ForEach(service.RegisterProvider);
        service.RegisterCanvas(App.Stage.Find<MarkerCanvas>()!);
        service.Load();
        // One provider has been asked right after loading, and each step adds fifty: 1, 51, 101,
        // and then the remaining 19 of 120.
        foreach (int asked in new[] { 1, 51, 101, 120 })
        {
            Assert.Equal(asked, buoys.Count(buoy => buoy.Visible));
            App.Step();
        }
    }

    static Buoy Mark(MarkerLayer layer)
    {
        var buoy = new SceneObject("Buoy").Add(new Buoy { Layer = layer });
        buoy.Transform.Position = new Vector3(10, 3, 60);
        return buoy;
    }

    sealed class Buoy : MarkerProvider<Dot, MarkerData>
    {
        /// <summary>
        /// A buoy is visible as soon as it is asked, which lets a test count the providers that had
        /// their turn.
        /// </summary>
        public bool Wanted { get; set; } = true;

        protected override bool GetVisibility() => Wanted;
    }

    sealed class Beacon : MarkerProvider<Flag, MarkerData>
    {
        protected override bool GetVisibility() => true;
    }

    sealed class Flag : MarkerWidget
    {
        protected override MarkerWidgetAnimationProcessor AnimationProcessor => field ??= new AnimatorAnimationProcessor(this);

        [Template(MarkerService.Folder + "/Flag")]
        static SceneObject Build()
        {
            var root = Ui.Root("Flag").Sized(8);
            root.Add(new Animator
            {
                Parameters = { ["Visible"] = 0 },
                States = [new("Shown"), new("Parting", Length: 1)],
            });
            root.Add(new Farewell());
            return root.Add(new Flag()).Object;
        }
    }

    /// <summary>Makes the animator on its object play the parting state as soon as the marker should no longer be visible.</summary>
    sealed class Farewell : Component
    {
        protected override void OnFrame()
        {
            // Playing the state only from Shown keeps Parting from being started anew in each
            // frame, which would never let it end.
            if (Object.Require<Animator>() is { Current.Name: "Shown" } animator && !animator.GetBool("Visible"))
                animator.Play("Parting");
        }
    }

    sealed class Dot : MarkerWidget
    {
        protected override MarkerWidgetAnimationProcessor AnimationProcessor => field ??= new UIInterpolatorAnimationProcessor(this);

        [Template(MarkerService.Folder + "/Dot")]
        static SceneObject Build()
        {
            var root = Ui.Root("Dot").Sized(8);
            UIFade.AddTo(root, seconds: 0.3f);
            return root.Add(new Dot()).Object;
        }
    }
}
