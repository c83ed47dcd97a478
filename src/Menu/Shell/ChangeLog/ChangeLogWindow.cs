using Quill.UI.Windows;
using Vantor.Devices;
using Zeph.UI.Windows;

namespace Zeph.Shell.ChangeLog;

/// <summary>Fills the column that it is on with what a data file describes.</summary>
public sealed class DynamicPanel : Widget
{
    readonly List<IElement> _Items = [];

    /// <summary>Adds the items below the existing ones.</summary>
    public void Build(DynamicPanelData data) => _Items.AddRange(data.ItemsData.Select(item => item.Create(this)));

    public void Clear()
    {
        _Items.ForEach(item => item.Shown(false).RectTransform.Object.Destroy());
        _Items.Clear();
    }
}

/// <summary>What is new in this version.</summary>
[Window("ChangeLogWindow")]
public sealed class ChangeLogWindow : ZephWindowBase<bool, object?>
{
    const float ListHeight = 360;

    [Dependency] readonly ChangeLogWindowConfig _ChangeLogWindowConfig = null!;

    DynamicPanel _DynamicPanel = null!;
    Button _OkButton = null!;

    protected override bool CloseWhenSwitchUIPanel => false;
    protected override Button EnterButton => _OkButton;

    protected override void Build()
    {
        var window = this.Window("", 800, CloseWindow);
        window.Title.Says("ChangeLog/Title");
        _DynamicPanel = window.Body.Scroll().Sized(0, ListHeight).Content.AsColumn(8, new Insets(0, 8, 20, 8)).Add(new DynamicPanel());
        window.Footer.Label("", TextStyle.Body, Palette.TextLow).Says("Loading/Version", Device.AppVersion).Grow();
        _OkButton = window.Footer.Button("", CloseWindow, ButtonKind.Primary).Says(Constants.SharedStringKeys.CloseText);
    }

    protected override void InitializeWindow(object? setupData)
    {
        Result = true;
        _DynamicPanel.Clear();
        _DynamicPanel.Build(_ChangeLogWindowConfig.GetItemsData());
    }
}
