using Vantor.Controls;
using Vantor.Drawing;
using Vantor.Drawing.Outdoors;
using Vantor.Interface;
using Zeph.Gallery.Models;
using Zeph.Items;
using Zeph.Models.Land;

namespace Zeph.Gallery.Platform;

/// <summary>The platform layer at a glance, without any of the game's services.</summary>
[GalleryScene("anchorage", "sea, sky, a ship and an island under a panel of working controls; drag to look around")]
sealed class AnchorageScene : SeaScene
{
    const float DegreesPerPixel = 0.2f;

    static readonly string[] _Moods = ["clear", "dusk", "storm"];

    Camera _Camera = null!;
    Transform _Ship = null!;
    Vector2 _Angles = new(35, 11);
    float _Distance = 30;
    bool _IsDragging;

    protected override void OnCreated()
    {
        _Camera = Open(Vector3.One, Vector3.Zero, 46);
        _Ship = Launch(ShipRoster.Require("brontavel"), new Vector3(72, 0, -32), 340, speed: 1.5f, turn: -4).Transform;
        LandObjects.Build(MapLayout.Load("map_1_archipelago"), Object, withBodies: false);

        var panel = Ui.Screen("Anchorage", parent: Object).Panel().At(Anchor.TopLeft, 32, 32).Sized(400, 0).AsColumn(12, 24);
        panel.Label("Weather", TextStyle.Small, Palette.TextMid);
        panel.Segments(["Noon", "Dusk", "Storm"], changed: chosen => Seascape.Current!.Mood = Mood.Load(_Moods[chosen]));
        panel.Label("Distance", TextStyle.Small, Palette.TextMid);
        panel.Slider(_Distance, metres => _Distance = metres, min: 16, max: 80, format: metres => $"{metres:0} m");
        var row = panel.Row();
        row.Label("Time runs").Grow();
        row.Toggle(on: true, runs => App.Clock.TimeScale = runs ? 1 : 0);
        panel.Button("Sound the horn", () => App.Sound.Play("start_battle"));
    }

    protected override void OnLateFrame()
    {
        var button = App.Input[MouseButton.Left];
        if (_IsDragging && button.IsDown)
            _Angles += App.Input.MouseDelta * new Vector2(DegreesPerPixel, -DegreesPerPixel);
        if (button.WasPressed)
            _IsDragging = App.Interface.HitAt(App.Input.MousePosition) is null;
        _Angles.Y = Maths.Clamp(_Angles.Y, 3, 80);

        var look = Rotations.Euler(_Angles.Y, _Angles.X, 0);
        _Camera.Transform.SetPose(_Ship.Position.WithY(2.5f) - look.Forward() * _Distance, look);
    }
}
