using Quill.Signals;
using Quill.UI.Interpolators;
using Vantor.Interface;
using Zeph.Localization;
using Zeph.Signals;

namespace Zeph.UI.Helpers;

/// <summary>The button for skipping a lesson, folded away so that nobody presses it by accident.</summary>
public sealed class TutorialSkipWidget : Widget
{
    readonly CanvasGroup _CanvasGroup, _Folded;
    readonly UIInterpolatorDriver _InterpolatorDriver;

    public TutorialSkipWidget(IElement parent)
    {
        parent.Row(8).Named("Skip").Add(this);
        _CanvasGroup = this.Add(new CanvasGroup());
        var folded = this.Row();
        _InterpolatorDriver = UIFade.AddTo(folded, Motion.Toggle);
        _Folded = folded.Object.Require<CanvasGroup>();
        SkipButton = folded.Button("", OnSkipClick).Says("Tutorial/Skip");
        FoldButton = this.IconButton("more", () => ChangeState(!Opened)).WithHint("Tutorial/SkipOptions");
    }

    public Button FoldButton { get; }
    public Button SkipButton { get; }
    public bool Opened { get; private set; }

    public void ChangeState(bool opened)
    {
        Opened = opened;
        _Folded.BlocksPointer = opened;
        _InterpolatorDriver.Steer(opened);
    }

    public void SetVisibility(bool visible)
    {
        _CanvasGroup.Alpha = visible ? 1 : 0;
        _CanvasGroup.Interactable = _CanvasGroup.BlocksPointer = visible;
    }

    static void OnSkipClick() => ContainerHolder.Container.Require<SignalBus>().FireSignal(new SkipTutorialSignal());
}
