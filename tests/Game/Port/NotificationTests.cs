using Quill.Signals;
using Quill.UI.Notifications;
using TamberLib.Fleet.Equipment;
using TamberLib.Remote.Chat;
using Vantor.Interface;
using Zeph.Signals;
using Zeph.UI.Notifications;

namespace Zeph.Tests.Port;

public sealed class NotificationTests
{
    [Fact]
    public void Toasts_start_a_frame_apart_stay_while_the_game_stands_still_and_are_used_again()
    {
        using var game = new BootedGame();
        var bus = game.Get<SignalBus>();
        var root = game.Get<NotificationScreen>().NotificationRoot.Object;
        List<MenuNotificationWidget> Shown() => root.FindAll<MenuNotificationWidget>(Scope.Descendants);
        game.App.Clock.TimeScale = 0;

        bus.FireSignal(new ShipEquippedSignal(ByChooseMenu: false));
        bus.FireSignal(new ErrorPromoCodeSignal("No such code"));
        bus.FireSignal(new BanChatNotificationSignal(BanReason.Flood));
        game.App.Step();
        Assert.Single(Shown());
        game.App.Step(60);
        var first = Shown();
        Assert.Equal(["No such code", "Too many messages: wait a moment"], first.Select(toast => toast.Text.Value));
        Assert.All(first, toast => Assert.Equal(1, toast.Group.Alpha));

        game.App.Step(Maths.CeilToInt(Motion.ToastStay * 60));
        Assert.Empty(Shown());
        bus.FireSignal(new ComingSoonSignal());
        game.App.Step();
        Assert.Contains(Assert.Single(Shown()), first);
    }

    [Fact]
    public void An_item_is_announced_on_board_and_an_emptied_slot_by_what_it_lacks()
    {
        using var game = new BootedGame();
        game.Get<SignalBus>().FireSignal(new ItemEquippedOnShipSignal("flares", EquipmentSlotType.Consumable, "consumable_flare_1"));
        game.Get<SignalBus>().FireSignal(new ItemEquippedOnShipSignal(null, EquipmentSlotType.Satellite, null));
        game.App.Step(2);

        var toasts = game.Get<NotificationScreen>().NotificationRoot.Object.FindAll<MenuNotificationWidget>(Scope.Descendants);
        Assert.Equal(["Spare Flares fitted", "No escort"], toasts.Select(toast => toast.Text.Value));
    }

    [Fact]
    public void A_badge_sums_all_below_its_path_and_hides_at_zero()
    {
        using var game = new BootedGame();
        var badges = game.Get<BadgeNotificationsService>();
        var outer = new Counter("Mail");
        var inner = new Counter("Mail/Gifts");
        var screen = Ui.Screen("Badges");
        var all = screen.Badge().With(badge => badge.Add(new DefaultBadgeNotificationWidget { Path = "Mail" }));
        var gifts = screen.Badge().With(badge => badge.Add(new DefaultBadgeNotificationWidget { Path = "Mail/Gifts" }));
        game.App.Step();
        Assert.False(all.Object.Active);

        badges.RegisterProvider(outer);
        badges.RegisterProvider(inner);
        outer.Set(2);
        inner.Set(3);
        Assert.Equal((5, 3, true), (all.Count, gifts.Count, gifts.Object.Active));

        badges.UnregisterProvider(inner);
        inner.Set(9);
        Assert.Equal((2, false), (all.Count, gifts.Object.Active));
    }

    sealed class Counter(string path) : BadgeNotificationProvider
    {
        public override string Path => path;

        public void Set(int count) => Value.Value = count;
    }
}
