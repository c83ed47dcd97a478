using System.Collections;
using Quill.Composition;
using Quill.Rendering.Previews;
using TamberLib.Fleet.Equipment;
using Vantor.Drawing;
using Vantor.Interface;
using Zeph.Cards;
using Zeph.Cards.Info;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Models.Studio;
using Zeph.Profile.Inventory;
using Zeph.Rendering.Previews;
using Zeph.Startup;
using Zeph.Tests.Port;
using Zeph.UI;

namespace Zeph.Gallery.Port;

[GalleryScene("cards", "the cards of all ships, and what a card can say")]
[GalleryScene("cards-equipment", "the cards of weapons, units and camouflages")]
[GalleryScene("cards-goods", "money, keys and tokens, singly and in heaps; a text rendered as a picture")]
[GalleryScene("info", "info panes: a ship, an upgrade, a comparison, an escort")]
sealed class CardScenes : GalleryScene
{
    const string Gun = "weapon_cannon_l_ormund", OtherGun = "weapon_cannon_l_karthol", Ship = "pawn_ship_destroyer_ithrakar";

    static ItemCardViewService Cards => Get<ItemCardViewService>();

    static IEnumerable<Item> Items => ItemCatalogue.Shipped.Items.DistinctBy(item => item.MainItemId);

    protected override void OnFirstFrame()
    {
        var initializer = ProjectAppInitializationPoint.InitializeApplication(new StartOptions(FirstContext.Menu), FilledProfile.Fill);
        App.Routines.Start(Show(SceneName, initializer));
    }

    static T Get<T>() where T : class => CompositionRoot.Container.Require<T>();

    static string Owned(string templateId) => Get<InventoryService>().GetFirstOrDefaultItemId(templateId)!;

    /// <summary>This routine belongs to the app, because the port replaces the scene.</summary>
    static IEnumerator Show(string name, RootAppInitializer initializer)
    {
        yield return Wait.Until(() => initializer.IsSettled);
        var page = Ui.Screen("Cards", Ui.MenuOrder - 1).Plate(Palette.Ink900).Stretch().CatchingPointer();
        Graphics.Current.Curtains.Add(page);
        if (name == "info")
        {
            ShowPanes(page.AsRow(16, 24, across: Align.Stretch));
            yield break;
        }

        var sheet = page.Scroll().Stretch().Content.AsColumn(12, 24);
        if (name == "cards")
            ShowShips(sheet);
        else if (name == "cards-goods")
            ShowGoods(sheet);
        else
            ShowEquipment(sheet);
    }

    static void ShowShips(IElement sheet)
    {
        var ships = sheet.Box().AsGrid(ItemCardViewService.GetSize(ItemCardViewService.DefaultMediumHeight, isLong: true), 8);
        foreach (var ship in ShipRoster.ByRank)
            Cards.Pop(ship.Id, ships).ClickCallback = () => { };

        var states = ships.Row(8);
        Cards.Pop(Gun, states, owned: true, selected: true);
        Cards.Pop(Owned(OtherGun), showOwned: false, states);
        states = ships.Row(8);
        Cards.Pop(Gun, states).Mark = CardMark.Locked;
        Cards.Pop(EquipmentSlotType.Satellite, states);
        states = ships.Row(8);
        Cards.Pop(Gun, states, equipped: true);
        Cards.Pop("currency_hard", states, count: 1200).Mark = CardMark.Taken;
        states = ships.Row(8);
        Cards.Pop(Ship, states, type: ItemCardType.ItemViewSmall_Long);
        Cards.Pop("currency_soft", states, type: ItemCardType.ItemViewSmall, count: 25_000);
    }

    static void ShowEquipment(IElement sheet)
    {
        var grid = sheet.Box().AsGrid(new Vector2(148), 8);
        foreach (var item in Items.Where(item => item is WeaponItem or UnitItem or CamouflageItem)
            .Where(item => !item.Id.StartsWith("weapon_pawn_", StringComparison.Ordinal)))
            Cards.Pop(item.Id, grid);
    }

    static void ShowGoods(IElement sheet)
    {
        var icons = Get<UIIconsProviderService>();
        var cards = sheet.Box().AsGrid(new Vector2(ItemCardViewService.DefaultMediumHeight), 8);
        foreach (var item in Items.Where(item => GameIcons.OfGoods(item.Id) is not null))
            Cards.Pop(item.Id, cards, count: 1500);
        var words = cards.Image(null).With(image => image.KeepsProportions = true);
        Get<PreviewService>().RequestItemPreview(
            new TextMeshDescriptor("Ahoy"), texture => words.Texture = texture);

        var heaps = sheet.Box().AsGrid(new Vector2(178, 200), 8, columns: 2 * Valuables.MaxHeap);
        foreach (string series in ValuableLooks.Shipped.Packs.Keys)
        {
            for (int heap = 1; heap <= Valuables.MaxHeap; heap++)
                icons.Picture(heaps.Plate(Palette.Ink800, Contour.Card)).Stretch(8).Show($"{series}_{heap}");
        }
    }

    static void ShowPanes(IElement row)
    {
        Pane(ItemInfoWidgetShowConfig.Choose with { ShowItemBonus = true }).SetupByItemId(Owned(Ship));
        Pane(ItemInfoWidgetShowConfig.Manage).SetupByItemId(Owned(Gun), _ => { });
        Pane(ItemInfoWidgetShowConfig.SlotChange).SetupByModel(OtherGun, additionalItemId: Owned(Gun), byChangeSlot: true);
        Pane(ItemInfoWidgetShowConfig.Manage).SetupByItemId(Owned("pawn_satellite_lookwell_1"), _ => { });

        ItemInfoWidget Pane(ItemInfoWidgetShowConfig config) => row.Panel().Sized(300, 0).Grow().ItemInfo(config).Stretch(24);
    }
}
