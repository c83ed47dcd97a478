using Quill.Signals;
using Quill.UI.Windows;
using TamberLib.Progress.BattlePass;
using TamberLib.Trade.Shop;
using Zeph.Shop;
using Zeph.UI.Windows;

namespace Zeph.Pass.Windows;

/// <summary>Sells the completion of one daily challenge. The result says whether it was bought.</summary>
[Window("SkipQuestWindow")]
public sealed class SkipQuestWindow : ZephWindowBase<bool, SkipQuestWindow.SetupData>
{
    const string PackId = BattlePassModule.SkipChallengeItemId;

    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    Text _Description = null!;
    PriceButton _Buy = null!;
    string _QuestId = "";

    public Button OkButton => _Buy.Button;

    protected override Button? EnterButton => OkButton;

    protected override void Build()
    {
        var frame = this.Window("", 640, CloseWindow);
        frame.Title.Says("Pass/SkipWindow/Title");
        _Description = frame.Body.Paragraph("", TextStyle.PanelTitle, Palette.TextHi);
        frame.Body.Paragraph("").Says("Pass/SkipWindow/Note");
        frame.Footer.Button("", CloseWindow, ButtonKind.Quiet).Says(Constants.SharedStringKeys.CancelText);
        _Buy = frame.Footer.PriceButton(Buy, height: 56, primary: true);
    }

    protected override void InitializeWindow(SetupData setup)
    {
        _QuestId = setup.QuestId;
        _Description.Value = setup.QuestDescription;
        _Buy.Setup(_ShopService.GetDescriptor(PackId).PriceDescriptor, _ShopService.EnoughCurrency(PackId));
        Listen<BattlePassChallengesCanceledSignal>(_ => CloseWindow());
    }

    void Buy()
    {
        if (!_Pass.CanSkipChallenge(_QuestId))
        {
            CloseWindow();
        }
        else if (!_ShopService.EnoughCurrency(PackId))
        {
            CloseWindow();
            _ShopService.ShowNotEnoughMoney(PackId);
        }
        else if (_ShopService.PurchaseItem(PackId, rewardWindow: false) == PurchaseResult.Success)
        {
            int price = _ShopService.GetDescriptor(PackId).PriceDescriptor.WholePrice;
            _SignalBus.FireSignal(new HardCurrencySignal(CurrencyCategory.SkipBattlePassChallenge, _QuestId, -price));
            _Pass.SkipChallenge(_QuestId);
            CloseWith(true);
        }
    }

    public sealed record SetupData(string QuestDescription, string QuestId);
}
