using Vantor.Drawing;
using Zeph.Gallery.Models;
using Zeph.Models;
using Zeph.Models.Land;

namespace Zeph.Gallery.Drawing;

[GalleryScene("battle-clear", "a staged battle at noon; its best moment comes after 12 seconds")]
[GalleryScene("battle-dusk", "the same at dusk")]
[GalleryScene("battle-storm", "the same in a storm")]
sealed class BattleScene : SeaScene
{
    const float Moment = 12;

    Camera _Camera = null!;
    ShipModel _Player = null!, _Enemy = null!, _Distant = null!;

    bool IsStorm => SceneName.EndsWith("storm");

    protected override void OnCreated()
    {
        _Camera = Open(Vector3.Zero, Vectors.Forward, 46, SceneName.Split('-')[1]);
        _Player = Arriving("kessivar", Vector3.Zero, heading: -3, speed: 4);
        _Enemy = Arriving("drakmoor", new Vector3(20, 0, 54), heading: -112, speed: 1.5f);
        _Distant = Arriving("vorgrimm", new Vector3(-44, 0, 92), heading: 69, speed: 2);
        Object.AddIslands(new Island(new Vector2(-78, 158), 47, 21, 3), new Island(new Vector2(129, 214), 60, 27, 8));
    }

    protected override void OnLateFrame()
    {
        var ahead = Rotations.Euler(0, IsStorm ? 18 : -24, 0).Forward();
        var ship = _Player.Transform.Position.WithY(0);
        _Camera.Transform.Position = ship - ahead * 23 + Vectors.Up * (IsStorm ? 4.7f : 6.5f);
        _Camera.Transform.LookAt(ship + ahead * 8.6f + new Vector3(2, 2, 0));
    }

    /// <summary>A ship that reaches a place at the best moment.</summary>
    ShipModel Arriving(string name, Vector3 place, float heading, float speed) =>
        Launch(ShipCalled(name), place - Rotations.Euler(0, heading, 0).Forward() * speed * Moment, heading, speed);
}
