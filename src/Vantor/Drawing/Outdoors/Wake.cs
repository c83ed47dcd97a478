using Vantor.Drawing.Effects;

namespace Vantor.Drawing.Outdoors;

/// <summary>
/// Bow wave, foam and churned water of a hull whose middle is this object. Speed and track follow from the object's movement.
/// </summary>
[ExecutionOrder(EffectOrder.AfterEverythingMoved)]
public sealed class Wake : SeaFeature
{
    const float Seconds = 26, MaxTrackLength = 110, MaxSpread = 16;
    const int HullRows = 12;

    /// <summary>Where the stern has been, oldest first.</summary>
    readonly List<TrackPoint> _Track = [];
    Vector2? _LastPlace;
    Bounds _Reach;

    /// <summary>Metres that the stern has travelled so far, which fix the pattern of the wake to the water.</summary>
    float _Sailed;

    public float Length { get; set; } = 18;
    public float Beam { get; set; } = 2.5f;

    /// <summary>Metres a second at which the wake is at its fullest.</summary>
    public float FullSpeed { get; set; } = 4;

    /// <summary>From 1 down to 0 for a hull that dives, sinks or flies. The wake that already exists fades as usual.</summary>
    public float Strength { get; set; } = 1;

    /// <summary>Metres a second ahead, smoothed; negative astern.</summary>
    public float Speed { get; private set; }

    internal IReadOnlyList<TrackPoint> Track => _Track;
    internal override Bounds Reach => _Reach;

    Vector2 Ahead => Transform.Forward.XZ().Normalized();
    Vector2 Stern => Transform.Position.XZ() - Ahead * Length / 2;
    float Power => Math.Min(Math.Abs(Speed) / FullSpeed, 1.15f);
    float Spacing => Math.Clamp(Length / 12, 0.4f, 1.5f);

    /// <summary>Forgets the track. This happens automatically after a jump of more than two lengths in one frame.</summary>
    public void Clear()
    {
        _Track.Clear();
        _Track.EnsureCapacity((int)(MaxTrackLength / Spacing) + 2);
        _LastPlace = null;
        Speed = 0;
        _Sailed = 0;
    }

    /// <summary>Lays a straight track astern, for a ship that enters the scene under way.</summary>
    public void BeginUnderWay(float speed)
    {
        Clear();
        Speed = speed;
        for (float behind = Math.Min(MaxTrackLength, speed * Seconds); behind > 0; behind -= Spacing)
            _Track.Add(new TrackPoint(Stern - Ahead * behind, -behind, App.Clock.GameTime - behind / speed, Power, Strength));
    }

    protected override void OnLateFrame()
    {
        var place = Transform.Position.XZ();
        float seconds = App.Clock.DeltaTime;
        double now = App.Clock.GameTime;
        var moved = place - (_LastPlace ?? place);
        if (moved.Length() > 2 * Length + 3 * FullSpeed * seconds)
            Clear();
        else if (seconds > 0 && _LastPlace is not null)
            Speed = float.Lerp(Speed, Vector2.Dot(moved, Ahead) / seconds, Maths.ApproachShare(3, seconds));
        _LastPlace = place;

        // Going astern, the hull erases its own track.
        while (_Track.Count > 0 && Vector2.Dot(_Track[^1].Place - Stern, Ahead) > 0)
            _Track.RemoveAt(_Track.Count - 1);
        if (_Track.Count > 0)
            _Sailed = _Track[^1].Sailed + Vector2.Distance(_Track[^1].Place, Stern);
        if (_Track.Count == 0 || _Sailed - _Track[^1].Sailed >= Spacing)
            _Track.Add(new TrackPoint(Stern, _Sailed, now, Power, Strength));
        while (_Track.Count > 1 && (now - _Track[1].Time > Seconds || _Track.Count * Spacing > MaxTrackLength))
            _Track.RemoveAt(0);

        _Reach = Bounds.Around(place.AtHeight(0), new Vector3(2 * (Length + MaxSpread + _Track.Count * Spacing * 1.5f)).WithY(0));
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Clear();
    }

    internal void AddTo(WakeMesh mesh)
    {
        double now = App.Clock.GameTime;
        var hull = (Stern, Ahead);
        float power = Speed >= 0 ? Power : Power * 0.4f;
        mesh.Begin(Length, Beam);
        for (int row = -1; row <= HullRows; row++)
            AddRow(mesh, hull, Length * row / HullRows, power, Strength);
        for (int i = _Track.Count - 1; i > 0; i--)
        {
            var point = _Track[i];
            if (_Sailed - point.Sailed < Spacing / 4)
                continue;
            float fade = (1 - Maths.SmoothStep(0.3f, 1, (float)(now - point.Time) / Seconds)) * Maths.SmoothStep(1, 12, i);
            AddRow(mesh, hull, Length + _Sailed - point.Sailed, point.Power, point.Strength * fade);
        }
    }

    /// <summary>
    /// The rows turn gradually from the hull's heading to that of the track, which differs in a turn; otherwise the bow wave would break at
    /// the stern.
    /// </summary>
    void AddRow(WakeMesh mesh, (Vector2 Stern, Vector2 Ahead) hull, float behindBow, float power, float strength)
    {
        float bend = Length / 2;
        var place = LineAt(hull, behindBow);
        Vector2 arriving = place - LineAt(hull, behindBow + bend), leaving = LineAt(hull, behindBow - bend) - place;
        var spread = InsideTurn(Spread(behindBow), arriving, leaving);
        mesh.AddRow(place, (arriving + leaving).Normalized(), behindBow, _Sailed + Length - behindBow, spread, power, strength);
    }

    /// <summary>The middle line of hull and wake, straight on beyond both ends.</summary>
    Vector2 LineAt((Vector2 Stern, Vector2 Ahead) hull, float behindBow)
    {
        if (behindBow <= Length || _Track.Count < 2)
            return hull.Stern + hull.Ahead * (Length - behindBow);

        float sailed = _Sailed + Length - behindBow;
        // The points are spaced almost evenly, so the right one is found in a few steps.
        float share = (sailed - _Track[0].Sailed) / Math.Max(_Sailed - _Track[0].Sailed, 1e-4f);
        int next = Math.Clamp((int)(share * _Track.Count), 1, _Track.Count);
        while (next < _Track.Count && _Track[next].Sailed < sailed)
            next++;
        while (next > 1 && _Track[next - 1].Sailed > sailed)
            next--;
        var older = _Track[next - 1];
        var newer = next < _Track.Count ? _Track[next] : new TrackPoint(hull.Stern, _Sailed, 0, 0, 0);
        return Vector2.Lerp(older.Place, newer.Place, (sailed - older.Sailed) / Math.Max(newer.Sailed - older.Sailed, 1e-4f));
    }

    /// <summary>The widths to port and starboard; on the inside of a turn the ribbon must end before it folds.</summary>
    static Vector2 InsideTurn(float spread, Vector2 arriving, Vector2 leaving)
    {
        float turnToPort = Vector2.Cross(arriving.Normalized(), leaving.Normalized());
        float inner = Math.Min(spread, 0.45f * (arriving.Length() + leaving.Length()) / Math.Max(Math.Abs(turnToPort), 1e-4f));
        return turnToPort > 0 ? new Vector2(inner, spread) : new Vector2(spread, inner);
    }

    float Spread(float behindBow) => Math.Min(Beam * 1.1f + Length * 0.09f + Math.Max(behindBow, 0) * 0.42f, MaxSpread + Beam);

    internal readonly record struct TrackPoint(Vector2 Place, float Sailed, double Time, float Power, float Strength);
}
