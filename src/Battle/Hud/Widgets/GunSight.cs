/*
 * Builds a sight of fixed hairs with three readouts around it that are updated independently:
 * range, flight time and threat. Each Show method writes straight to its own arcs and texts and
 * stores nothing else. Hairs draws the crosshair as a mesh from constants, so none of these calls
 * changes it. The threat marks sit in a box of their own, which is turned as a whole to point in a
 * direction.
 */
using Vantor.Interface;

namespace Zeph.Hud.Widgets;

/// <summary>The crosshair, with an arc and a figure for the range on its left and for the time of flight on its right.</summary>
public sealed class GunSight : IElement
{
    readonly Ring _RangeArc;
    readonly Ring _FlightArc;
    readonly Text _Range;
    readonly Text _Verdict;
    readonly Text _Flight;
    readonly RectTransform _Threat;
    readonly Text _ThreatTime;

    public GunSight(IElement parent, string flightTitle)
    {
        RectTransform = parent.Box("sight").Add(new Hairs()).RectTransform;
        (_RangeArc, _FlightArc) = (Arc(201.6f, 46.8f), Arc(158.4f, -46.8f));
        _Range = this.SeaLabel("", TextStyle.Figure(32)).At(Anchor.Center, -110, -75, Anchor.Right);
        _Verdict = this.SeaLabel("").At(Anchor.Center, -110, -103, Anchor.Right);
        _Flight = this.SeaLabel("", TextStyle.Figure(32)).At(Anchor.Center, 112, -75, Anchor.Left);
        this.SeaLabel(flightTitle).At(Anchor.Center, 112, -103, Anchor.Left);

        _Threat = this.Box("threat").Shown(false);
        _Threat.Ring(404, 12, Palette.Bad).With(arc => (arc.From, arc.Sweep) = (-12, 24));
        _Threat.Icon("triangle", 30, Palette.Bad).At(Anchor.Center, 0, 221);
        _ThreatTime = _Threat.SeaLabel("", TextStyle.Figure(24)).At(Anchor.Center, 0, 266);
    }

    public RectTransform RectTransform { get; }

    /// <param name="share">Of the weapon's range; beyond 1 the target is out of it.</param>
    public void ShowRange(float share, string figure, string unit, string verdict)
    {
        _Verdict.Color = _RangeArc.Color = share > 1 ? Palette.Warn : Palette.Signal;
        (_RangeArc.Fill, _Range.Value, _Verdict.Value) = (share, $"{figure}<size=16> {unit}</size>", verdict);
    }

    public void ShowFlight(float share, string figure, string unit) =>
        (_FlightArc.Fill, _Flight.Value) = (share, $"{figure}<size=16> {unit}</size>");

    /// <param name="degrees">Clockwise from straight ahead; null when nothing threatens.</param>
    public void ShowThreat(float? degrees, string timeLeft = "")
    {
        _Threat.Shown(degrees is not null).Turned(degrees ?? 0);
        // Turned back by the same angle, so that the text stays upright while its box turns.
        _ThreatTime.Turned(-degrees ?? 0).Value = timeLeft;
    }

    /// <summary>
    /// A negative sweep runs the other way, so the two arcs mirror each other around 180 degrees:
    /// from 201.6 up to 248.4 and from 158.4 down to 111.6.
    /// </summary>
    Ring Arc(float from, float sweep) => this.Ring(221, 5, Palette.Signal)
        .With(arc => (arc.From, arc.Sweep, arc.TrackColor, arc.RoundEnds, arc.RimWidth) = (from, sweep, HudKit.White(0.35f), true, 1.5f));

    sealed class Hairs : Graphic
    {
        protected override void BuildMesh(UiMesh mesh)
        {
            // The dark lines are 3 units thicker and go in first, so that they remain as a rim
            // around the white ones.
            AddHairs(mesh, Palette.Abyss.WithAlpha(0.55f), rim: 3);
            AddHairs(mesh, Color.White, rim: 0);
        }

        static void AddHairs(UiMesh mesh, Color color, float rim)
        {
            // A line of almost no length with round ends makes the centre dot.
            mesh.AddLine(default, new Vector2(0.01f, 0), 5.6f + rim, color, roundEnds: true);
            AddArm(Vector2.UnitX, 26, 18);
            AddArm(-Vector2.UnitX, 26, 18);
            AddArm(-Vector2.UnitY, 22, 15);

            void AddArm(Vector2 direction, float start, float step)
            {
                // Swapping the coordinates gives a perpendicular only for directions along an
                // axis; a diagonal arm would get ticks that lie along it.
                var across = new Vector2(direction.Y, direction.X) * 4;
                // The arm reaches a little past its third tick: sideways the ticks lie at 44, 62
                // and 80 and the end at 87.2.
                mesh.AddLine(direction * start, direction * (start + 3.4f * step), 2 + rim, color, roundEnds: true);
                for (int tick = 1; tick <= 3; tick++)
                {
                    var middle = direction * (start + tick * step);
                    mesh.AddLine(middle - across, middle + across, 2 + rim, color, roundEnds: true);
                }
            }
        }
    }
}
