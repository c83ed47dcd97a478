/*
 * The constructor builds the whole plate once, and the widget is then reused for one unit after
 * another. Initialize starts a new unit, after which UpdateHealth and UpdateBuffs are called
 * repeatedly with its current data. They are tied together by the last shown pair of figures:
 * while it is null, the next health update jumps straight to its values, and afterwards it spares
 * the texts from being rewritten without a change.
 */
using Quill.Protocol;
using Quill.Toolbox;
using Zeph.Core;
using Zeph.Hud.Widgets;
using Zeph.Lifecycle;
using Zeph.UI;

namespace Zeph.Hud.Hull;

/// <summary>How a unit is doing: its name, its hull as a bar and in figures, and an icon for each stat that is modified.</summary>
public sealed class HealthbarWidget : IElement
{
    const float BottomForNormal = 0.66f, TopForCritical = 0.33f;
    const int Compartments = 8;

    /// <summary>
    /// The order of this array is also that of the buff views, which are built from it and later
    /// matched to it by index.
    /// </summary>
    static readonly StatType[] _Stats = Enum.GetValues<StatType>();

    readonly Icon _MainShape;
    readonly Text _CurrentText, _MaxText;
    readonly Bar _HealthBar;
    readonly Shape _GhostBar;
    readonly (RectTransform View, Text Count)[] _Buffs;
    (int Current, int Max)? _Shown;

    /// <param name="isSmall">For a launched unit, and for the allies that an observer chooses from.</param>
    public HealthbarWidget(IElement parent, float width, bool isSmall = false)
    {
        Plate = parent.Plate(Palette.Ink900.WithAlpha(0.74f), isSmall ? 10 : 14).BlendedTo(Palette.Ink900.WithAlpha(0.86f))
            .Bordered(HudKit.White(0.16f), 1.5f).Shadowed(Shadow.Button).Sized(width, isSmall ? 64 : 108)
            .AsRow(14, new Insets(16, 0)).Named("hull");
        _MainShape = this.Icon("", isSmall ? 44 : 70);
        Rows = this.Column(5).Grow();
        var head = Rows.Row(8);
        Name = head.Label("", new TextStyle(isSmall ? 16 : 20, FontWeight.SemiBold));
        var buffs = head.Row(6).Grow();
        _Buffs = [.. _Stats.Select(stat => BuildBuff(buffs, stat))];
        var figures = head.Row(8).Add(new KeepsSides());
        _CurrentText = figures.Label("", TextStyle.Figure(isSmall ? 16 : 24));
        _MaxText = figures.Row(padding: new Insets(0, 5, 0, 0)).Shown(!isSmall)
            .Label("", TextStyle.Label with { LineHeight = 1 }, Palette.TextMid);

        float height = isSmall ? 10 : 18;
        _HealthBar = Rows.Bar(Palette.Good, height, showsLoss: true);
        _GhostBar = _HealthBar.Plate(HudKit.White(0.4f), _HealthBar.Filling.Contour).Stretch();
        // As the first sibling, the paler bar is drawn behind the filling, so it shows only where
        // it reaches further than the filling does.
        _GhostBar.Object.SiblingIndex = 0;
        // Eight compartments need seven dividers, at 1/8 to 7/8 of the bar. Both anchors are set
        // to the same point, so a divider keeps its share of the width when the bar grows.
        for (int i = 1; i < Compartments; i++)
        {
            var bulkhead = _HealthBar.Plate(Palette.Abyss.WithAlpha(0.4f)).Sized(1.5f, height).RectTransform;
            var place = new Vector2((float)i / Compartments, 0.5f);
            bulkhead.AnchorMin = place;
            bulkhead.AnchorMax = place;
        }
    }

    public RectTransform RectTransform => Plate.RectTransform;
    public Shape Plate { get; }
    public Text Name { get; }

    /// <summary>The column of name and bar; a submarine's oxygen is a further row in it.</summary>
    public RectTransform Rows { get; }
    public string CurrentText => _CurrentText.Value;

    /// <summary>
    /// The cases are tested from the top, so the higher bound must stay first. A share of 0.7 gives
    /// Good, 0.5 and exactly 0.33 give Warn, and 0.2 gives Bad.
    /// </summary>
    public static Color ChooseBarColor(float share) => share switch
    {
        >= BottomForNormal => Palette.Good,
        >= TopForCritical => Palette.Warn,
        _ => Palette.Bad,
    };

    public void Initialize(string icon)
    {
        _MainShape.IconName = icon;
        _HealthBar.Fill = 1;
        // Null marks the next health update as the first for this unit, which also forces its
        // figures to be written.
        _Shown = null;
        foreach (var buff in _Buffs)
            buff.View.Shown(false);
    }

    /// <summary>Behind the bar a paler one shows what the room has confirmed so far.</summary>
    public void UpdateHealth(in HealthData health)
    {
        // Without a maximum there is no share to divide out. The widget stays as it is, and the
        // first update is still to come.
        if (health.MaxHealth <= 0)
            return;
        float confirmed = health.HealthApproved / health.MaxHealth;
        _HealthBar.Value = health.RawHealth / health.MaxHealth;
        _GhostBar.Fill = Motion.Chase(_GhostBar.Fill, confirmed, Clock.Current.RealDeltaTime);
        // A unit that was hurt before it came into view must not seem to lose its health now.
        if (_Shown is null)
        {
            _HealthBar.Snap();
            _GhostBar.Fill = confirmed;
        }

        // The colour comes from the filling's own Fill, not from the new share, so this has to
        // follow the snap above.
        var color = ChooseBarColor(_HealthBar.Filling.Fill);
        _MainShape.Color = color;
        _HealthBar.Filling.Color = color;

        int max = Maths.RoundToInt(health.MaxHealth);
        // Rounding up keeps a unit with 0.4 health at 1 instead of 0. The upper limit matters for
        // fractions: a maximum of 100.4 rounds to 100, while full health would round up to 101.
        int current = Math.Clamp(Maths.CeilToInt(health.RawHealth), 0, max);
        // Only the texts depend on whole numbers. Bars and colours must be handled before this
        // return, since they can change while the figures stay the same.
        if (_Shown == (current, max))
            return;
        _Shown = (current, max);
        _CurrentText.Value = current.ToSpacedString();
        _MaxText.Value = "/ " + max.ToSpacedString();
    }

    public void UpdateBuffs(Buffer<StatModificationElement> modifications)
    {
        for (int i = 0; i < _Stats.Length; i++)
        {
            // Each stat scans the whole buffer for its own entries. None hides the icon, one shows
            // it alone, and three show it with a "3".
            int count = 0;
            foreach (var modification in modifications)
                count += modification.StatType == _Stats[i] ? 1 : 0;
            _Buffs[i].View.Shown(count > 0);
            _Buffs[i].Count.Shown(count > 1).Write($"{count}");
        }
    }

    static (RectTransform View, Text Count) BuildBuff(IElement row, StatType stat)
    {
        var view = row.Row(1, across: Align.End).Named($"{stat}").Shown(false);
        view.Icon(GameIcons.Of(stat), 19, Palette.Info);
        return (view, view.Label("", TextStyle.Tiny));
    }
}
