using Quill.Signals;
using Quill.UI.Windows;
using Vantor.Interface;
using Zeph.Localization;
using Zeph.Signals;
using Zeph.UI.Windows;

namespace Zeph.Bundles;

/// <summary>The content of both download windows: the number of the bundle, a bar, and the megabytes.</summary>
sealed class DownloadProgressBar
{
    /// <summary>For a smaller download the numbers would only show zeros.</summary>
    const float MinMegabytes = 0.1f;

    readonly Text _CountText, _LoadCountText;
    readonly Bar _Progress;

    public DownloadProgressBar(IElement parent, Action? close)
    {
        var window = parent.Window("", close: close);
        window.Title.Says("Download/Title");
        window.Footer.Shown(false);
        window.Body.Paragraph("").Says("Download/Reason");
        _Progress = window.Body.Bar(Palette.Info);
        var figures = window.Body.Row();
        _CountText = figures.Label("", TextStyle.Figure(16));
        figures.Spacer();
        _LoadCountText = figures.Label("", TextStyle.Figure(16), Palette.TextMid);
    }

    public void Show(AssetBundleCacheTask task, int number, int count)
    {
        _CountText.Value = $"{number}/{count}";
        _Progress.Value = task.Progress01;
        _LoadCountText.Shown(task.Size >= MinMegabytes).Says("Download/Megabytes", task.Size * task.Progress01, task.Size);
    }
}

/// <summary>The progress of the bundles that the game needs. Their loader closes the window.</summary>
[Window("NecessaryAssetDownloadScreenWindow")]
public sealed class NecessaryAssetDownloadScreenWindow : WindowBase<bool, LoadAssetsController>
{
    [Dependency] readonly SignalBus _SignalBus = null!;

    DownloadProgressBar _Face = null!;
    LoadAssetsController? _Controller;

    protected override void Build() => _Face = new DownloadProgressBar(this, close: null);

    protected override void InitializeWindow(LoadAssetsController controller)
    {
        _Controller = controller;
        _SignalBus.FireSignal(new AnalyticsBundleDownloadWindowOpenedSignal());
    }

    protected override void OnFrame()
    {
        if (_Controller is { CurrentOperation: { } task })
            _Face.Show(task, Math.Min(_Controller.LoadedCount + 1, _Controller.TargetCount), _Controller.TargetCount);
    }

    protected override void OnWindowClose() => _SignalBus.FireSignal(new AnalyticsBundleDownloadWindowClosedSignal());
}

/// <summary>The progress of one bundle that the player has requested. The result says whether the bundle is there.</summary>
[Window("CommonAssetDownloadScreenWindow")]
public sealed class CommonAssetDownloadScreenWindow : ZephWindowBase<bool, AssetBundleCacheTask>
{
    DownloadProgressBar _Face = null!;
    AssetBundleCacheTask? _CacheTask;

    protected override void Build() => _Face = new DownloadProgressBar(this, CloseWindow);

    protected override void InitializeWindow(AssetBundleCacheTask task) => _CacheTask = task;

    protected override void OnFrame()
    {
        if (_CacheTask is not { } task)
            return;
        _Face.Show(task, number: 1, count: 1);
        if (!task.Finished)
            return;
        _CacheTask = null;
        CloseWith(!task.Failed);
    }
}
