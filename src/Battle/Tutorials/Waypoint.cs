/*
 * Builds a sailing mark under its parent and animates it from frame to frame. The constructor
 * makes the buoys, ring and pin, and the dependencies arrive on the first frame. OnLateFrame moves
 * the buoys even while the mark is not the goal: GiveWay pushes them off the player's hull, then
 * PlaceOnWaves sets their height and lean. Show is only a request, which _Shown follows gradually,
 * scaling the opacity of ring, pulse and pin.
 */
using Vantor.Drawing.Outdoors;
using Zeph.CameraControl;
using Zeph.Core;
using Zeph.Crosshairs.OnWater;
using Zeph.Hud.Widgets;
using Zeph.Models;
using Zeph.Models.Land;
using Zeph.Rendering.Cameras;
using Zeph.UI;

namespace Zeph.Tutorials;

/// <summary>A mark to sail to: two buoys, and while it is the goal a ring on the water and a pin with its distance.</summary>
public sealed class Waypoint : Component
{
    const float RingRadius = 12, RingWidth = 0.6f, PulseSeconds = 2, FadeSeconds = 0.4f;
    const float BuoyRadius = 0.8f;
    const float PinHeight = 5, PinMargin = 0.06f;

    /// <summary>Degrees by which a buoy leans for each metre that the sea is higher on one side of it.</summary>
    const float LeanPerMetre = 40;

    [Dependency] readonly MainCamera _MainCamera = null!;
    [Dependency] readonly DistanceService _DistanceService = null!;
    [Dependency] readonly World _World = null!;

    readonly SeaMark _Mark;
    readonly Ring _Edge, _Pulse;
    readonly CanvasGroup _Pin;
    readonly Text _Distance;
    Transform[] _Buoys = [];
    /// <summary>
    /// Runs from 0, hidden, to 1, fully shown.
    /// </summary>
    float _Shown;

    public Waypoint(SceneObject parent, MapPlace place)
    {
        var root = new SceneObject("Waypoint", parent);
        // Must be set before the buoys are built, because BuildBuoy reads it.
        Place = place;
        _Buoys = [BuildBuoy(root, starboard: false), BuildBuoy(root, starboard: true)];
        _Mark = new SeaMark("Ring", root, canBeHidden: true) { Reach = RingRadius + RingWidth };
        _Mark.Place(place.Position);
        _Edge = SeaMark.SetRadii(_Mark.Band(Color.Clear), RingRadius - RingWidth, RingRadius);
        _Pulse = _Mark.Band(Color.Clear);

        var screen = Ui.Screen("Pin", parent: root);
        screen.TakesPointer = false;
        var pin = screen.Box("sea").Stretch().Add(new KeepsSides()).Column(2, across: Align.Center);
        _Pin = pin.Add(new CanvasGroup { Alpha = 0 });
        _Distance = pin.HudPlate(Contour.Round, 0.84f).Sized(0, 36).AsRow(padding: new Insets(14, 0))
            .Label("", TextStyle.Figure(20));
        pin.Icon("chevron_down", 44, Palette.Signal).Rimmed();
        root.Add(this);
    }

    public MapPlace Place { get; }
    public Vector3 Position => Place.Position;
    public bool Show { get; set; }

    /// <summary>
    /// The injected fields are null until this has run, so the constructor cannot use them.
    /// </summary>
    protected override void OnFirstFrame() => ContainerHolder.Container.Inject(this);

    protected override void OnLateFrame()
    {
        if (_World.IsDisposed)
            return;
        var player = _World.First<LocalPlayerControlTag>();
        bool isAtSea = _World.TryGet(player, out TransformData unit);
        foreach (var buoy in _Buoys)
        {
            // The push comes before the waves, so that the height is sampled where the buoy ends
            // up. Without a player's ship the buoys still float.
            if (isAtSea && _World.TryGet(player, out CameraObstacleData hull))
                GiveWay(buoy, unit, hull.Size);
            if (Sea.Current is { } sea)
                PlaceOnWaves(buoy, sea);
        }

        // The frame in which _Shown reaches 0 still writes the zero opacities below, so later
        // frames can stop here.
        if (_Shown == 0 && !Show)
            return;

        _Shown = Maths.MoveTowards(_Shown, Show ? 1 : 0, App.Clock.DeltaTime / FadeSeconds);
        // Grows from 0 to 1 every two seconds. Halfway, at 0.5, a fully shown pulse has an opacity
        // of 0.35 * 0.5 = 0.175.
        float spread = Maths.Repeat((float)App.Clock.GameTime / PulseSeconds, 1);
        _Edge.Color = Palette.Signal.WithAlpha(0.9f * _Shown);
        SeaMark.SetRadii(_Pulse, 0, RingRadius * Motion.EaseOut(spread)).Color = Palette.Signal.WithAlpha(0.35f * (1 - spread) * _Shown);
        _Pin.Alpha = _Shown;
        PlacePin();
        if (isAtSea)
            _Distance.Literal = _DistanceService.GetDistanceText(Vector3.Distance(unit.Position, Position), "F1");
    }

    /// <summary>A hull, taken as an ellipse, pushes the buoy aside.</summary>
    static void GiveWay(Transform buoy, in TransformData ship, Vector3 hull)
    {
        var place = ship.InverseTransformPoint(buoy.Position);
        // Is 0 amidships and 1 or -1 at the ends. For a hull 10 wide and 100 long, a buoy 30 ahead
        // of the middle gives 0.6, so room is (5 + 0.8) * 0.8 = 4.64. Beyond the ends room is 0
        // and nothing is pushed.
        float fromMiddle = 2 * place.Z / hull.Z;
        float room = (hull.X / 2 + BuoyRadius) * MathF.Sqrt(Math.Max(0, 1 - fromMiddle * fromMiddle));
        // Only the sideways offset changes, and the buoy keeps its side of the hull. It does not
        // drift back afterwards.
        if (MathF.Abs(place.X) < room)
            buoy.Position = ship.TransformPoint(place with { X = MathF.CopySign(room, place.X) });
    }

    static void PlaceOnWaves(Transform buoy, Sea sea)
    {
        var place = buoy.Position;
        float height = sea.HeightAt(place);
        // The slope is the rise over one step each way: 0.1 higher on the right gives a lean of 4
        // degrees.
        float ahead = sea.HeightAt(place + Vectors.Forward) - height, right = sea.HeightAt(place + Vectors.Right) - height;
        buoy.SetPose(place.WithY(height), Rotations.Euler(-ahead * LeanPerMetre, 0, right * LeanPerMetre));
    }

    Transform BuildBuoy(SceneObject root, bool starboard)
    {
        var buoy = new SceneObject("Buoy", root);
        // Twelve to either side puts the buoys on the ring's outer edge, 24 apart.
        buoy.Transform.Position = Place.Moved(new Vector2(starboard ? RingRadius : -RingRadius, 0)).Position;
        buoy.Add(new ModelView { Source = () => ModelLibrary.Buoy(starboard) });
        return buoy.Transform;
    }

    /// <summary>While the mark is out of view, the pin waits at the side to which the player has to turn.</summary>
    void PlacePin()
    {
        var seen = _MainCamera.Camera.WorldToViewport(Position + Vectors.Up * PinHeight);
        bool liesRight = Vector3.Dot(Position - _MainCamera.Transform.Position, _MainCamera.Transform.Right) > 0;
        // A point behind the camera has no usable projection, so a side at half height replaces
        // it.
        var point = seen.Z > 0 ? new Vector2(seen.X, seen.Y) : new Vector2(liesRight ? 1 : 0, 0.5f);
        var rect = _Pin.At(Anchor.Bottom).RectTransform;
        // Keeps both coordinates between 0.06 and 0.88 of the screen.
        var place = Vector2.Clamp(point, new Vector2(PinMargin), new Vector2(1 - 2 * PinMargin));
        rect.AnchorMin = place;
        rect.AnchorMax = place;
    }
}
