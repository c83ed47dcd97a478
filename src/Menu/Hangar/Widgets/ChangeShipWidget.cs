using Zeph.Devices;
using Zeph.Shell.Port;

namespace Zeph.Hangar.Widgets;

/// <summary>The name of the ship that will sail. With several ships it opens the fleet, and arrows lead to the neighbours.</summary>
public sealed class ChangeShipWidget : ScreenWidget
{
    /// <summary>Keeps the arrows in place, whatever the length of the name, and clear of the tiles in a 4:3 window.</summary>
    const float TitleWidth = 500;

    [Dependency] readonly InputService _Input = null!;
    [Dependency] readonly MainPanel _MainPanel = null!;

    ShipTitle _Title = null!;

    public Button LeftButton { get; private set; } = null!;
    public Button CentralButton { get; private set; } = null!;
    public Button RightButton { get; private set; } = null!;

    public static ChangeShipWidget Build(IElement parent)
    {
        var widget = parent.Row(12, along: Align.Center).Named("ship switcher").Add(new ChangeShipWidget());
        widget.LeftButton = widget.IconButton("chevron_left", round: true).WithKey(nameof(InterfaceControls.Previous)).WithHint("Hangar/PreviousShip");

        var middle = widget.Column(padding: new Insets(0, 4, 0, 12)).Sized(TitleWidth, 0);
        var light = middle.Plate(Color.Clear, Metrics.PanelCorner).Stretch().Named("fleet");
        widget.CentralButton = light.Add(new Button()).WithFocusRing(Metrics.PanelCorner).WithHint("Hangar/OpenFleet");
        widget.CentralButton.Look += state => light.Color = Palette.Ink900.WithAlpha(0.3f * state.Hover + 0.2f * state.Press);
        widget._Title = ShipTitle.Build(middle, TextStyle.Headline, Align.Center);

        widget.RightButton = widget.IconButton("chevron_right", round: true).WithKey(nameof(InterfaceControls.Next)).WithHint("Hangar/NextShip");
        widget.Connect();
        return widget;
    }

    public void SetUp(string shipId, bool thereIsOnlyOneShip)
    {
        _Title.ShowOwned(shipId);
        LeftButton.Shown(!thereIsOnlyOneShip);
        CentralButton.Shown(!thereIsOnlyOneShip);
        RightButton.Shown(!thereIsOnlyOneShip);
    }

    protected override void OnFrame()
    {
        if (!_MainPanel.TakesKeys || !LeftButton.Object.Active)
            return;
        if (_Input.Interface.Previous.WasPressed)
            LeftButton.Click();
        else if (_Input.Interface.Next.WasPressed)
            RightButton.Click();
    }
}
