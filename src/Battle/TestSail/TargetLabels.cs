/*
 * Places a label over each target that is afloat and in front of the camera, and brackets round
 * the sighted one. For each target Show asks Outline for the ship's rectangle on the layer, and
 * FreePlace for a spot above it that no earlier label covers. Positions count from the bottom
 * left, with y upwards. The labels are made once, in the order of the service's Targets, and are
 * matched to them by index, so that order and number must not change.
 */
using Vantor.Drawing;
using Vantor.Interface;
using Zeph.Hud.Widgets;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Toolbox;
using Side = Zeph.Hud.Widgets.Side;

namespace Zeph.TestSail;

/// <summary>Name, hull and distance over each of the other ships, and brackets round the one in the sight.</summary>
sealed class TargetLabels
{
    /// <summary>How high a mast reaches, in lengths of its ship.</summary>
    const float MastShare = 0.26f;

    const float LabelLift = 30, BracketMargin = 14;

    /// <summary>
    /// Two labels collide when their centres are closer than this in both directions.
    /// </summary>
    static readonly Vector2 _LabelRoom = new(190, 38);

    readonly TestSailService _Sail;
    readonly RectTransform _Layer;
    readonly RectTransform _Brackets;
    readonly ShipLabel[] _Labels;
    readonly List<Vector2> _Taken = [];

    /// <param name="layer">Fills the whole window.</param>
    public TargetLabels(RectTransform layer, TestSailService sail)
    {
        (_Sail, _Layer) = (sail, layer);
        _Brackets = ShipLabel.Brackets(layer, Palette.Enemy).Shown(false);
        _Labels = [.. sail.Targets.Select(target => Label(target.Item))];

        ShipLabel Label(ShipItem ship) => new ShipLabel(layer, ship.ClassIcon(), ship.Name, Side.Enemy).Shown(false);
    }

    public void Show(in ShipReadings own, Camera camera)
    {
        var sighted = _Sail.Sighted;
        bool bracketed = false;
        // Places are worked out afresh on each call. Targets that come first keep their spot, and
        // later ones give way.
        _Taken.Clear();
        for (int i = 0; i < _Labels.Length; i++)
        {
            var target = _Sail.Targets[i];
            if (target.Readings is not { IsSunk: false } ship || Outline(target, ship, camera) is not var (min, max))
            {
                _Labels[i].Shown(false);
                continue;
            }

            var middle = (min + max) / 2;
            var place = FreePlace(new Vector2(middle.X, max.Y + LabelLift));
            _Labels[i].Shown(true).At(Anchor.BottomLeft, place.X, place.Y, Anchor.Center);
            _Labels[i].Show(ship.Hull, Vector3.Distance(ship.Position, own.Position).GetDistance());
            if (target != sighted)
                continue;

            // The brackets keep a margin of 14 on each side and never shrink below 56: an outline
            // of 200 by 60 gives 228 by 88, and one of 20 by 8 gives 56 by 56.
            var size = Vector2.Max(max - min + new Vector2(2 * BracketMargin), new Vector2(56));
            _Brackets.At(Anchor.BottomLeft, middle.X, middle.Y, Anchor.Center).Sized(size.X, size.Y);
            bracketed = true;
        }

        // Hides the brackets when nothing is sighted, or when the sighted ship got no outline in
        // this pass.
        _Brackets.Shown(bracketed);
    }

    /// <summary>Raises a label until it is clear of those that stand already.</summary>
    Vector2 FreePlace(Vector2 place)
    {
        // After each move the search starts again, as the new place may hit a label already
        // passed. With one at height 100, a label wanted at 110 goes to 100 + 38 + 1 = 139. Each
        // move leads upwards, so the loop ends.
        for (int i = 0; i < _Taken.Count; i++)
        {
            var gap = Vector2.Abs(_Taken[i] - place);
            if (gap.X < _LabelRoom.X && gap.Y < _LabelRoom.Y)
                (place.Y, i) = (_Taken[i].Y + _LabelRoom.Y + 1, -1);
        }

        _Taken.Add(place);
        return place;
    }

    /// <summary>The rectangle on the layer round bow, stern and masthead; null when one of them is behind the camera.</summary>
    (Vector2 Min, Vector2 Max)? Outline(TargetShip target, in ShipReadings ship, Camera camera)
    {
        float length = target.Item.Model.Length;
        var half = ship.Rotation.Forward() * length / 2;
        // The extremes are the wrong way round on purpose: the first point replaces both.
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        // The masthead is taken straight up from the ship's position, whatever its heel: 26 m for
        // a length of 100 m.
        foreach (var offset in (ReadOnlySpan<Vector3>)[half, -half, Vectors.Up * length * MastShare])
        {
            // A point behind the camera has no usable place in the picture, so one such point
            // gives up the whole outline.
            var seen = camera.WorldToViewport(ship.Position + offset);
            if (seen.Z <= camera.Near)
                return null;
            // The viewport runs from 0 to 1 across the window, so this fits only while the layer
            // fills it.
            var point = new Vector2(seen.X, seen.Y) * _Layer.Size;
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        }

        return (min, max);
    }
}
