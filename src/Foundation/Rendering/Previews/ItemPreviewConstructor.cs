using Quill.Rendering.Previews;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Models;
using Zeph.Models.Shapes;
using Zeph.Models.Studio;
using Zeph.UI;

namespace Zeph.Rendering.Previews;

/// <summary>The picture of an item; of goods, that of a heap from 1 to <see cref="Valuables.MaxHeap"/>.</summary>
/// <param name="Camouflage">The id of a ship's camouflage; null shows her as she leaves the yard.</param>
public sealed record ItemDescriptor(string ItemId, int Heap = 1, string? Camouflage = null) : IPreviewDescriptor
{
    public string UniqueId { get; } =
        (Heap > 1 ? $"{ItemId}+{Heap}" : ItemId + ItemModels.EditionOf(ItemId)) + (Camouflage is null ? "" : "+" + Camouflage);
}

/// <summary>Poses each kind of item from its best side, and so that it keeps clear of the words on its card.</summary>
public sealed class ItemPreviewConstructor : IPreviewConstructor<ItemDescriptor>
{
    const int MaxRounds = 4;

    /// <summary>Offers and rewards show a ship across half the screen.</summary>
    const float ShipMagnification = 2.4f;

    public void Construct(ItemDescriptor descriptor, PreviewRenderSetup setup)
    {
        var catalogue = ItemCatalogue.Shipped;
        if (ValuableLooks.Shipped.Of(descriptor.ItemId) is { } look)
        {
            HeapUp(look, descriptor.Heap, setup);
            return;
        }

        switch (catalogue.FindAnyTier(descriptor.ItemId))
        {
            case ShipItem ship:
                var camouflage = catalogue.Find(descriptor.Camouflage ?? "") as CamouflageItem;
                ItemModels.Paint(ItemModels.FittedShip(ship, setup.ItemHost), camouflage);
                setup.Magnification = ShipMagnification;
                setup.SetCameraArmRotation(-122, 13);
                break;
            case CamouflageItem paint:
                Paint(paint, setup);
                break;
            case UnitItem unit when catalogue.BodyOf(unit) is { } body:
                ModelObjects.Unit(ItemModels.ShapeOf(unit), setup.ItemHost);
                setup.SetCameraArmRotation(-136, body is AirplaneBody ? 32 : 20);
                break;
            case WeaponItem weapon when HasTellingMount(weapon):
                ModelObjects.Weapon(weapon.Model, default, setup.ItemHost).Aim(0, weapon.Model.Form == WeaponForm.Mortar ? 50 : 22);
                setup.SetCameraArmRotation(128, 18);
                break;
            case WeaponItem { Definition.ItemPreviewType: not ItemSubtype.Flamethrower, Mechanism.Projectile: { } fired } weapon:
                LayOutRounds(catalogue.FindProjectile(fired)!.Model, Math.Clamp(weapon.Stats.MagasinSize, 1, MaxRounds), setup);
                break;
            case { } other:
                HeapUp(ValuableLooks.Shipped.Emblem with { Emblem = GameIcons.OfItem(other.Id) }, heap: 1, setup);
                break;
        }
    }

    static void HeapUp(ValuableLook look, int heap, PreviewRenderSetup setup)
    {
        setup.ItemHost.Add(new ModelView { Source = () => Valuables.Build(look, heap) });
        setup.Material = Valuables.Material;
        setup.SetCameraArmRotation(0, heap > 1 ? 26 : 20);
    }

    /// <summary>Hatches and tubes look much alike: their projectiles say more.</summary>
    static bool HasTellingMount(WeaponItem weapon) =>
        weapon.Model.Form is not
            (WeaponForm.Hidden or WeaponForm.Cells or WeaponForm.Silo or WeaponForm.Canisters or WeaponForm.TorpedoTubes);

    /// <summary>
    /// Shows the middle of a hull with large, plain walls, close up: on a whole ship the pattern would be too small to see.
    /// </summary>
    static void Paint(CamouflageItem camouflage, PreviewRenderSetup setup)
    {
        var frigate = ShipRoster.ByRank.Last(ship => ship.Model.Style == ShipStyle.Frigate);
        ItemModels.Paint(ItemModels.FittedShip(frigate, setup.ItemHost), camouflage);
        setup.CloseUp = corner => MathF.Abs(corner.Z / frigate.Model.Length - 0.06f) < 0.23f;
        setup.SetCameraArmRotation(-106, 9);
    }

    /// <summary>Side by side and climbing, each a little behind the last.</summary>
    static void LayOutRounds(ProjectileForm form, int count, PreviewRenderSetup setup)
    {
        var rack = new SceneObject("Rack", setup.ItemHost);
        rack.Transform.LocalEuler = new Vector3(form == ProjectileForm.Mine ? 0 : -20, 0, 0);
        var step = form switch
        {
            ProjectileForm.Shell => new Vector3(0, -0.075f, 0),
            ProjectileForm.LightMissile => new Vector3(0, -0.1f, -0.03f),
            _ => new Vector3(0, -0.17f, -0.06f),
        };
        for (int i = 0; i < count; i++)
            ModelObjects.Projectile(form, rack).Transform.LocalPosition = step * i;
        setup.SetCameraArmRotation(116, 14);
    }
}
