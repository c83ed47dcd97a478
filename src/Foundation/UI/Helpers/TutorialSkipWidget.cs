using Quill.Signals;
using Quill.UI.Interpolators;
using Vantor.Interface;
using Zeph.Localization;
using Zeph.Signals;

namespace Zeph.UI.Helpers;

/// <summary>The button for skipping a lesson, folded away so that nobody presses it by accident.</summary>
public sealed class TutorialSkipWidget : Widget
{
    CanvasGroup _CanvasGroup = null!, _Folded = null!;
    UIInterpolatorDriver _InterpolatorDriver = null!;

    public Button FoldButton { get; private set; } = null!;
    public Button SkipButton { get; private set; } = null!;
    public bool Opened { get; private set; }

    public static TutorialSkipWidget Build(IElement parent)
    {
        var widget = parent.Row(8).Named("Skip").Add(new TutorialSkipWidget());
        widget._CanvasGroup = widget.Add(new CanvasGroup());
        var folded = widget.Row();
        widget._InterpolatorDriver = UIFade.AddTo(folded, Motion.Toggle);
        widget._Folded = folded.Object.Require<CanvasGroup>();
        widget.SkipButton = folded.Button("", OnSkipClick).Says("Tutorial/Skip");
        widget.FoldButton = widget.IconButton("more", () => widget.ChangeState(!widget.Opened)).WithHint("Tutorial/SkipOptions");
        return widget;
    }

    public void ChangeState(bool opened)
    {
        Opened = _Folded.BlocksPointer = opened;
        _InterpolatorDriver.Steer(opened);
    }

    public void SetVisibility(bool visible)
    {
        _CanvasGroup.Alpha = visible ? 1 : 0;
        _CanvasGroup.Interactable = _CanvasGroup.BlocksPointer = visible;
    }

    static void OnSkipClick() => ContainerHolder.Container.Require<SignalBus>().FireSignal(new SkipTutorialSignal());
}
