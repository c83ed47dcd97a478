using Quill.Signals;
using VantorDI;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Models;
using Zeph.Models.Land;
using Zeph.Rendering.Cameras;
using Zeph.Signals;

namespace Zeph.Hangar;

/// <summary>The ship on show in the port. It is only a model on the drawn waves, no entity.</summary>
public sealed class PortShip : Component
{
    public const string FirstShown = "pawn_ship_destroyer_tarrick";

    /// <summary>The preference that holds the id of the ship last shown.</summary>
    public const string ShownKey = "ShipOnShow";

    ShipModel? _Model;
    SignalBus? _SignalBus;

    public event Action? Changed;

    public required MapPlace Anchorage { get; init; }
    public required ShowCamera Camera { get; init; }

    /// <summary>The middle of what is seen of the ship.</summary>
    public required Transform LookPoint { get; init; }
    public ShipItem Item { get; private set; } = LastShown;

    /// <summary>The ship that the player has looked at last, in this run or an earlier one.</summary>
    public static ShipItem LastShown => OrFirst(App.Current.Preferences.GetString(ShownKey));

    /// <summary>The ship of an id or, if there is none, the one that a new player sees.</summary>
    public static ShipItem OrFirst(string? id) =>
        ItemCatalogue.Shipped.Find(id ?? "") as ShipItem ?? ItemCatalogue.Shipped.Get<ShipItem>(FirstShown);

    public static PortShip Build(SceneObject parent, MapPlace anchorage, ShowCamera camera)
    {
        var look = new SceneObject("LookPoint", parent).Transform;
        var ship = new SceneObject("PortShip", parent).Add(new PortShip { Anchorage = anchorage, Camera = camera, LookPoint = look });
        ship.Show(ship.Item);
        return ship;
    }

    protected override void OnCreated() => (_SignalBus = ContainerHolder.Container.Require<SignalBus>())
        .Subscribe<ChooseShopShipSignal>(signal => Show(ItemCatalogue.Shipped.Get<ShipItem>(signal.ItemTypeId)), this);

    protected override void OnDestroyed() => _SignalBus?.UnSubscribeFromAll(this);

    public void Show(ShipItem item)
    {
        _Model?.Object.DestroyNow();
        (Item, _Model) = (item, ItemModels.FittedShip(item, Object));
        _Model.Object.Add(new RidingHull { Shape = item.Model, Place = Anchorage });
        App.Preferences.SetString(ShownKey, item.Id);

        float length = item.Model.Length;
        Camera.Centre = LookPoint.Position = Anchorage.Position + Vectors.Up * length * 0.11f;
        Camera.Distance = length * 1.55f + 1.5f;
        Changed.RaiseEach();
    }

    /// <summary>Goes so many ships on through the roster, from the lightest rank to the highest and round again.</summary>
    public void Step(int places)
    {
        var roster = ShipRoster.ByRank.ToList();
        Show(roster[(roster.IndexOf(Item) + places + roster.Count) % roster.Count]);
    }
}
