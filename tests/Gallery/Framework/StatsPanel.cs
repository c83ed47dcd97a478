/*
 * Shows the numbers of a StatsController as a table of raw value, buffed value and change, and
 * lets buffs be added to or removed from the chosen one. The constructor builds the fixed parts,
 * and Show then fills the table and must run before a button or key is used, because their actions
 * read the controller and the chosen stat. AddRow subscribes each row to its stat's reactive
 * value, so a buff reaches the table through that event, while Add, Remove and a new choice call
 * ShowBuffs to rebuild the strip below. The order of _Shown is the order of the rows, which is how
 * a chosen row leads back to its stat.
 */
using System.Text.RegularExpressions;
using Quill.Stats;
using Quill.Toolbox;
using Vantor.Controls;
using Vantor.Interface;
using Zeph.Items.Stats;

namespace Zeph.Gallery.Framework;

/// <summary>The numbers of a stats controller, which follow its reactive values, and the buffs of the selected one.</summary>
sealed class StatsPanel
{
    /// <summary>
    /// Shared by the head and the rows, so that the three columns of figures line up.
    /// </summary>
    const float FigureWidth = 96;

    readonly ScrollView _Table;
    readonly ToggleGroup _Rows;
    readonly Text _BuffsTitle;
    readonly RectTransform _Buffs;
    /// <summary>
    /// Filled by Control and read by FollowKeys, so a button made through Control also answers to
    /// its key.
    /// </summary>
    readonly List<(Key Key, Button Button)> _Controls = [];
    readonly Button _Replace, _Remove;
    StatsController _Controller = null!;
    StatBase[] _Shown = [];
    /// <summary>
    /// One delegate that gathers an unsubscribe step per row. Show invokes it before it clears the
    /// table.
    /// </summary>
    Action? _StopFollowing;

    public StatsPanel(Shape panel)
    {
        panel.AsColumn(12, new Insets(12, 20, 12, 24));
        var head = panel.Row(16, new Insets(14, 0));
        head.Label("Stats", TextStyle.PanelTitle).Grow();
        foreach (var column in (string[])["Raw", "Buffed", "Change"])
            head.Label(column, TextStyle.Small, Palette.TextLow).Aligned(TextAlign.Right).Sized(FigureWidth, 0);
        _Table = panel.Scroll().Grow();
        _Rows = _Table.Content.AsColumn(2, new Insets(0, 2)).Add(new ToggleGroup());
        // ShowBuffs indexes _Shown, so this handler relies on Show having run before a row
        // changes.
        _Rows.Changed += _ => ShowBuffs();

        var foot = panel.Column(16, new Insets(12, 0));
        foot.Divider();
        var title = foot.Row().Sized(0, 46);
        _BuffsTitle = title.Label("", TextStyle.Row).Shortened().Grow();
        // Last throws on an empty sequence, which is why ShowBuffs makes this button interactable
        // only while there is a buff to remove.
        _Remove = Control(title, Key.Digit4, "Remove last", ButtonKind.Quiet, () => Remove(ChosenBuffs.Last()));
        _Buffs = foot.Scroll(Axis.Horizontal).Sized(0, 56).Content.AsRow(8, across: Align.Start);
        var buttons = foot.Row(12);
        // IsWhole is read at the click and not here, so the kind of buff fits the stat that is
        // chosen then.
        Control(buttons, Key.Digit1, "Add 5", ButtonKind.Secondary,
            () => Add(IsWhole ? new IntAbsoluteBuff(5) : new AbsoluteBuff(5))).Grow();
        Control(buttons, Key.Digit2, "Add 10 %", ButtonKind.Secondary,
            () => Add(IsWhole ? new IntPercentageBuff(0.1f) : new PercentageBuff(0.1f))).Grow();
        _Replace = Control(buttons, Key.Digit3, "Replace by 7", ButtonKind.Secondary, () => Add(new ReplacingBuff(7))).Grow();
    }

    /// <summary>
    /// Row index and array index are the same because Show adds the rows in the order of _Shown.
    /// With an empty _Shown this throws.
    /// </summary>
    StatBase Chosen => _Shown[_Rows.Chosen];
    bool IsWhole => Chosen is Stat<int>;
    /// <summary>
    /// Buffs that are not a BuffValue&lt;float&gt; are left out, so they neither appear in the
    /// strip nor count for "Remove last".
    /// </summary>
    IEnumerable<BuffValue<float>> ChosenBuffs => Chosen.Buffs.OfType<BuffValue<float>>();

    /// <summary>"BaseDetectionDistance" as "Base detection distance".</summary>
    public static string InWords(string id) => Regex.Replace(id, @"\B[A-Z]", capital => " " + capital.Value.ToLowerInvariant());

    /// <summary>Lists the numbers that the ship's file sets, health first, and its level as an example of a whole number.</summary>
    public void Show(StatsController controller)
    {
        // Taken from the old array before it is replaced, so the same stat can stay chosen under
        // another controller. On the first call the array is empty and the id is null.
        var chosenId = _Shown.ElementAtOrDefault(_Rows.Chosen)?.Id;
        _StopFollowing?.Invoke();
        _StopFollowing = null;
        _Controller = controller;
        // False sorts before true, so health comes first, and OrderBy is stable, so the others
        // keep the controller's order. Float stats with a raw value of zero are dropped, while the
        // level is taken by its id whatever its value.
        _Shown =
        [
            .. controller.Stats.OfType<Stat<float>>().Where(stat => stat.RawValue != 0).OrderBy(stat => stat.Id != PawnStatId.Health),
            .. controller.Stats.Where(stat => stat.Id == PawnStatId.Level),
        ];

        _Table.Content.ClearChildren(immediate: true);
        foreach (var stat in _Shown)
        {
            if (stat is Stat<int> whole)
                AddRow(whole);
            else
                AddRow((Stat<float>)stat);
        }

        // FindIndex gives -1 when the earlier stat is missing, which Max turns into the first row.
        // The choice is made without the event, so ShowBuffs is called by hand.
        _Rows.ChooseWithoutEvent(Math.Max(0, Array.FindIndex(_Shown, stat => stat.Id == chosenId)));
        ShowBuffs();
    }

    /// <summary>
    /// Needs a call in each frame in which keys should count, and only after Show, since the clicks
    /// act on the chosen stat.
    /// </summary>
    public void FollowKeys(Input input)
    {
        foreach (var (key, button) in _Controls)
        {
            if (input[key].WasTyped)
                button.Click();
        }
    }

    /// <summary>
    /// Zero is written directly, which also covers negative zero. A hyphen becomes a true minus
    /// sign.
    /// </summary>
    static string Written(float value) => value == 0 ? "0" : value.ToSpacedString().Replace('-', '−');

    /// <summary>
    /// Percentages are stored as fractions: 0.1 is multiplied by 100 and reads "+10 %". A
    /// replacement gets "=" because it sets the number instead of adding to it.
    /// </summary>
    static string Describe(BuffValue<float> buff) => buff.BuffType switch
    {
        BuffValueType.NumericPercentage => $"+{Written(buff.Value * 100)} %",
        BuffValueType.NumericReplacing => $"= {Written(buff.Value)}",
        _ => $"+{Written(buff.Value)}",
    };

    Button Control(RectTransform parent, Key key, string label, ButtonKind kind, Action clicked)
    {
        // The cap shows the distance from Digit0, so Digit4 gives "4". This holds for digit keys
        // only.
        var button = parent.Button(label, clicked, kind, height: kind == ButtonKind.Quiet ? 46 : 56).WithKey($"{key - Key.Digit0}");
        _Controls.Add((key, button));
        return button;
    }

    /// <summary>
    /// Adds one row and keeps it current. The raw value is read once here, so later changes are
    /// measured against the number that the row displays.
    /// </summary>
    void AddRow<T>(Stat<T> stat) where T : INumber<T>
    {
        var raw = float.CreateTruncating(stat.RawValue);
        var row = _Rows.ListRow(_Rows, 48);
        row.Label(InWords(stat.Id)).Shortened().Grow();
        row.Label(Written(raw), TextStyle.Figure(18), Palette.TextMid).Aligned(TextAlign.Right).Sized(FigureWidth, 0);
        var buffed = row.Label("", TextStyle.Figure(18)).Aligned(TextAlign.Right).Sized(FigureWidth, 0);
        var change = row.Box().Sized(FigureWidth, 26);

        // Fills the row with the present value, then subscribes for later ones.
        Follow(stat.BuffedValue);
        stat.ReactiveBuffedValue.OnChange += Follow;
        // The lambda holds this row's stat and its Follow. Both uses of Follow share one closure,
        // so the delegates are equal and the removal finds the one that was added.
        _StopFollowing += () => stat.ReactiveBuffedValue.OnChange -= Follow;

        // With a raw value of 100 and a buffed value of 110 the chip reads "+10". A negative
        // difference gets its sign from Written, so only a positive one needs a prefix.
        void Follow(T value)
        {
            var difference = float.CreateTruncating(value) - raw;
            buffed.Value = Written(float.CreateTruncating(value));
            // Removes the previous chip, or they would pile up with each change. With no
            // difference the box stays empty but keeps its width.
            change.ClearChildren(immediate: true);

            // The record does not say whether more is better, so the chip stays neutral.
            if (difference != 0)
                change.Chip((difference > 0 ? "+" : "") + Written(difference), Palette.Info, FigureWidth);
        }
    }

    /// <summary>
    /// Changes the controller only. The row follows through its reactive value, and the strip has
    /// no such link, hence ShowBuffs.
    /// </summary>
    void Add(BuffValue buff)
    {
        _Controller.AddBuffToStat(Chosen.Id, buff);
        ShowBuffs();
    }

    void Remove(BuffValue buff)
    {
        _Controller.RemoveBuffFromStat(Chosen.Id, buff);
        ShowBuffs();
    }

    /// <summary>
    /// Rebuilds title, buttons and strip from the chosen stat. It has to run after each change of
    /// the choice or of the buffs.
    /// </summary>
    void ShowBuffs()
    {
        _BuffsTitle.Value = $"Buffs on {InWords(Chosen.Id).ToLowerInvariant()}";
        _Replace.Interactable = !IsWhole;
        _Remove.Interactable = ChosenBuffs.Any();
        _Buffs.ClearChildren(immediate: true);
        foreach (var buff in ChosenBuffs)
            _Buffs.Button(Describe(buff), () => Remove(buff), icon: "close", height: 40);
        if (!ChosenBuffs.Any())
            _Buffs.Label("None yet. Numbers count first, then percentages; a replacement wins.", TextStyle.Body, Palette.TextLow)
                .Sized(0, 40);
    }
}
