/*
 * Tells the player of dangers in two ways. Warnings are built once and switched on or off by Show,
 * from the state of the ship in that frame. Ribbons are added by Tell when an event arrives, and
 * Show fades and removes them when their time is up. The ribbon list runs from oldest to newest,
 * and as they all last equally long, only its first entry can be the next to go.
 */
using Vantor.Interface;
using Zeph.Hud.Widgets;
using Zeph.Physics;
using static Zeph.TestSail.SailTexts;

namespace Zeph.TestSail;

/// <summary>Warnings under the compass while a danger lasts, and ribbons at the left for what has just happened.</summary>
sealed class SailNotices
{
    const float RibbonSeconds = 4, FadeSeconds = 0.2f;
    const int MostRibbons = 4;

    /// <summary>Metres of water to the border, and under the surface ahead of the bow, below which the player is warned.</summary>
    const float BorderRoom = 45, ShallowDepth = 1.5f;

    const float LookoutSeconds = 3;

    readonly TestSailService _Sail;
    readonly SceneObject _Border, _Shallows, _Air;
    readonly RectTransform _RibbonColumn;
    readonly List<(CanvasGroup Ribbon, double Until)> _Ribbons = [];

    public SailNotices(IElement screen, TestSailService sail)
    {
        _Sail = sail;
        var warnings = screen.Row(12).At(Anchor.Top, 0, 144);
        _Border = Warning("map", "Border", urgent: false);
        _Shallows = Warning("warning", "Shallows", urgent: false);
        _Air = Warning("oxygen", "LowOxygen", urgent: true);
        _RibbonColumn = screen.Column(6, across: Align.Start).At(Anchor.TopLeft, 40, 176);

        SceneObject Warning(string icon, string name, bool urgent)
        {
            var holder = warnings.Row().Shown(false);
            holder.Warning(icon, Text(name), urgent);
            return holder.Object;
        }
    }

    public void Tell(string icon, string words, string detail, bool great = false)
    {
        // Makes room first, so that a fifth ribbon pushes out the oldest even if its time is not
        // up.
        if (_Ribbons.Count == MostRibbons)
            DropOldest();
        _Ribbons.Add((_RibbonColumn.Ribbon(icon, words, detail, great).Add(new CanvasGroup()), Clock.Current.RealTime + RibbonSeconds));
    }

    public void Show(in ShipReadings ship)
    {
        var (world, entity) = (_Sail.World, _Sail.OwnShip);
        _Border.Active = !ship.IsSunk && _Sail.Bounds.RoomAt(ship.Position) < BorderRoom;
        _Shallows.Active = !ship.IsSunk && IsShallowAhead(ship);
        // Oxygen is read only after the ship has proved to have dive data and to be under water.
        // The pattern with var matches any value and only gives it a name.
        _Air.Active = !ship.IsSunk && world.TryGet(entity, out ShipDiveData dive) && dive.IsUnderWater
            && world.Get<OxygenData>(entity) is var air && air.CurrentOxygen <= air.OxygenMax * HullPlate.LowOxygen;

        // Alpha is held at 1 until the last 0.2 seconds: with 0.1 seconds left it is 0.5, and past
        // the end it is 0.
        foreach (var (ribbon, until) in _Ribbons)
            ribbon.Alpha = Maths.Clamp01((float)(until - Clock.Current.RealTime) / FadeSeconds);
        // This waits until the loop is over, since a list must not lose entries while it is
        // enumerated. An empty list does not match the pattern.
        if (_Ribbons is [{ Ribbon.Alpha: 0 }, ..])
            DropOldest();
    }

    bool IsShallowAhead(in ShipReadings ship)
    {
        // Measured from the middle of the ship, and negative towards the stern. A ship of 100 m at
        // 10 m/s looks 50 + 30 = 80 m ahead; in a gear astern at -5 m/s it looks at -50 - 15 = -65
        // m.
        float reach = _Sail.Item.Model.Length / 2 * (_Sail.Gear < 0 ? -1 : 1) + ship.Speed * LookoutSeconds;
        var ahead = ship.Position + ship.Rotation.Forward() * reach;
        // The depth counts from the ship's own height, so a submerged boat is warned of ground
        // that would be deep enough at the surface.
        return _Sail.Map.Terrain.HeightAt(ahead.XZ()) > ship.Position.Y - ShallowDepth;
    }

    /// <summary>
    /// Needs at least one ribbon. The object goes first, while the list still holds it.
    /// </summary>
    void DropOldest()
    {
        _Ribbons[0].Ribbon.Object.DestroyNow();
        _Ribbons.RemoveAt(0);
    }
}
