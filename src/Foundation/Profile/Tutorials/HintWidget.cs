using Quill.Localization;
using Vantor.Interface;
using Zeph.UI;
using Zeph.UI.Parts;

namespace Zeph.Profile.Tutorials;

/// <summary>The panel of a hint. It fades in real time and lets the pointer through; unseen, its canvas sleeps.</summary>
public abstract class HintWidget : Widget
{
    const float Travel = 16;

    CanvasGroup _CanvasWrapper = null!;
    RectPositionData _Position;
    float _Shown;
    bool _IsWanted;
    (bool ForGamepad, string Locale, string Keys) _Wording;

    public bool Hidden => !_IsWanted && _Shown == 0;
    public bool Visible => _IsWanted && _Shown == 1;
    public bool PrintFinished { get; protected set; }

    /// <summary>That of its canvas; above all windows unless it is changed.</summary>
    public int Order { set => Screen.Require<Canvas>().Order = value; }

    /// <summary>Where it stands when a hint names no place.</summary>
    protected abstract RectPositionData StartPos { get; }

    SceneObject Screen => Object.Parent!;
    (bool, string, string) Wording => (App.Input.UsesGamepad, LocalizationService.Current.CurrentLocale, App.Input.Letters);

    public void ShowHint(TextHintConfig hint, RectPositionData? position)
    {
        _Position = position ?? StartPos;
        _IsWanted = true;
        _Wording = Wording;
        PrintFinished = false;
        Screen.Active = true;
        Place();
        SetupPrintText(hint);
    }

    public virtual void HideStatement()
    {
        _IsWanted = false;
        PrintFinished = true;
    }

    /// <summary>A plate on a sleeping canvas of its own, with this widget on it.</summary>
    protected static T OnPanel<T>(T widget, string name) where T : HintWidget
    {
        var screen = Ui.Screen(name, ScreenOrder.Hints).Shown(false);
        screen.TakesPointer = false;
        screen.Panel(0.92f).Add(widget);
        widget._CanvasWrapper = widget.Add(new CanvasGroup { Alpha = 0, BlocksPointer = false });
        return widget;
    }

    protected abstract void SetupPrintText(TextHintConfig hint);

    /// <summary>The player has changed between keys and gamepad or to another language, or a key turns out to have another name.</summary>
    protected abstract void Reword();

    protected override void OnFrame()
    {
        if (_IsWanted && _Wording != Wording)
        {
            _Wording = Wording;
            Reword();
        }

        if (Visible)
            return;
        _Shown = Maths.Clamp01(_Shown + FrameSeconds / (_IsWanted ? Motion.PanelIn : -Motion.PanelOut));
        Place();
        Screen.Active = !Hidden;
    }

    // The panel's own point is the one that it is anchored by, so that its offset runs from edge to edge whatever its size.
    void Place()
    {
        float eased = Motion.EaseOut(_Shown);
        _CanvasWrapper.Alpha = eased;
        RectTransform.Pivot = _Position.AnchorMin;
        RectTransform.SetAnchoredPosition(_Position);
        RectTransform.AnchoredPosition -= new Vector2(0, Travel * (1 - eased));
    }
}
