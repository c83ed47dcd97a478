using Quill.Signals;
using Quill.UI.Interpolators;
using Zeph.Cards;
using Zeph.Shell.Port;

namespace Zeph.Social.Announcements;

/// <summary>Shows on the home screen who has won what. A click leads to where it can be won.</summary>
public sealed class RewardChatMessageWidget : ScreenWidget
{
    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly RectTransform _ItemContainer;
    readonly Text _UserNameText, _SourceTypeText;
    readonly UIInterpolatorDriver _Fade;
    ItemCardView? _Card;

    public RewardChatMessageWidget(IElement place)
    {
        var plate = place.Plate(Color.Clear, Metrics.IconButtonCorner).AsRow(14, padding: 8).Named("announcement");
        plate.Add(this);
        _ItemContainer = plate.Row();
        _Fade = UIFade.AddTo(plate, Motion.ToastIn);
        var lines = plate.Column(2, along: Align.Center).Grow();
        _UserNameText = lines.Label("", TextStyle.Row, Palette.Ally).Aligned(TextAlign.Left).Shortened();
        _SourceTypeText = lines.Paragraph("");
        plate.AsPortButton().Clicked += OpenSource;
        Connect();
        this.Shown(false);
    }

    /// <summary>The message that is shown.</summary>
    public RewardChatMessage? Message { get; private set; }

    public void Show(RewardChatMessage message)
    {
        Hide(immediate: true);
        Message = message;
        this.Shown(true);
        _Card = _ItemCardViewService.Pop(message.ItemId!, _ItemContainer, count: message.Amount)
            .WithHeight(ItemCardViewService.DefaultSmallHeight);
        _Card.ClickCallback = OpenSource;
        _UserNameText.Literal = message.PlayerNickname ?? "";
        _SourceTypeText.Says(Constants.MenuStringKeys.GetRewardMessageSourceTypeKey(message.SourceType));
        Object.Get<CanvasGroup>()!.BlocksPointer = true;
        _Fade.SetTargetFraction(1);
    }

    public void Hide(bool immediate)
    {
        Message = null;
        if (_Card is null)
            return;
        _Fade.SetTargetFraction(0, PutAway);
        if (immediate)
            _Fade.SnapToTarget();
    }

    void PutAway()
    {
        _ItemCardViewService.Push(_Card!);
        _Card = null;
        this.Shown(false);
    }

    void OpenSource()
    {
        switch (Message?.SourceType)
        {
            case RewardMessageSourceType.Event:
                _SignalBus.FireSignal(new OpenEventPanelSignal());
                break;
            case RewardMessageSourceType.RoulettePremium:
                _SignalBus.FireSignal(new OpenDropRouletteSignal(Constants.DropRouletteSwitcher.ClassifiedDrop));
                break;
            case RewardMessageSourceType.RouletteNormal:
                _SignalBus.FireSignal(new OpenDropRouletteSignal(Constants.DropRouletteSwitcher.StandartDrop));
                break;
            case RewardMessageSourceType.BattlePass:
                _SignalBus.FireSignal(new OpenBattlePassSignal(BattlePassTab.Rewards));
                break;
        }
    }
}
