using System.Runtime.CompilerServices;
using TamberLib.Fleet.Inventory;
using Zeph.Items.Records;
using Zeph.Models;
using Zeph.Models.Shapes;
using Zeph.Models.Units;

namespace Zeph.Items;

/// <summary>
/// The models of ships and units with their current looks, alone and with equipment. A server may have newer looks than the ones shipped
/// with the game.
/// </summary>
public static class ItemModels
{
    static readonly ConditionalWeakTable<ShipLook, ShipShape> _Renewed = [];

    /// <summary>The model of a ship, or of a unit of any tier. It is created when the value is first used.</summary>
    public static Lazy<Model> Of(PawnItem pawn) =>
        pawn is ShipItem ship ? ModelLibrary.Find(ShapeOf(ship)) : ModelLibrary.Find(ShapeOf((UnitItem)pawn));

    /// <summary>Shown until the model is ready.</summary>
    public static Model StandInFor(PawnItem pawn) =>
        pawn is ShipItem ship ? ModelLibrary.StandInFor(ship.Model) : ModelLibrary.StandInFor(ShapeOf((UnitItem)pawn));

    /// <summary>With a new look a ship keeps her hull and the positions of her weapons, which the battle relies on.</summary>
    public static ShipShape ShapeOf(ShipItem ship) => NewLook<ShipLook>(ship) is not { } look
        ? ship.Model
        : _Renewed.GetValue(look, _ => ship.ShapeWith(look) with { Seats = new ShipLayout(ship.Model).Seats });

    /// <inheritdoc cref="ShapeOf(ShipItem)"/>
    public static UnitShape ShapeOf(UnitItem unit)
    {
        var body = ItemCatalogue.Shipped.BodyOf(unit)!;
        return NewLook<UnitLook>(unit) is { } look ? body.ShapeWith(look) : body.Model;
    }

    /// <summary>Tells apart the pictures of a ship or unit in its different looks; empty for other items.</summary>
    public static string EditionOf(string itemId) =>
        ItemCatalogue.Shipped.FindAnyTier(itemId) is PawnItem pawn
        && App.Current.Content.Find(ItemCatalogue.LookOf(pawn) + ContentFiles.DataEnding) is { } file
            ? $"~{TextHash.Of(File.ReadAllText(file)):x8}"
            : "";

    static T? NewLook<T>(PawnItem pawn) where T : class
    {
        string path = ItemCatalogue.LookOf(pawn);
        return NewFile(path) is null ? null : Resources.Load<T>(path);
    }

    /// <summary>The file that has replaced the game's own, if any.</summary>
    static string? NewFile(string path)
    {
        path += ContentFiles.DataEnding;
        string? current = App.Current.Content.Find(path);
        return current == ItemCatalogue.Shipped.Files.Find(path) ? null : current;
    }

    /// <summary>A ship with her weapons and helicopter, for display only.</summary>
    /// <param name="fitted">The templates in her slots, by slot id. A slot that is not among them has its default equipment.</param>
    public static ShipModel FittedShip(ShipItem item, SceneObject? parent = null, IReadOnlyDictionary<string, string>? fitted = null)
    {
        var shape = ShapeOf(item);
        var ship = ModelObjects.Ship(shape, parent);
        ship.Object.Name = item.Id;
        foreach (var (mount, piece) in Equipment(item, fitted).Index())
        {
            if (shape.Mounts[mount].Kind == MountKind.None || shape.Style == ShipStyle.Submarine)
                continue;
            if (piece is WeaponItem weapon)
                ModelObjects.Weapon(weapon.Model, shape.Livery, ship.AddSeat(mount));
            else if (piece is UnitItem unit && ItemCatalogue.Shipped.BodyOf(unit) is not null)
                Park(ShapeOf(unit), ship.AddSeat(mount));
        }

        return ship;
    }

    /// <summary>The ship's paint among these items; null if there is none.</summary>
    public static CamouflageItem? CamouflageAmong(IEnumerable<string> itemIds) =>
        itemIds.Select(ItemCatalogue.Shipped.Find).OfType<CamouflageItem>().FirstOrDefault();

    /// <summary>Paints a ship that is only for display, with everything mounted on her. Null restores her original paint.</summary>
    public static void Paint(ShipModel ship, CamouflageItem? camouflage)
    {
        if (camouflage is null)
            return;
        foreach (var view in ship.Object.FindAll<ModelView>(Scope.Descendants, inactiveToo: true))
        {
            bool isWeapon = view.Object.Find<WeaponModel>(Scope.Ancestors, inactiveToo: true) is not null;
            if (view == ship.Body)
                view.Camouflage = camouflage.Paint;
            else
                view.Camouflage = isWeapon ? camouflage.WeaponPaint ?? camouflage.Paint : camouflage.PawnPaint;
        }
    }

    /// <summary>
    /// Builds the models of a ship and of her default equipment on a worker thread, so that showing her does not delay a frame.
    /// </summary>
    public static Operation PrepareInBackground(ShipItem ship)
    {
        var (shape, aboard) = (ShapeOf(ship), UnitsAboard(ship).Select(ShapeOf).ToList());
        bool areSeen = App.Current.HasScenery;
        return App.Current.Workers.Run(() =>
        {
            if (areSeen)
                Prepare(ship, shape, aboard);
        });
    }

    /// <summary>Builds the models of a ship and her default equipment, with the looks that come with the game. Needs no app.</summary>
    public static void Prepare(ShipItem ship) =>
        Prepare(ship, ship.Model, UnitsAboard(ship).Select(unit => ItemCatalogue.Shipped.BodyOf(unit)!.Model));

    static void Prepare(ShipItem ship, ShipShape shape, IEnumerable<UnitShape> aboard)
    {
        foreach (var weapon in Equipment(ship).OfType<WeaponItem>().Where(weapon => weapon.Model.Form != WeaponForm.Hidden))
            ModelLibrary.Of(weapon.Model, shape.Livery);
        foreach (var unit in aboard)
            ModelLibrary.Of(unit);
        ModelLibrary.Of(shape);
    }

    static IEnumerable<UnitItem> UnitsAboard(ShipItem ship) =>
        Equipment(ship).OfType<UnitItem>().Where(unit => ItemCatalogue.Shipped.BodyOf(unit) is not null);

    /// <summary>What is seen on each socket.</summary>
    static IEnumerable<Item?> Equipment(ShipItem ship, IReadOnlyDictionary<string, string>? fitted = null) =>
        from place in ship.Slots.Index()
        let slot = place.Item
        let shown = slot.OverrideSpawnItem ?? fitted?.GetValueOrDefault(ItemSheet.SlotId(ship.Id, place.Index)) ?? slot.DefaultItem
        from socket in slot.Sockets
        select ItemCatalogue.Shipped.Find(shown ?? "");

    static void Park(UnitShape aircraft, SceneObject seat)
    {
        var view = ModelObjects.Unit(aircraft, seat);
        view.IsPowered = false;
        view.Transform.LocalPosition = Vector3.UnitY * UnitBuilder.GroundClearance(aircraft);
        view.Transform.LocalRotation = seat.Transform.LocalRotation.Inverse();
    }
}
