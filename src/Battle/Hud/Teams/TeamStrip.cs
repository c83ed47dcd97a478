using Zeph.Hud.Widgets;
using Zeph.Localization;

namespace Zeph.Hud.Teams;

/// <summary>Both teams' ships with their hulls, and between them the clock and how many are afloat.</summary>
public sealed class TeamStrip : Widget
{
    const float Height = 58, WideBerth = 62, NarrowBerth = 52;

    readonly List<Berth> _Berths = [];
    readonly Shape _Allies, _Enemies;
    readonly Text _TimeText, _AlliesAfloat, _EnemiesAfloat;
    float _BerthWidth = WideBerth;

    public TeamStrip(IElement screen)
    {
        screen.Box("teams").Sized(152, 68).Add(this);
        var outer = Palette.Ink900.WithAlpha(0.74f);
        var inner = Palette.Ink900.WithAlpha(0.88f);
        _Allies = this.Plate(outer, new Contour(5, -Metrics.Rake)).BlendedTo(inner, Blend.Right)
            .At(Anchor.Left, 16, 1, Anchor.Right).Sized(0, Height).AsRow(padding: new Insets(16, 0, 18, 0));
        _Enemies = this.Plate(inner, new Contour(5, 0, Metrics.Rake)).BlendedTo(outer, Blend.Right)
            .At(Anchor.Right, 16, 1, Anchor.Left).Sized(0, Height).AsRow(padding: new Insets(18, 0, 16, 0));

        var keel = this.Plate(Palette.Ink800, new Contour(6, -Metrics.Rake, Metrics.Rake)).BlendedTo(Palette.Ink900)
            .Bordered(Palette.Line.WithAlpha(0.3f)).Stretch();
        _TimeText = keel.Label("", TextStyle.Figure(32)).At(Anchor.Top, 0, 8);
        var count = keel.Row(8).At(Anchor.Bottom, 0, 3);
        _AlliesAfloat = count.Label("", TextStyle.Figure(16), Palette.Ally);
        count.Label("", TextStyle.Small, Palette.TextMid).Says("Game/Hud/Afloat");
        _EnemiesAfloat = count.Label("", TextStyle.Figure(16), Palette.Enemy);
        screen.FollowWidth(FitWidth);
    }

    public string TimeText => _TimeText.Value;
    public (int Allies, int Enemies) Afloat { get; private set; }

    /// <summary>The player's own ship stands next to the clock.</summary>
    public Berth Add(string icon, Side side)
    {
        var berth = new Berth(side is Side.Enemy ? _Enemies : _Allies, icon, side).Sized(_BerthWidth, Height);
        _Berths.Add(berth);
        if (side is Side.Ally)
            berth.RectTransform.Object.SiblingIndex = 0;
        return berth;
    }

    public void ShowTime(float secondsLeft)
    {
        int seconds = (int)Math.Max(secondsLeft, 0);
        _TimeText.Write($"{seconds / 60:00}:{seconds % 60:00}");
    }

    public void ShowAfloat(int allies, int enemies)
    {
        Afloat = (allies, enemies);
        _AlliesAfloat.Write($"{allies}");
        _EnemiesAfloat.Write($"{enemies}");
    }

    void FitWidth(bool isNarrow)
    {
        _BerthWidth = isNarrow ? NarrowBerth : WideBerth;
        foreach (var berth in _Berths)
            berth.Sized(_BerthWidth, Height);
    }

    /// <summary>One ship's place in the strip.</summary>
    public sealed class Berth : Widget
    {
        readonly Side _Side;
        readonly Icon _Icon;
        readonly Bar _Hull;
        readonly Shape _Stroke;

        internal Berth(IElement team, string icon, Side side)
        {
            _Side = side;
            team.Box(icon).Add(this);
            _Icon = this.Icon(icon, 36).At(Anchor.Center, 0, 4);
            _Hull = this.Bar(HudKit.ColorOf(side), 5).At(Anchor.Bottom, 0, 6).Sized(42, 5);
            _Stroke = this.Plate(HudKit.White(0.5f), Contour.Round).Sized(38, 2.5f).Turned(-43);
            if (side is Side.Self)
                this.Icon("triangle", 13, Palette.Self).At(Anchor.Top, 0, 2, Anchor.Center).Turned(180);
            ShowHull(1);
        }

        /// <summary>At 0 the ship is struck through.</summary>
        public void ShowHull(float share)
        {
            _Icon.Color = share > 0 ? HudKit.ColorOf(_Side) : HudKit.White(0.28f);
            _Hull.Shown(share > 0).Value = share;
            _Stroke.Enabled = share <= 0;
        }
    }
}
