/*
 * Shows the ship's heading and surroundings on a compass strip, a figure and a sea chart. The
 * constructor projects the coasts once, and Show then projects the ships with the same OnChart, so
 * both always share one scale. SailScreen calls Show in its late frame, with the camera's final
 * direction for the cone of view. Two lists are kept as fields and refilled on each call, one for
 * the chart's marks and one for the compass's bearings.
 */
using System.Runtime.InteropServices;
using Vantor.Drawing;
using Vantor.Interface;
using Zeph.Hud.Widgets;
using Zeph.Models.Land;
using Zeph.Toolbox;
using Side = Zeph.Hud.Widgets.Side;

namespace Zeph.TestSail;

/// <summary>Where the ship is and where it heads: the compass and the sea chart.</summary>
sealed class NavigationPanel
{
    /// <summary>The share of the chart's side that the map fills; the rest is margin, beyond the border.</summary>
    const float MapShare = 0.86f;

    readonly TestSailService _Sail;
    readonly CompassStrip _Compass;
    readonly Text _Heading;
    readonly SeaChart _Chart;
    readonly List<(float Bearing, Side Side)> _Contacts = [];
    readonly List<ChartMark> _Marks = [];

    public NavigationPanel(IElement screen, TestSailService sail)
    {
        _Sail = sail;
        _Compass = CompassStrip.Build(screen);
        _Compass.Frame.At(Anchor.Top, 0, 24);
        _Heading = screen.HudPlate(Metrics.ButtonCorner).At(Anchor.Top, 0, 92).Sized(84, 36).Label("", TextStyle.Figure(24));

        // OnChart reads _Sail, which must therefore be set before this line.
        var coasts = Coastlines.Of(sail.Map).ConvertAll(coast => Array.ConvertAll(coast, OnChart));
        _Chart = new SeaChart(screen, coasts, $"{sail.Map.Size.GetDistance():0} km").At(Anchor.TopRight, 40, 24);
        _Chart.ShowBorder(MapShare);
    }

    public void Show(in ShipReadings own, Camera camera)
    {
        _Contacts.Clear();
        _Marks.Clear();
        foreach (var target in _Sail.Targets)
        {
            if (target.Readings is not { } ship)
                continue;
            // A sunk ship keeps its mark on the chart, flagged as last seen, but gives no bearing
            // to the compass.
            _Marks.Add(new ChartMark(OnChart(ship.Position.XZ()), ship.Heading, Side.Enemy, LastSeen: ship.IsSunk));
            if (!ship.IsSunk)
                _Contacts.Add(((ship.Position - own.Position).Heading(), Side.Enemy));
        }

        var place = OnChart(own.Position.XZ());
        _Marks.Add(new ChartMark(place, own.Heading, Side.Self));
        // The span looks straight into the list's storage, so the list must not grow or shrink
        // while the chart reads it.
        _Chart.ShowShips(CollectionsMarshal.AsSpan(_Marks));
        _Chart.ShowView(place, camera.Transform.Forward.Heading(), WidthOfView(camera), sight: 0, seenFrom: 0);

        _Compass.Heading = own.Heading;
        _Compass.ShowContacts(CollectionsMarshal.AsSpan(_Contacts));
        // The remainder comes after the rounding: 359.6 rounds to 360 and is written as 000°, not
        // 360°.
        _Heading.Write($"{Maths.RoundToInt(own.Heading) % 360:000}°");
    }

    /// <summary>
    /// Turns the vertical angle of view into the horizontal one. The aspect scales the tangent, not
    /// the angle: 60° at 16:9 gives about 91.5°, not 107°.
    /// </summary>
    static float WidthOfView(Camera camera) =>
        2 * MathF.Atan(MathF.Tan(camera.FieldOfView / 2 * Maths.ToRadians) * camera.Aspect) * Maths.ToDegrees;

    /// <summary>
    /// Map positions count from the middle of the map, which lands at 0.5. A place on the border,
    /// half the map's size away, lands at 0.5 + 0.43 = 0.93, inside the margin.
    /// </summary>
    Vector2 OnChart(Vector2 place) => new Vector2(0.5f) + place / _Sail.Map.Size * MapShare;
}
