/*
 * Shows the battle's cameras on a sea with four ships. OnCreated opens the stage, launches the
 * ships and starts a coroutine that follows the first ship and takes the game from the optional
 * countdown into battle. After that each frame turns key presses into stage calls or signals on
 * the stage's bus. The list of ships and one counter decide which of them is followed.
 */
using System.Collections;
using Quill.Protocol.Snapshots;
using Vantor.Controls;
using Vantor.Drawing.Outdoors;
using Vantor.Interface;
using Zeph.CameraControl;
using Zeph.Gallery.Models;
using Zeph.Items;
using Zeph.Markers;
using Zeph.Physics;
using Zeph.Signals;
using Zeph.Tests.CameraControl;

namespace Zeph.Gallery.Cameras;

/// <summary>
/// <c>--item NAME</c> chooses the first ship, <c>--crosshair KIND</c> its weapon; <c>--sweep yes</c> opens with the countdown.
/// </summary>
[GalleryScene("camera-arms", "the battle's camera arms and markers: drag, wheel, Tab for the next ship")]
sealed class ArmsScene : SeaScene
{
    const string Help = "Drag: turn   Wheel: zoom   Tab: next ship   1 to 3: gun, heavy rocket, torpedo   Z: binoculars   H: hit";
    const float SweepSeconds = 5, DiveDepth = 5;

    /// <summary>
    /// Ships stand in the order they joined, which is also the order of Tab.
    /// </summary>
    readonly List<UnitCameraTargetView> _Fleet = [];
    CameraStage _Stage = null!;
    int _Followed;
    bool _Zoom;

    UnitCameraTargetView Followed => _Fleet[_Followed % _Fleet.Count];

    protected override void OnCreated()
    {
        Object.Add(new Seascape { Mood = Mood.Load(Option("--mood") ?? "clear") });
        // The stage must be open before the first Join, which registers the ship's unit with it.
        _Stage = CameraStage.Open(Object);
        Join(Option("--item") ?? "kessivar", Vector3.Zero, heading: 0);
        Join("skimmard", new Vector3(-22, 0, 34), heading: 20);
        Join("empyrant", new Vector3(44, 0, 85), heading: -25);
        Join("undrelle", new Vector3(-50, 0, 110), heading: 10);
        Ui.Screen("Help", parent: Object).Label(Help, TextStyle.Row).Rimmed().At(Anchor.BottomLeft, 32, 24);
        // Begin follows a ship, so the fleet must be filled by now: the index is taken modulo its
        // size, which fails at zero.
        Start(Begin());
    }

    protected override void OnFrame()
    {
        if (App.Input[Key.Tab].WasPressed)
            _Stage.Follow(_Fleet[++_Followed % _Fleet.Count]);
        if (App.Input[Key.Z].WasPressed)
        {
            _Zoom = !_Zoom;
            _Stage.Bus.FireSignal(new ZoomChangedSignal(_Zoom));
        }

        if (App.Input[Key.H].WasPressed)
            _Stage.Bus.FireSignal(new ImpactFeedbackSignal(0.3f));
        Offer(Key.Digit1, CrosshairType.TurretBase);
        Offer(Key.Digit2, CrosshairType.HeavyRocket);
        Offer(Key.Digit3, CrosshairType.UnguidedTorpedo);
    }

    void Offer(Key key, CrosshairType crosshair)
    {
        if (App.Input[key].WasPressed)
            _Stage.Choose(Followed, crosshair);
    }

    IEnumerator Begin()
    {
        _Stage.Follow(Followed);
        // The option's presence counts, not its value.
        if (Option("--sweep") is not null)
        {
            _Stage.Enter(GameState.Preparation);
            yield return Wait.Seconds(SweepSeconds);
        }

        _Stage.Enter(GameState.InProgress);
        yield return Wait.Seconds(0.2);
        // A missing or unknown name leaves the weapon unchosen. Names must match in case.
        if (Enum.TryParse(Option("--crosshair"), out CrosshairType crosshair))
            _Stage.Choose(Followed, crosshair);
    }

    void Join(string name, Vector3 place, float heading)
    {
        var item = ShipRoster.Require(name);
        // A ship that can dive starts below the surface, and its dive data must agree with that
        // depth from the start.
        bool dived = item.Diving is not null;
        var ship = Launch(item, place, heading, speed: 3, depth: dived ? DiveDepth : 0);
        var unit = _Stage.AddUnit(ship.Object, item.Model.Length);
        _Stage.World.Add(unit.Entity, new ShipDiveData { Dive = dived, IsUnderWater = dived });
        ship.Object.Add(new NameMarkerProvider
        {
            Layer = MarkerLayers.ShipStatus, Caption = item.Name, Above = ship.Layout.Height + 1, Unit = unit,
        });
        // Joining the list makes the ship reachable by Tab and by the weapon keys.
        _Fleet.Add(unit);
    }
}
