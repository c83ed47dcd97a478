/*
 * Displays the rewards of one level of the battle pass and reports clicks on them. Setup binds the
 * widget to a level and may be called again for another one, with the cards exchanged through
 * ItemCardViewService. Whether the level is reached is not worked out here:
 * BattlePassRewardLineWidget sets it through SetComplete as the line moves. Refresh combines that
 * with what BattlePassService says about claims, and sets the card marks, the light, the claim
 * button and the lock. Clicks leave as events, so claiming is up to the listener.
 */
using Quill.UI.Interpolators;
using TamberLib.Progress.BattlePass;
using Zeph.Cards;
using Zeph.Pass.Parts;
using Zeph.Profile.Inventory;

namespace Zeph.Pass.Track;

/// <summary>One level of the track, from top to bottom: the pass it needs, its cards, its number on the line, and its button.</summary>
public sealed class BattlePassRewardLevelWidget : PassWidget
{
    /// <summary>From the top of a level to the middle of the line.</summary>
    public const float LineFromTop = 270;

    /// <summary>
    /// These fit together with LineFromTop: the cards run from 48 + 4 = 52 to 228, the node from
    /// 270 - 24 = 246 to 294, and the foot starts at 304. Changing one can make its neighbours
    /// overlap.
    /// </summary>
    const float HeadHeight = 48, CardHeight = 176, NodeSize = 48, FootFromTop = 304;

    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;

    readonly List<ItemCardView> _Cards = [];
    readonly Shape _Light;
    readonly Icon _TypeIcon;
    readonly Text _TypeText, _Tag;
    readonly RectTransform _CardRow, _NeedsPass;
    readonly LevelHexagon _Node;
    readonly UIInterpolatorAnimator _Pop;
    /// <summary>
    /// Null until Setup, so Level must not be read before it.
    /// </summary>
    BattlePassLevelDef _Def = null!;

    public BattlePassRewardLevelWidget(IElement parent) : base(parent)
    {
        _Light = this.Plate(Palette.Signal.WithAlpha(0.05f), Metrics.PanelCorner).BlendedTo(Palette.Signal.WithAlpha(0.16f))
            .Bordered(Palette.Signal.WithAlpha(0.35f)).Stretch(new Insets(1, 8, 1, 14));
        var head = this.Row(6, new Insets(14, 10, 14, 0)).Along(Anchor.Top, HeadHeight);
        _TypeIcon = head.Icon("pass", 18);
        _TypeText = head.Label("", TextStyle.Label).Grow();
        _TypeText.Overflow = TextOverflow.Shrink;
        _Tag = head.Label("", TextStyle.SmallLabel, Palette.TextMid);
        _CardRow = this.Row(TrackGeometry.ItemSpacing, along: Align.Center).Along(Anchor.Top, CardHeight, HeadHeight + 4);
        _Node = new LevelHexagon(this, NodeSize).At(Anchor.Top, 0, LineFromTop, pivot: Anchor.Center);
        _Pop = UIInterpolatorAnimator.AddSwell(_Node, 1.5f);

        ClaimButton = this.Button("", () => OnClaimButtonClick?.Invoke(this), icon: "gift", height: 46).Says("Pass/Claim")
            .At(Anchor.Top, 0, FootFromTop).Sized(TrackGeometry.RewardWidth - 20, 46);
        _NeedsPass = this.Box("locked").Sized(46).At(Anchor.Top, 0, FootFromTop).CatchingPointer().WithHint("Pass/NeedsPass");
        _NeedsPass.Icon("lock", 20, Palette.TextLow);
    }

    public event Action<BattlePassRewardLevelWidget>? OnClaimButtonClick;
    public event Action<BattlePassRewardDef>? OnCardClick;

    public int Level => _Def.Level;

    /// <summary>All of one type, and claimed together.</summary>
    public IReadOnlyList<BattlePassRewardDef> Rewards { get; private set; } = [];

    public Button ClaimButton { get; }

    /// <summary>Whether the line has passed it.</summary>
    public bool Complete => _Node.IsLit;

    /// <summary>
    /// True for an empty list too, which is why Refresh leaves early when there are no rewards.
    /// </summary>
    public bool Claimed => Rewards.All(reward => _Pass.RewardCollected(reward.Id));
    /// <summary>
    /// Being reached is not enough: the pass must also allow a claim for at least one of the
    /// rewards.
    /// </summary>
    public bool CanBeClaimed => Complete && Rewards.Any(reward => _Pass.CanClaimReward(reward, Level));

    public void Setup(BattlePassLevelDef def, IReadOnlyList<BattlePassRewardDef> rewards)
    {
        _Def = def;
        Rewards = rewards;
        _Node.Number.Value = $"{def.Level}";
        // A reused widget may still be lit from its former level. Starting unlit lets the line
        // find the difference and call SetComplete.
        _Node.IsLit = false;

        // Needs at least one reward and throws on an empty list. The first one speaks for the
        // level, since its rewards share a type.
        var type = rewards[0].Type;
        _TypeIcon.IconName = PassKit.IconOf(type);
        _TypeIcon.Color = PassKit.ColorOf(type);
        _TypeText.Says("Pass/Track/" + type).Color = PassKit.ColorOf(type);
        bool isTagged = def.Tag is BattlePassRewardTag.Starter or BattlePassRewardTag.Epic or BattlePassRewardTag.Ultimate;
        if (_Tag.Shown(isTagged).Object.Active)
            _Tag.Says("Pass/Tag/" + def.Tag);

        // The old cards go back before new ones are taken. Select pairs cards and rewards by
        // position, so _Cards has to keep the order of Rewards.
        _ItemCardViewService.PushAll(_Cards);
        foreach (var reward in rewards)
        {
            var card = _ItemCardViewService.Pop(reward.ItemId, _CardRow, count: reward.Count, immediateSetup: false)
                .Sized(TrackGeometry.CardWidth(_ShipService.CheckCompatability(reward.ItemId)), CardHeight);
            card.ClickCallback = () => OnCardClick?.Invoke(reward);
            _Cards.Add(card);
        }

        Refresh();
    }

    public void SetComplete(bool complete, bool celebrate)
    {
        _Node.IsLit = complete;
        if (complete && celebrate)
            _Pop.Play();
        // CanBeClaimed depends on the node, so the light and the button have to follow its change.
        Refresh();
    }

    /// <summary>
    /// Null takes the selection off the cards. A reward of another level does the same, which lets
    /// the track pass one choice to every level.
    /// </summary>
    public void Select(BattlePassRewardDef? chosen)
    {
        foreach (var (card, reward) in _Cards.Zip(Rewards))
            card.Select(reward == chosen);
    }

    public override void Refresh()
    {
        if (Rewards.Count == 0)
            return;
        bool isClaimed = Claimed;
        bool isDue = CanBeClaimed;
        var mark = isClaimed ? CardMark.Taken : CardMark.None;
        // Touches just the cards whose mark differs, so a repeated refresh sets nothing on them.
        foreach (var card in _Cards.Where(card => card.Mark != mark))
            card.Mark = mark;
        _Light.Shown(isDue);
        ClaimButton.Shown(isDue);
        // Does not ask whether the line has got here, so the lock can also appear on a level still
        // ahead.
        _NeedsPass.Shown(!isClaimed && !_Pass.CanClaimReward(Rewards[0], Level));
    }
}
