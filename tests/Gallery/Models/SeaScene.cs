using Vantor.Drawing;
using Vantor.Drawing.Outdoors;
using Zeph.Gallery.Drawing;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Models;

namespace Zeph.Gallery.Models;

/// <summary>
/// A scene on the open sea. <c>--mood NAME</c> changes the weather, <c>--view "x y z x y z"</c> where it is seen from and to, and
/// <c>--lens DEGREES</c> how far it is zoomed in.
/// </summary>
abstract class SeaScene : GalleryScene
{
    protected string? Option(string name) => App.Options.CommandLine.Value(name);

    protected Camera Open(Vector3 from, Vector3 to, float fieldOfView, string mood = "clear")
    {
        if (Option("--view")?.Split(' ').Select(float.Parse).ToArray() is { Length: 6 } view)
            (from, to) = (new Vector3(view), new Vector3(view.AsSpan(3)));
        Object.Add(new Seascape { Mood = Mood.Load(Option("--mood") ?? mood) });
        if (Option("--lens") is { } lens)
            fieldOfView = float.Parse(lens);
        var camera = new SceneObject("Camera", Object).Add(new Camera { FieldOfView = fieldOfView });
        camera.Transform.Position = from;
        camera.Transform.LookAt(to);
        return camera;
    }

    protected ShipModel Launch(ShipItem item, Vector3 place, float heading, float speed, float turn = 0, float depth = 0)
    {
        var ship = ItemModels.FittedShip(item, Object);
        ship.Transform.Position = place;
        ship.Body.Throttle = speed / 4;
        ship.Object.Add(new Sailing
        {
            Length = item.Model.Length, Beam = item.Model.Beam, Heading = heading, Speed = speed, Turn = turn, Depth = depth,
        });
        return ship;
    }

    /// <summary>A place of a ship's layout, for things that sail along with it.</summary>
    protected static Transform PointOn(ShipModel ship, Vector3 place) => ship.Object.AddAt("Point", place).Transform;

    /// <summary>Blackens a ship with all that stands on it, from 0 to 1.</summary>
    protected static void Scorch(ShipModel ship, float scorch)
    {
        foreach (var view in ship.Object.FindAll<ModelView>(Scope.Descendants, inactiveToo: true))
            view.Scorch = scorch;
    }
}
