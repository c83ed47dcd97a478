/*
 * Builds the steering corner once and then keeps it in step with the ship. The constructor wires
 * the telegraph and its two buttons straight to the Gear of TestSailService, while Show, called
 * from SailScreen's late frame, carries gear, speed and rudder back to the gauges. Gear is thus
 * the shared state, and both directions convert between list index and gear in the same way.
 */
using Quill.Localization;
using Vantor.Interface;
using Zeph.Hud.Widgets;
using Zeph.Items;

namespace Zeph.TestSail;

/// <summary>Engine telegraph, log and rudder, in the corner at the bottom left.</summary>
sealed class HelmPanel
{
    /// <summary>The telegraph lists its orders from the highest gear down.</summary>
    static readonly string[] _Orders = ["Full", "Half", "Stop", "Back"];

    readonly TestSailService _Sail;
    readonly EngineTelegraph _Engine;
    readonly RudderScale _Rudder;

    public HelmPanel(IElement screen, TestSailService sail)
    {
        _Sail = sail;
        var helm = screen.Box("helm").At(Anchor.BottomLeft, 40, 20).Sized(292, 368);
        helm.HoldButton("chevron_left", "<Keyboard>/a").At(Anchor.Left, 0, 18).WithKey("Left").Named("port");
        helm.HoldButton("chevron_right", "<Keyboard>/d").At(Anchor.Right, 0, 18).WithKey("Right").Named("starboard");

        string[] orders = [.. _Orders.Select(order => LocalizedString.GetValue("Game/Throttle/" + order))];
        _Engine = new EngineTelegraph(helm, orders, stopIndex: TestSailService.FullAhead, SailTexts.Text("Knots"))
            .At(Anchor.Top, 0, 12).WithKey("Back");
        _Engine.KeyCap("Forward").At(Anchor.Top, 0, -2, Anchor.Center);
        // Index and gear run in opposite directions: index 0, Full, is gear FullAhead, and index
        // FullAhead, the telegraph's stop, is gear 0.
        _Engine.Orders.Changed += order => sail.Gear = TestSailService.FullAhead - order;
        _Engine.Ahead.Clicked += () => sail.Gear++;
        _Engine.Astern.Clicked += () => sail.Gear--;
        _Rudder = new RudderScale(helm, SailTexts.Text("Rudder")).At(Anchor.Bottom, 0, 11);
    }

    public void Show(in ShipReadings ship)
    {
        // The gear also changes without a choice on the list, as through Ahead and Astern.
        // Choosing without the event keeps this update from setting Gear again.
        if (TestSailService.FullAhead - _Sail.Gear is var order && order != _Engine.Orders.Chosen)
            _Engine.Orders.ChooseWithoutEvent(order);
        _Engine.ShowSpeed(ship.SpeedShare, ShownUnits.Knots(ship.Speed));
        _Rudder.Show(ship.Rudder);
    }
}
