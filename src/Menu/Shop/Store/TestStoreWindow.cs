using Quill.UI.Windows;
using TamberLib.Trade.Shop;
using Vantor.Devices;
using Zeph.UI.Windows;

namespace Zeph.Shop;

/// <summary>The test store's dialog. Its result is what the store should do, or null if the player has cancelled.</summary>
[Window("TestStoreWindow")]
public sealed class TestStoreWindow : ZephWindowBase<TestStoreAnswer?, StoreProduct>
{
    const float Width = 800;

    static readonly TestStoreAnswer[] _Answers = Enum.GetValues<TestStoreAnswer>();

    [Dependency] readonly IAPShopDataService _IAPShopDataService = null!;
    [Dependency] readonly IAPMapService _IAPMapService = null!;
    [Dependency] readonly ShopModule _ShopModule = null!;

    Text _Product = null!, _Price = null!, _Explanation = null!;
    Button _Buy = null!;
    TestStoreAnswer _Answer;

    protected override bool CloseWhenSwitchUIPanel => false;

    protected override Button EnterButton => _Buy;

    protected override void Build()
    {
        var frame = this.Window("", Width, CloseWindow);
        frame.Title.Says("Store/Test/Title");

        var notice = frame.Body.Plate(Palette.Good.WithAlpha(0.12f), Metrics.ButtonCorner).Bordered(Palette.Good.WithAlpha(0.5f))
            .AsRow(16, padding: 16);
        notice.Icon("info", 32, Palette.Good);
        var words = notice.Column(4).Grow();
        words.Label("", TextStyle.PanelTitle).Says("Store/Test/NoMoney");
        words.Paragraph("").Says("Store/Test/Text");

        var goods = frame.Body.Row(16).Sized(0, 56);
        _Product = goods.Label("", TextStyle.Figure(24)).Shortened().Grow();
        _Price = goods.Label("", TextStyle.Figure(24), Palette.PaidHi);
        frame.Body.Divider();

        frame.Body.Label("", color: Palette.TextMid).Says("Store/Test/Answer");
        frame.Body.SegmentsOf([.. _Answers.Select(answer => $"Store/Test/{answer}")], index => Choose(_Answers[index]));
        _Explanation = frame.Body.Paragraph("");

        frame.Footer.Button("", CloseWindow, ButtonKind.Quiet).Says(Constants.SharedStringKeys.CancelText);
        _Buy = frame.Footer.Button("", () => CloseWith(_Answer), ButtonKind.Paid).Says("Store/Test/Buy");
    }

    protected override void InitializeWindow(StoreProduct product)
    {
        if (_ShopModule.NameKeyOf(_IAPMapService.FindPack(product.Id) ?? "") is { } nameKey)
            _Product.Says(nameKey);
        else
            _Product.Value = product.Id;
        _Price.Value = _IAPShopDataService.PriceOf(product.Id).PriceText;
        Choose(TestStoreAnswer.Deliver);
        _Buy.Select();
    }

    void Choose(TestStoreAnswer answer)
    {
        _Answer = answer;
        _Explanation.Says($"Store/Test/{answer}/Text", TestStore.SlowSeconds);
    }
}
