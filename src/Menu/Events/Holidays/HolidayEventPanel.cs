using Quill.Toolbox;
using TamberLib;
using TamberLib.Progress.HolidayEvents;
using Zeph.Cards;
using Zeph.Profile.Inventory;
using Zeph.Shell;
using Zeph.UI.Timers;
using static Zeph.Localization.Constants;

namespace Zeph.Events.Holidays;

public sealed class HolidayEventUIState() : UIState(typeof(HolidayEventPanel)), ICoveringUIState;

/// <summary>The screen of a holiday: its ship, the sources of tokens, the track of its rewards, and one button for the next step.</summary>
public sealed class HolidayEventPanel : MenuPanel
{
    const float SideWidth = 348, FootHeight = 400;

    [Dependency] readonly HolidayEventService _HolidayEventService = null!;
    [Dependency] readonly MenuHolidayEventService _Service = null!;
    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly UIIconsProviderService _Icons = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly ILocalization _Localization = null!;

    string _ShownEventId = "";
    Shape _Aura = null!;
    Sunburst _Rays = null!;
    ItemPicture _Ship = null!;
    Countdown _Countdown = null!;
    Text _Header = null!, _ShipName = null!, _About = null!, _Description = null!, _GetPoints = null!, _Tokens = null!, _Advice = null!;
    Text _PaidOut = null!;

    public EventProgressWidget EventProgressWidget { get; private set; } = null!;
    public FreeEventPointWidget FreeEventPointWidget { get; private set; } = null!;
    public Button AddEventProgressButton { get; private set; } = null!;
    public Button ClaimRewardButton { get; private set; } = null!;
    public Button ToShipButton { get; private set; } = null!;

    /// <param name="force">Fills the bar at once instead of gradually.</param>
    public void Refresh(bool force = false)
    {
        if (_HolidayEventService.CurrentEvent is not { } holiday)
        {
            _Header.Says("Menu/BaseEvent/EventPanel/NoEvent");
            return;
        }

        if (holiday.Id != _ShownEventId)
            Dress(holiday);
        string tokenId = _HolidayEventService.GetEventCurrencyItemTypeNameKey();
        string tokenName = _Localization.Get(SharedStringKeys.GetItemNameKey(tokenId));
        bool isCompleted = _HolidayEventService.EventIsCompleted;
        _About.Shown(!isCompleted);
        _Description.Says(isCompleted ? "Menu/BaseEvent/EventPanel/EventCompleted" : MenuStringKeys.EventDescriptionKey, tokenName);
        _GetPoints.Shown(!isCompleted).Says(MenuStringKeys.GetPointsDescriptionKey, tokenName, holiday.DailyShipWinPoints);
        _Tokens.Value = _TextIcons.Price(tokenId, _HolidayEventService.AvailableEventPoints);
        _Countdown.CountDownTo(holiday.EndTime);
        FreeEventPointWidget.Shown(!isCompleted && _HolidayEventService.FreePointsTime < holiday.EndTime)
            .Refresh(_HolidayEventService, tokenName);
        EventProgressWidget.Refresh(_HolidayEventService, force);
        if (!isCompleted && _HolidayEventService.GetMainRewardDef() is { } ship)
        {
            _Header.Says(MenuStringKeys.GetEventPanelHeader(holiday.Type), _ShipName.Value);
            _PaidOut.SaysIfPaidOut(ship.ItemId, ship.Count, _InventoryService, _TextIcons);
        }
        else
        {
            _Header.Says(MenuStringKeys.GetPreviewEventName(holiday.Type));
            _PaidOut.Shown(false);
        }

        bool hadFocus = AddEventProgressButton.IsSelected;
        bool canAdd = _HolidayEventService.AvailableEventPoints > 0 && !isCompleted;
        int claimable = canAdd ? 0 : _HolidayEventService.ClaimableCosts.Count;
        AddEventProgressButton.Shown(canAdd)
            .Says(MenuStringKeys.UseEventPointsKey, tokenName, _HolidayEventService.AvailableEventPoints.ToSpacedString());
        ClaimRewardButton.Shown(claimable > 0)
            .Says(claimable == 1 ? "Menu/BaseEvent/EventPanel/ClaimOne" : "Menu/BaseEvent/EventPanel/ClaimMany", claimable);
        ToShipButton.Shown(isCompleted && _HolidayEventService.GetMainRewardDef() is not null);
        _Advice.Shown(!canAdd && claimable == 0 && !isCompleted).Says("Menu/BaseEvent/EventPanel/NoReward", tokenName);
        if (hadFocus && claimable > 0)
            ClaimRewardButton.Select();
    }

    protected override void Build(RectTransform body)
    {
        var stage = body.Box("stage").Stretch(new Insets(2 * Margin + SideWidth, HeaderHeight, 2 * Margin + SideWidth, FootHeight));
        _Aura = stage.Plate(Color.Clear).Sized(2200, 1400).With(aura => aura.Blend = Blend.Glow);
        _Rays = stage.Box("rays").Sized(1500).Add(new Sunburst { HasSparks = false });
        _Ship = _Icons.Picture(stage).Stretch(new Insets(0, 0, 0, 72));
        _ShipName = stage.Label("", TextStyle.Showpiece).Rimmed().At(Anchor.Bottom, 0, 12);
        _PaidOut = stage.Label("", TextStyle.Row).Rimmed().At(Anchor.Bottom, 0, -24).Shown(false);

        _Header = OwnHeader(body).Label("", TextStyle.ScreenTitle);
        var status = body.Row(24).At(Anchor.TopRight, Margin, 24).Sized(0, 56);
        _Countdown = new Countdown(status).CatchingPointer().WithHint("Menu/BaseEvent/EventPanel/Ends");
        _Tokens = status.Plate(Palette.Ink900.WithAlpha(0.86f), Contour.Round).Bordered(Palette.Line.WithAlpha(0.2f)).Sized(0, 44)
            .AsRow(padding: new Insets(20, 0)).Label("", TextStyle.Figure(20));

        var about = body.Panel().At(Anchor.TopLeft, Margin, HeaderHeight + 40).Sized(SideWidth, 0).AsColumn(16, 24);
        _About = about.Label("", TextStyle.PanelTitle).Says("Menu/BaseEvent/EventPanel/About");
        _Description = about.Paragraph("");
        _GetPoints = about.Paragraph("");
        FreeEventPointWidget = new FreeEventPointWidget(body, _Icons, _Service.ClaimFreeEventPoints)
            .At(Anchor.TopRight, Margin, HeaderHeight + 40).Sized(SideWidth, 0);

        var foot = body.Column(28, new Insets(0, 0, 0, 32), Align.End).Along(Anchor.Bottom, FootHeight, margin: Margin);
        EventProgressWidget = new EventProgressWidget(foot);
        var actions = foot.Row(12, along: Align.End).Sized(0, 64);
        _Advice = actions.Label("", TextStyle.Row, Palette.TextMid);
        AddEventProgressButton = actions.Button("", _Service.AddEventProgress, ButtonKind.Primary, "arrow_right", 64);
        ClaimRewardButton = actions.Button("", _Service.ClaimReward, ButtonKind.Primary, "gift", 64);
        ToShipButton = actions.Button("", _Service.ToMainRewardShip, ButtonKind.Primary, "fleet", 64)
            .Says("Menu/BaseEvent/EventPanel/ToShip");
    }

    protected override void OnShown() => Refresh(force: true);

    protected override void OnShownFrame() => _Rays.Seconds += FrameSeconds;

    void Dress(HolidayEventDef holiday)
    {
        _ShownEventId = holiday.Id;
        var tint = _HolidayEventService.GetPreviewColor(holiday.Id);
        _Aura.Color = tint.WithAlpha(0.4f);
        _Rays.Color = tint.WithAlpha(0.3f);
        EventProgressWidget.Setup(_HolidayEventService.GetRewardsDefs(holiday.Id), _ItemCardViewService);

        string? shipId = _HolidayEventService.GetMainRewardDef()?.ItemId;
        _Ship.Show(shipId, _HolidayEventService.GetRewardIds());
        _ShipName.Shown(shipId is not null);
        if (shipId is not null)
            _ShipName.Says(SharedStringKeys.GetItemNameKey(shipId));
    }
}
