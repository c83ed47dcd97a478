using Quill.Toolbox;
using Zeph.Hud.Widgets;
using Zeph.Localization;
using Zeph.UI;

namespace Zeph.Hud.Teams;

/// <summary>Both teams by name, with what each player has done so far. It is shown while its key is held.</summary>
public sealed class TeamBoard : Widget
{
    const float TeamWidth = 604, SunkWidth = 56, DamageWidth = 88;

    readonly RectTransform _Allies, _Enemies;

    public TeamBoard(IElement parent)
    {
        parent.Panel(0.92f).AsRow(40, padding: 24, across: Align.Start).Named("team board").Add(this);
        _Allies = BuildTeam("Game/Hud/Allies", Palette.Ally);
        _Enemies = BuildTeam("Game/Hud/Enemies", Palette.Enemy);
    }

    public Line Add(BattleShip ship) => new(ship.Side is Side.Enemy ? _Enemies : _Allies, ship);

    RectTransform BuildTeam(string titleKey, Color color)
    {
        var team = this.Column(4).Sized(TeamWidth, 0);
        var head = team.Row(16, new Insets(12, 0, 12, 4));
        head.Label("", TextStyle.PanelTitle, color).Says(titleKey).Grow();
        head.Label("", TextStyle.SmallLabel, Palette.TextLow).Says("Game/Hud/Sunk").Sized(SunkWidth, 0).Aligned(TextAlign.Right);
        head.Label("", TextStyle.SmallLabel, Palette.TextLow).Says("Game/Hud/Damage").Sized(DamageWidth, 0).Aligned(TextAlign.Right);
        team.Divider();
        return team;
    }

    /// <summary>A player's line.</summary>
    public sealed class Line
    {
        readonly CanvasGroup _Group;
        readonly Bar _Hull;
        readonly Text _Name, _Sunk, _Damage;
        readonly BattleShip _Ship;
        int _ShownDamage = -1;

        internal Line(IElement team, BattleShip ship)
        {
            _Ship = ship;
            var color = HudKit.ColorOf(ship.Side);
            var back = ship.Side is Side.Self ? Palette.Signal.WithAlpha(0.12f) : Color.Clear;
            var row = team.Plate(back, Metrics.ButtonCorner).Sized(0, 60).AsRow(16, new Insets(12, 0));
            _Group = row.Add(new CanvasGroup());
            row.Icon(GameIcons.OfItem(ship.ItemId), 40, color);
            var names = row.Column().Grow();
            _Name = names.Label("", TextStyle.Row).Shortened();
            names.Label("", TextStyle.Small, Palette.TextMid).Literal = HudKit.NameOfItem(ship.ItemId);
            _Hull = row.Bar(color, 8).Sized(92, 8);
            _Sunk = row.Label("", TextStyle.Figure(18)).Sized(SunkWidth, 0).Aligned(TextAlign.Right);
            _Damage = row.Label("", TextStyle.Figure(18)).Sized(DamageWidth, 0).Aligned(TextAlign.Right);
        }

        public void Show(float hull, int shipsSunk, int damage)
        {
            _Group.Alpha = hull > 0 ? 1 : HudKit.SunkOpacity;
            _Name.Literal = _Ship.Captain.Nickname;
            _Hull.Value = hull;
            _Sunk.Write($"{shipsSunk}");
            if (damage != _ShownDamage)
                _Damage.Value = damage.ToSpacedString();
            _ShownDamage = damage;
        }
    }
}
