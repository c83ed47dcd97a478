/*
 * Builds the common layout of a challenge row and fills it from the values that a derived class
 * hands to Show. The row registers no signals here and looks up no progress, so its content
 * changes when Show is called. Show stores Id and Phase, sets the texts, the bar and the reward
 * cards, picks between the claim button and the claimed mark, and ends in Paint, which takes its
 * opacity and tint from the stored Phase. A click on the claim button passes the stored Id to
 * OnClaimReward.
 */
using TamberLib.Progress.Challenges;
using Zeph.Cards;
using Zeph.Profile.Challenges;

namespace Zeph.Pass.Parts;

/// <summary>How far the player is with a challenge.</summary>
public enum ChallengePhase { Running, Completed, Claimed }

/// <summary>One challenge of the day or of the path: what it asks, how far it is, what it pays, and a place for its buttons.</summary>
public abstract class ChallengeRow : PassWidget
{
    public const float Height = 132;

    const float CardHeight = 96, ActionWidth = 156, ClaimedOpacity = 0.55f;

    /// <summary>In a row narrower than this the description needs the emblem's room.</summary>
    const float MinWidthWithEmblem = 760;

    [Dependency] readonly ChallengeIconConfig _IconsConfig = null!;

    readonly Shape _Plate, _Disc;
    readonly Icon _Emblem;
    readonly CanvasGroup _Lines;
    readonly Text _Description, _Progress;
    readonly Bar _Bar;
    readonly RectTransform _Claimed;

    protected ChallengeRow(IElement parent) : base(parent)
    {
        this.Sized(0, Height).AsRow(18, new Insets(22, 0, 20, 0));
        _Plate = this.Plate(Color.Clear, Metrics.PanelCorner).Shadowed(Shadow.Button).Stretch();
        _Disc = this.Disc(Color.Clear, 60);
        _Emblem = _Disc.Icon("medal", 32);

        _Lines = this.Column(10).Grow().Add(new CanvasGroup());
        var words = _Lines.Row(14, across: Align.End);
        _Description = words.Paragraph("", TextStyle.PanelTitle, Palette.TextHi).Grow();
        _Progress = words.Label("", TextStyle.Figure(16), Palette.TextMid);
        _Bar = _Lines.Bar(Palette.Info, 10);
        Rewards = new RewardCards(this, CardHeight);

        Actions = this.Column().Sized(ActionWidth, 0);
        // Id and OnClaimReward are read at the click, so a reused row reports the challenge it
        // shows at that moment, and without a handler nothing happens.
        ClaimButton = Actions.Button("", () => OnClaimReward?.Invoke(Id), ButtonKind.Primary, "gift").Says("Pass/Claim");
        _Claimed = Actions.Row(8, along: Align.Center);
        _Claimed.Icon("check", 22, Palette.Good);
        _Claimed.Label("", TextStyle.Row, Palette.Good).Says("Pass/Claimed");
        // The emblem sits inside the disc, so hiding the disc removes both. A width of exactly 760
        // still keeps them.
        RectTransform.SizeChanged += () => _Disc.Shown(RectTransform.Size.X >= MinWidthWithEmblem);
    }

    /// <summary>Empty until the row shows a challenge.</summary>
    public string Id { get; private set; } = "";

    public RewardCards Rewards { get; }
    public string Description => _Description.Value;
    public ChallengePhase Phase { get; private set; }
    public Button ClaimButton { get; }

    /// <summary>Gets the challenge's id.</summary>
    public Action<string>? OnClaimReward { get; set; }

    /// <summary>A column in which one button is shown at a time.</summary>
    protected RectTransform Actions { get; }

    /// <summary>
    /// A claim outranks completion: (false, true) gives Claimed, (true, false) gives Completed and
    /// (false, false) gives Running.
    /// </summary>
    public static ChallengePhase PhaseOf(bool completed, bool claimed) => (completed, claimed) switch
    {
        (_, true) => ChallengePhase.Claimed,
        (true, _) => ChallengePhase.Completed,
        _ => ChallengePhase.Running,
    };

    /// <param name="accent">The colour of a challenge that is still running.</param>
    protected void Show(
        ChallengeDef def, int progress, ChallengePhase phase, IReadOnlyList<(string ItemId, int Count)> rewards, Color accent)
    {
        // Must be worked out before Id is overwritten. It limits Snap to a change of challenge;
        // new progress on the same one only sets the bar's value.
        bool isAnother = Id != def.Id;
        Id = def.Id;
        Phase = phase;
        _Description.Describes(def);
        _Progress.SaysProgress(progress, def.CollectAmount);
        _Bar.Value = def.ShareDone(progress);
        if (isAnother)
            _Bar.Snap();
        _Emblem.IconName = _IconsConfig.GetIcon(def.Id);
        Rewards.Show(rewards, phase == ChallengePhase.Claimed ? CardMark.Taken : CardMark.None);
        ClaimButton.Shown(phase == ChallengePhase.Completed);
        _Claimed.Shown(phase == ChallengePhase.Claimed);
        Paint(phase switch
        {
            ChallengePhase.Completed => Palette.Signal,
            ChallengePhase.Claimed => Palette.TextLow,
            _ => accent,
        });
    }

    /// <summary>
    /// Needs Phase to be set already. A completed row mixes 16% of the accent into its plate and
    /// takes an accent border, the others mix in 3%. A claimed row has a plate alpha of 0.92 * 0.55
    /// = 0.506, and its lines fade to 0.55.
    /// </summary>
    void Paint(Color accent)
    {
        bool isDue = Phase == ChallengePhase.Completed;
        float opacity = Phase == ChallengePhase.Claimed ? ClaimedOpacity : 1;
        _Plate.Color = Color.Lerp(Palette.Ink800, accent, isDue ? 0.16f : 0.03f).WithAlpha(0.92f * opacity);
        _Plate.BlendedTo(Palette.Ink850.WithAlpha(0.92f * opacity), Blend.Right);
        _Plate.Bordered(isDue ? accent.WithAlpha(0.7f) : Palette.Line.WithAlpha(0.16f));
        _Disc.Color = accent.WithAlpha(0.16f);
        _Emblem.Color = accent;
        _Bar.Filling.Color = accent;
        _Lines.Alpha = opacity;
    }
}
