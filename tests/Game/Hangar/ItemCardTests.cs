using TamberLib.Fleet.Equipment;
using Vantor.Interface;
using Zeph.Cards;
using Zeph.Profile.Inventory;
using Zeph.UI;

namespace Zeph.Tests.Hangar;

public sealed class ItemCardTests : IDisposable
{
    const string Gun = "weapon_cannon_m_hesker", Frigate = "pawn_ship_frigate_velnar";

    readonly BootedGame _Game = new BootedGame().CloseWindows();
    readonly RectTransform _Root;

    public ItemCardTests() => _Root = Ui.Screen("Cards").Row();

    ItemCardViewService Cards => _Game.Get<ItemCardViewService>();

    public void Dispose() => _Game.Dispose();

    [Fact]
    public void Every_item_and_every_slot_has_a_card_with_a_name_and_known_icons()
    {
        var cards = _Game.Get<InventoryService>().InventoryDefsDict.Keys.Select(id => Cards.Pop(id, _Root))
            .Concat(Enum.GetValues<EquipmentSlotType>().Select(slot => Cards.Pop(slot, _Root)))
            .ToList();
        _Game.App.Step();

        Assert.All(cards, card => Assert.NotEmpty(Words(card)[^1]));
        Assert.DoesNotContain(_Root.Object.FindAll<Icon>(Scope.Descendants), icon => icon.IconName == "help" || !Icons.Has(icon.IconName!));
    }

    [Fact]
    public void Cards_in_no_hurry_are_filled_five_a_frame_and_not_after_they_have_gone_back()
    {
        var cards = Enumerable.Range(0, 8).Select(_ => Cards.Pop(Gun, _Root, immediateSetup: false)).ToList();
        Cards.Push(cards[0]);
        Assert.DoesNotContain(cards, card => card.IsFilled);

        _Game.RunUntil(() => cards[1].IsFilled);
        Assert.Equal(5, cards.Count(card => card.IsFilled));
        _Game.App.Step();
        Assert.Equal([cards[0]], cards.Where(card => !card.IsFilled));
    }

    [Fact]
    public void A_card_comes_out_of_the_pool_with_nothing_of_its_last_use()
    {
        var card = Cards.RefreshView(Gun, upgradeCount: 2, count: 1200, Cards.Pop(Gun, _Root), selected: true).At(Anchor.TopLeft, 9, 9);
        card.ClickCallback = () => Assert.Fail("The last screen was called.");
        card.Mark = CardMark.Locked;
        Assert.Contains("1 200", Words(card));
        Assert.Contains(Words(card), words => words.EndsWith("2 Hesker 100 Rapid", StringComparison.Ordinal));

        Cards.Push(card);
        Assert.Same(card, Cards.Pop(EquipmentSlotType.Camouflage, _Root));

        Assert.Equal(["Navy paint"], Words(card));
        Assert.Null(card.Object.Find<ItemPicture>(Scope.Descendants)!.ItemId);
        Assert.False(card.Button!.IsInteractable || card.RectTransform.IgnoresLayout || card.SetupData.Selected);
        Assert.Equal(new Vector2(328, 160), Cards.Pop(Frigate, _Root).RectTransform.OwnSize);
    }

    [Theory]
    [InlineData("[ICON:currency_hard] 5", "<icon=gold> 5")]
    [InlineData("[icon:upgrade_arrow][icon:nothing]", "<icon=upgrade><icon=help>")]
    [InlineData("[icon:]", "[icon:]")]
    public void Icons_are_drawn_inside_texts(string text, string markup) =>
        Assert.Equal(markup, _Game.Get<TextIconRegister>().ParseText(text));

    static List<string> Words(ItemCardView card) =>
        [.. card.Object.FindAll<Text>(Scope.Descendants).Select(text => Markup.Strip(text.Value))];
}
