using Quill.Toolbox;
using Quill.UI.Interpolators;
using TamberLib.Trade.Roulettes;
using Zeph.Cards;

namespace Zeph.Events.Roulettes;

/// <summary>The prizes of a roulette on a wheel, which turns to bring the lit one under its pointer.</summary>
public sealed class RouletteWheel : Widget
{
    public const float Diameter = 800, HubDiameter = 216;

    const float FullTurn = 360, RimDiameter = Diameter + 32, RaysDiameter = 1500;
    const float PointerKick = 22, SecondsOfRays = 2.5f, LampsPerSecond = 1.5f;

    /// <summary>The wheel lags behind the light by this many steps, which smooths the steps into one movement.</summary>
    const float LagInSteps = 0.55f, MinLag = 0.04f;

    readonly List<Shape> _Lamps = [];
    readonly RectTransform _Rotor, _Sectors, _Faces;
    readonly UIInterpolatorAnimator _Pointer;
    readonly Sunburst _Rays;
    readonly Color _Accent;
    float _Angle, _Goal, _Lag = MinLag, _Celebration;

    public RouletteWheel(IElement parent, Color accent, string hubIcon)
    {
        _Accent = accent;
        parent.Box("wheel").Sized(RimDiameter).Add(this);
        _Rays = this.Box("rays").Sized(RaysDiameter).Add(new Sunburst()).Shown(false);
        this.Disc(Palette.Abyss, RimDiameter).Bordered(accent, 5).Shadowed(new Shadow(36, 0, accent.WithAlpha(0.35f)));
        _Rotor = this.Box("rotor").Sized(Diameter);
        _Sectors = _Rotor.Box("sectors");
        _Rotor.Ring(Diameter, (Diameter - HubDiameter) / 2, Palette.Abyss.WithAlpha(0.72f)).Fade = 1;
        _Faces = _Rotor.Box("faces");
        this.Disc(Palette.Ink800, HubDiameter).BlendedTo(Palette.Abyss).Bordered(accent, 4).Shadowed(Shadow.Menu)
            .Icon(hubIcon, 104, accent);

        var pointer = this.Box("pointer").Sized(72).At(Anchor.Top, 0, -34);
        pointer.Icon("triangle", 80, Palette.Signal).Rimmed().Turned(180);
        _Pointer = UIInterpolatorAnimator.AddKick(pointer, PointerKick);
    }

    /// <summary>In the order in which they come under the pointer.</summary>
    public List<DropRouletteItemView> ItemsViews { get; } = [];

    /// <summary>The prize under the pointer.</summary>
    public DropRouletteItemView Pointed => ItemsViews[Maths.RoundToInt(_Angle / Sweep) % ItemsViews.Count];

    float Sweep => FullTurn / ItemsViews.Count;

    /// <summary>Rebuilds the prizes, with the main one under the pointer.</summary>
    public void Fill(DropRouletteState roulette, ItemCardViewService cards, UIIconsProviderService icons)
    {
        _Sectors.ClearChildren(immediate: true);
        _Faces.ClearChildren(immediate: true);
        ItemsViews.Clear();
        _Lamps.Clear();
        _Angle = _Goal = 0;

        // The wheel turns clockwise, so the prize that comes next lies to the left.
        float sweep = FullTurn / roulette.Slots.Count;
        foreach (var (index, slot) in roulette.Slots.OrderByDescending(slot => slot.Featured).Index())
        {
            ItemsViews.Add(new DropRouletteItemView(_Sectors, _Faces, icons));
            ItemsViews[index].Initialize(slot, cards.TintOf(slot.Item.ItemTypeId), -index * sweep, sweep);
            AddLamp(index * sweep);
            AddLamp((index + 0.5f) * sweep);
        }
    }

    public void UpdateView(DropRouletteState roulette)
    {
        foreach (var slot in roulette.Slots)
            ItemsViews.Find(view => view.RewardId == slot.Id)?.UpdateView(slot);
    }

    /// <summary>Turns forwards to a prize, never back, and has almost reached it after this many seconds.</summary>
    public void TurnTo(int prize, float seconds)
    {
        int from = Maths.RoundToInt(_Goal / Sweep);
        int steps = ((prize - from) % ItemsViews.Count + ItemsViews.Count) % ItemsViews.Count;
        _Goal = (from + steps) * Sweep;
        _Lag = Math.Max(MinLag, seconds * LagInSteps);
    }

    public void Celebrate() => _Celebration = 1;

    protected override void OnLateFrame()
    {
        if (ItemsViews.Count == 0)
            return;

        var before = Pointed;
        _Angle = float.Lerp(_Goal, _Angle, MathF.Exp(-FrameSeconds / _Lag));
        if (Pointed != before)
            _Pointer.Play();
        _Rotor.Turned(_Angle);
        foreach (var view in ItemsViews)
            view.Draw(_Angle);

        _Celebration = Math.Max(0, _Celebration - FrameSeconds / SecondsOfRays);
        _Rays.Shown(_Celebration > 0).Color = Palette.PaidHi.WithAlpha(0.7f * _Celebration);
        _Rays.Seconds = _Celebration > 0 ? _Rays.Seconds + FrameSeconds : 0;
        DrawLamps();
    }

    void AddLamp(float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * Maths.ToRadians);
        var place = new Vector2(sin, cos) * (RimDiameter / 2 - 3);
        _Lamps.Add(_Faces.Disc(Color.White, 17).At(Anchor.Center, place.X, place.Y));
    }

    void DrawLamps()
    {
        float swing = 0.5f + 0.5f * (float)Math.Sin(App.Clock.RealTime * LampsPerSecond);
        for (int i = 0; i < _Lamps.Count; i++)
        {
            float lit = Math.Max(_Celebration, i % 2 == 0 ? swing : 1 - swing);
            _Lamps[i].Shadowed(new Shadow(7, 0, _Accent.WithAlpha(lit))).Color = Color.Lerp(_Accent, Color.White, lit);
        }
    }
}
