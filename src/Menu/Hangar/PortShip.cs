using Vantor.Drawing.Outdoors;
using Zeph.CameraControl;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Models;
using Zeph.Models.Land;

namespace Zeph.Hangar;

/// <summary>The ship on show in the port. It is only a model that rides the drawn waves, no entity.</summary>
public sealed class PortShip : Component
{
    public const string FirstShown = "pawn_ship_destroyer_kessivar";

    /// <summary>The share of the waves' slope that a hull in the sheltered bay follows.</summary>
    const float Shelter = 0.35f;

    ShipModel? _Model;

    public event Action? Changed;

    public required MapPlace Anchorage { get; init; }
    public required ShowCamera Camera { get; init; }

    /// <summary>The middle of what is seen of the ship.</summary>
    public required Transform LookPoint { get; init; }
    public ShipItem Item { get; private set; } = ItemCatalogue.Shipped.Get<ShipItem>(FirstShown);

    public static PortShip Build(SceneObject parent, MapPlace anchorage, ShowCamera camera)
    {
        var look = new SceneObject("LookPoint", parent).Transform;
        var ship = new SceneObject("PortShip", parent).Add(new PortShip { Anchorage = anchorage, Camera = camera, LookPoint = look });
        ship.Show(ship.Item);
        return ship;
    }

    public void Show(ShipItem item)
    {
        _Model?.Object.DestroyNow();
        (Item, _Model) = (item, ModelObjects.FittedShip(item, Object));
        float length = item.Model.Length;
        Camera.Centre = LookPoint.Position = Anchorage.Position + Vectors.Up * length * 0.11f;
        Camera.Distance = length * 1.42f;
        Changed.RaiseEach();
    }

    /// <summary>Goes so many ships on through the roster, from the lightest rank to the highest and round again.</summary>
    public void Step(int places)
    {
        var roster = ItemCatalogue.Shipped.All<ShipItem>().OrderBy(ship => ship.Definition.SourceRank).ToList();
        Show(roster[(roster.IndexOf(Item) + places + roster.Count) % roster.Count]);
    }

    protected override void OnFrame()
    {
        if (Sea.Current is not { } sea)
            return;
        var (place, level) = (Anchorage.Position, Anchorage.Rotation);
        Vector3 along = level.Forward() * Item.Model.Length * 0.36f, across = level.Right() * Item.Model.Beam * 0.5f;
        float bow = sea.HeightAt(place + along), stern = sea.HeightAt(place - along);
        float starboard = sea.HeightAt(place + across), port = sea.HeightAt(place - across);
        float pitch = MathF.Atan2(stern - bow, 2 * along.Length()) * Maths.ToDegrees;
        float roll = MathF.Atan2(starboard - port, 2 * across.Length()) * Maths.ToDegrees * Shelter;
        Transform.SetPose(place.WithY((bow + stern + starboard + port) / 4), Rotations.Euler(pitch, Anchorage.Heading, roll));
    }
}
