using Vantor.Interface;
using Zeph.Hud.Widgets;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Physics;

namespace Zeph.TestSail;

/// <summary>Hull and heel of one ship, and for a submarine its dive button, depth and air. A new ship gets a new panel.</summary>
sealed class ShipPanel : IElement
{
    /// <summary>In a narrow window it makes way for the rudder's scale.</summary>
    const float NarrowShift = 60;

    readonly TestSailService _Sail;
    readonly HullPlate _Hull;
    readonly HeelGauge _Heel;
    readonly DiveTile? _Dive;
    readonly Text? _Depth;

    public ShipPanel(IElement screen, TestSailService sail)
    {
        (_Sail, Item) = (sail, sail.Item);
        RectTransform = screen.Row(12).Named("ship");
        if (Item.Diving is not null)
        {
            _Dive = new DiveTile(this, SailTexts.Text("Dive"), SailTexts.Text("Surface"), $"{SailKeys.Dive}");
            _Dive.Button.Clicked += sail.ToggleDive;
        }

        _Hull = new HullPlate(this, Item.ClassIcon(), Item.Name);
        _Hull.Marks.Label(Item.ClassName(), TextStyle.Label, Palette.TextMid);
        _Heel = new HeelGauge(this, SailTexts.Text("Heel"));
        if (Item.Diving is not null)
        {
            var tile = this.HudPlate(14).Sized(84, 108).Named("depth");
            tile.Icon("submarine", 40, Palette.Oxygen).At(Anchor.Top, 0, 14);
            _Depth = tile.Label("", TextStyle.Figure(20)).At(Anchor.Bottom, 0, 27);
            tile.Label(SailTexts.Text("Depth"), TextStyle.SmallLabel, Palette.TextMid).At(Anchor.Bottom, 0, 7);
        }
    }

    public RectTransform RectTransform { get; }
    public ShipItem Item { get; }

    public void Show(in ShipReadings ship, bool narrow)
    {
        this.At(Anchor.Bottom, narrow ? NarrowShift : 0, 26);
        _Hull.ShowHull(MathF.Ceiling(ship.Hull * ship.Health.MaxHealth), ship.Health.MaxHealth);
        _Heel.Show(ship.Heel);
        var (world, entity) = (_Sail.World, _Sail.OwnShip);
        if (!world.TryGet(entity, out ShipDiveData dive) || !world.TryGet(entity, out OxygenData air))
            return;

        _Dive?.Show(dive.Dive, dive.Timer.NormalizeTimer, world.IsEnabled<LockDiveTag>(entity));
        _Hull.ShowOxygen(air.CurrentOxygen / air.OxygenMax, air.CurrentOxygen / air.Rate);

        // At the surface the hull only rises and falls with the waves.
        _Depth?.Write($"{(dive.Dive || dive.IsUnderWater ? Maths.AtLeast(ShownUnits.Metres(-ship.Position.Y), 0) : 0):0} m");
    }
}
