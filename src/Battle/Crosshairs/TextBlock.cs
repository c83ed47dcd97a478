using Quill.Localization;
using Zeph.Hud.Widgets;

namespace Zeph.Crosshairs;

/// <summary>A name with its kind below, which fade in, stay for a moment and fade out. What is still showing makes way first.</summary>
public sealed class TextBlock : Widget
{
    const float ShowSeconds = 1.2f, FadeSeconds = 0.2f;

    /// <summary>The opacity below which the texts can be changed unnoticed.</summary>
    const float ActivationThreshold = 0.22f;

    readonly CanvasGroup _Group;
    readonly Text _Name, _Kind;
    (string Name, string? KindKey)? _Next;
    float _SecondsLeft;

    public TextBlock(IElement parent)
    {
        parent.Box("weapon name").Add(this);
        _Group = this.Add(new CanvasGroup { Alpha = 0 });
        _Name = this.SeaLabel("", TextStyle.PanelTitle);
        _Kind = this.SeaLabel("", TextStyle.Label).At(Anchor.Center, 0, -25);
    }

    public void ShowText(string name, string? kindKey)
    {
        _Next = (name, kindKey);
        _SecondsLeft = 0;
    }

    public void Advance(float seconds)
    {
        if (_Next is var (name, kindKey) && _Group.Alpha < ActivationThreshold)
        {
            var texts = LocalizationService.Current;
            _Name.Literal = name;
            _Kind.Literal = kindKey is not null && texts.Has(kindKey) ? texts.Get(kindKey) : "";
            _SecondsLeft = FadeSeconds + ShowSeconds;
            _Next = null;
        }

        _SecondsLeft -= seconds;
        _Group.Alpha = Maths.MoveTowards(_Group.Alpha, _SecondsLeft > 0 ? 1 : 0, seconds / FadeSeconds);
        this.Shown(_Group.Alpha > 0);
    }
}
