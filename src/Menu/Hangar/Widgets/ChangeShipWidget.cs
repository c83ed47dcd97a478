using Zeph.Devices;
using Zeph.Shell.Port;

namespace Zeph.Hangar.Widgets;

/// <summary>The name of the ship that will sail. With several ships it opens the fleet, and arrows lead to the neighbours.</summary>
public sealed class ChangeShipWidget : ScreenWidget
{
    /// <summary>Keeps the arrows in place, whatever the length of the name, and clear of the tiles in a 4:3 window.</summary>
    const float TitleWidth = 500;

    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly MainPanel _MainPanel = null!;

    readonly ShipTitle _Title;

    public ChangeShipWidget(IElement parent)
    {
        parent.Row(12, along: Align.Center).Named("ship switcher").Add(this);
        LeftButton = this.IconButton("chevron_left", round: true)
            .WithKey(nameof(InterfaceControls.Previous)).WithHint("Hangar/PreviousShip");

        var middle = this.Column(padding: new Insets(0, 4, 0, 12)).Sized(TitleWidth, 0);
        var light = middle.Plate(Color.Clear, Metrics.PanelCorner).Stretch().Named("fleet");
        CentralButton = light.Add(new Button()).WithFocusRing(Metrics.PanelCorner).WithHint("Hangar/OpenFleet");
        CentralButton.Look += state => light.Color = Palette.Ink900.WithAlpha(0.3f * state.Hover + 0.2f * state.Press);
        _Title = new ShipTitle(middle, TextStyle.Headline, Align.Center);

        RightButton = this.IconButton("chevron_right", round: true).WithKey(nameof(InterfaceControls.Next)).WithHint("Hangar/NextShip");
        Connect();
    }

    public Button LeftButton { get; }
    public Button CentralButton { get; }
    public Button RightButton { get; }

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
        if (_InputService.Interface.Previous.WasPressed)
            LeftButton.Click();
        else if (_InputService.Interface.Next.WasPressed)
            RightButton.Click();
    }
}
