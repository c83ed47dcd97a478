/*
 * Builds one row of a team's table, and the column heads that go with it. The constructor lays out
 * everything that stays fixed, such as the place, the stripe and the badge's shape, and leaves the
 * rest empty. Setup then writes a player's figures and may run again at any time, so it sets both
 * cases of each look instead of relying on what the row showed before.
 */
using Quill.Toolbox;
using Zeph.Hud.Widgets;
using Zeph.Localization;

namespace Zeph.Hud.Results;

/// <summary>A row of a team's table: who sailed what, what is left of it, and what they achieved.</summary>
public sealed class TeamMemberResultWidget : IElement
{
    public const float Spacing = 16;
    /// <summary>
    /// Used by the constructor and by BuildHeads alike; a column that is moved or resized must
    /// change in both, or heads and figures drift apart.
    /// </summary>
    const float RankWidth = 64, HullWidth = 124, CountWidth = 88, DamageWidth = 124;

    readonly Shape _Back, _Badge, _Hull;
    readonly Icon _Class;
    readonly Text _Nickname, _ShipName, _Rank, _ShipKills, _AssistShipKills, _PawnKills, _Damage;
    readonly RectTransform _Sunk, _Afloat;
    readonly CanvasGroup _Content;
    /// <summary>
    /// Kept because Setup paints over it in the player's own row and needs it for the others.
    /// </summary>
    readonly Color _Stripe;

    public TeamMemberResultWidget(IElement table, int place, Side team)
    {
        // Odd places get a faint tint and even ones none: 1 and 3 are striped, 2 and 4 clear.
        _Stripe = Palette.Line.WithAlpha(place % 2 == 1 ? 0.045f : 0);
        _Back = table.Plate(_Stripe, Metrics.ButtonCorner).Sized(0, 57);
        Group = _Back.Add(new CanvasGroup());
        var row = _Back.Row(Spacing, Padding).Stretch();
        // Sits on the row inside the plate, so dimming a sunk ship leaves the stripe as it is.
        // Group covers the plate too and is not touched by Setup, so a caller can fade the whole
        // row with it.
        _Content = row.Add(new CanvasGroup());
        row.Label($"{place}", TextStyle.Figure(18), Palette.TextLow).Sized(16, 0);
        var mark = row.Box("mark").Sized(42);
        // Turned by 45 degrees, a square of 31 becomes a diamond about 44 across, close to the
        // disc of 38 in weight. The icon is added to the mark, not the badge, and so stays
        // upright.
        _Badge = team is Side.Enemy ? mark.Plate(Color.Clear, 3).Sized(31).Turned(45) : mark.Disc(Color.Clear, 38);
        _Class = mark.Icon("", 24);
        var names = row.Column(along: Align.Center).Grow();
        _Nickname = names.Label("", TextStyle.Row with { LineHeight = 1.25f }).Shortened();
        _ShipName = names.Label("", TextStyle.Small with { LineHeight = 1.25f }, Palette.TextMid).Shortened();
        _Rank = row.Label("", TextStyle.Figure(18), Palette.TextMid).Sized(RankWidth, 0);

        var state = row.Box("hull").Sized(HullWidth, 24);
        var track = state.Plate(Palette.Line.WithAlpha(0.15f), Contour.Raked(1)).At(Anchor.Left).Sized(112, 8);
        // The hull bar is a child of this track, so hiding the track hides both. The sunk label
        // takes the same place, and Setup shows one of the two.
        _Afloat = track.RectTransform;
        _Hull = track.Plate(Color.Clear, track.Contour).Stretch();
        _Sunk = state.Row(6).At(Anchor.Left);
        _Sunk.Icon("sinking", 22, Palette.TextMid);
        _Sunk.Label("", TextStyle.Body, Palette.TextMid).Says("Game/Result/ShipSunk");

        _ShipKills = BuildFigure(row, CountWidth);
        _AssistShipKills = BuildFigure(row, CountWidth);
        _PawnKills = BuildFigure(row, CountWidth);
        _Damage = BuildFigure(row, DamageWidth);
    }

    public static Insets Padding => new(18, 0, 28, 0);
    public RectTransform RectTransform => _Back.RectTransform;
    public CanvasGroup Group { get; }

    /// <summary>Adds the heads of the columns to a row with the same spacing and padding.</summary>
    public static void BuildHeads(IElement row)
    {
        Head("Rank", RankWidth, TextAlign.Start);
        Head("Hull", HullWidth, TextAlign.Start);
        Head("ShipKills", CountWidth, TextAlign.Right);
        Head("ShipAssistKills", CountWidth, TextAlign.Right);
        Head("PawnKills", CountWidth, TextAlign.Right);
        Head("Damage", DamageWidth, TextAlign.Right);

        void Head(string name, float width, TextAlign align) =>
            row.Label("", TextStyle.SmallLabel, Palette.TextLow).Says("Game/Result/" + name).Sized(width, 0).Aligned(align);
    }

    public void Setup(ResultWidgetPlayerData player)
    {
        bool isOwn = player.Side is Side.Self;
        bool isAfloat = player.Hull > 0;
        var color = HudKit.ColorOf(player.Side);
        _Back.Color = isOwn ? Palette.Signal.WithAlpha(0.13f) : _Stripe;
        _Back.Bordered(Palette.Signal.WithAlpha(isOwn ? 0.55f : 0), 1.5f);
        // The player's own row stays at full strength even when their ship is sunk.
        _Content.Alpha = isAfloat || isOwn ? 1 : HudKit.SunkOpacity;
        _Badge.Bordered(color, 2).Color = color.WithAlpha(0.16f);
        _Class.IconName = player.Shape;
        _Class.Color = color;
        _Hull.Color = color;
        _Nickname.Literal = player.Nickname;
        _Nickname.Color = isOwn ? Palette.Signal : Palette.TextHi;
        // Comes after the nickname's colour is set, since it copies it. Damage therefore never
        // turns grey at zero, unlike the counts below.
        _Damage.Color = _Nickname.Color;
        _ShipName.Literal = player.ShipName;
        _Rank.Write($"{player.ItemRank:0.00}");
        _Hull.Fill = player.Hull;
        _Afloat.Shown(isAfloat);
        _Sunk.Shown(!isAfloat);
        ShowCount(_ShipKills, player.ShipKills);
        ShowCount(_AssistShipKills, player.AssistShipKills);
        ShowCount(_PawnKills, player.PawnKills);
        _Damage.Value = player.Damage.ToSpacedString();
    }

    static Text BuildFigure(IElement row, float width) => row.Label("", TextStyle.Figure(20)).Sized(width, 0).Aligned(TextAlign.Right);

    static void ShowCount(Text label, int count)
    {
        label.Value = count.ToSpacedString();
        label.Color = count > 0 ? Palette.TextHi : Palette.TextLow;
    }
}
