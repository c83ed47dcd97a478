namespace Vantor.Drawing.Effects;

/// <summary>
/// A band that its object leaves behind. Width and colour follow each point's age; each point keeps the tint at which it was added.
/// </summary>
[ExecutionOrder(EffectOrder.AfterEverythingMoved)]
public sealed class TrailRenderer : RibbonRenderer
{
    readonly List<(Vector3 Position, double Born, Color Tint)> _Points = [];

    /// <summary>How many seconds a point lasts.</summary>
    public float Time { get; set; } = 1;

    /// <summary>Metres from one point to the next.</summary>
    public float Spacing { get; set; } = 0.3f;

    /// <summary>Off, the trail detaches from its object and fades where it is.</summary>
    public bool Emitting { get; set; } = true;

    internal int Count => _Points.Count;

    /// <summary>Removes all points: call it when the object jumps.</summary>
    public void Clear() => _Points.Clear();

    protected override void OnLateFrame()
    {
        double now = App.Clock.GameTime;

        // The oldest point stays until its neighbour has expired too, so that the tail shrinks smoothly.
        int expired = 0;
        while (expired < _Points.Count && now - _Points[Math.Min(expired + 1, _Points.Count - 1)].Born > Time)
            expired++;
        _Points.RemoveRange(0, expired);

        var position = Transform.Position;
        if (Emitting && (_Points.Count == 0 || Vector3.Distance(_Points[^1].Position, position) >= Spacing))
            _Points.Add((position, now, Tint));
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Clear();
    }

    private protected override void AddPoints()
    {
        if (Emitting && _Points.Count > 0 && _Points[^1].Position != Transform.Position)
            AddPoint(Transform.Position, 0, Tint);
        for (int i = _Points.Count - 1; i >= 0; i--)
        {
            var position = _Points[i].Position;
            float share = Share(i);
            if (share > 1 && i + 1 < _Points.Count)
                position = Vector3.Lerp(_Points[i + 1].Position, position, Maths.InverseLerp(Share(i + 1), share, 1));
            AddPoint(position, Math.Min(share, 1), _Points[i].Tint);
        }
    }

    float Share(int point) => (float)(App.Clock.GameTime - _Points[point].Born) / Math.Max(Time, 0.001f);
}
