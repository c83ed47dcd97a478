using TamberLib.Progress.HolidayEvents;
using Zeph.Bundles;
using Zeph.Events.Holidays;
using Zeph.Gallery.Models;
using Zeph.Items;
using Zeph.Models.Holidays;
using Zeph.Models.Land;
using Zeph.Rendering.Weather;

namespace Zeph.Gallery.Port;

[GalleryScene("holiday", "the home port as a holiday dresses it: --type Christmas, or another")]
sealed class HolidayScene : ActionScene
{
    protected override void OnCreated()
    {
        string type = Option("--type") ?? nameof(HolidayType.Christmas);
        var holiday = Resources.Require<HolidayEventResources>($"HolidayEvents/{type}");
        var map = MapLayout.Load("port");
        Open(new Vector3(-24, 3.4f, -88), new Vector3(1, 5, -20), 40, new EnvironmentSettingsData(holiday.Weather!).Name);
        LandObjects.Build(map, Object, withBodies: false);
        HarbourDecorations.Build(holiday.Decoration!, map, Object);
        Launch(ShipRoster.Require("velnar"), new Vector3(-11, 0, -70), 62, 0);
        Object.Add(new Fireworks { Effects = Effects, Decoration = holiday.Decoration!, Middle = map.Harbours[0].Quay });
    }
}
