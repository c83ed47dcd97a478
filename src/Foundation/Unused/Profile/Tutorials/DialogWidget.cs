using System.Collections;
using Quill.Localization;
using Quill.Toolbox;
using Quill.UI.Interpolators;
using Vantor.Interface;
using Zeph.Localization;

namespace Zeph.Profile.Tutorials;

/// <summary>One statement of a dialog: who speaks, and the words as they are typed. It runs in real time.</summary>
[UnusedByGame]
public sealed class DialogWidget : Widget
{
    public const float SymbolAnimationDelay = 0.035f;

    readonly DialogAvatarConfig _DialogAvatarConfig;
    readonly UIInterpolatorDriver _Fade;
    readonly Shape _Portrait;
    readonly Icon _Avatar;
    readonly Text _AvatarName;
    Routine? _CurrentShowTask;

    public DialogWidget(IElement parent, DialogAvatarConfig avatars)
    {
        parent.Panel().AsRow(24, 24, across: Align.Start).Add(this);
        _DialogAvatarConfig = avatars;
        _Fade = UIFade.AddTo(this, Motion.PanelIn);
        _Portrait = this.Plate(Palette.Ink600, Contour.Card).Sized(96);
        _Avatar = _Portrait.Icon("profile", 56);
        var words = this.Column(4).Grow();
        _AvatarName = words.Label("", TextStyle.PanelTitle, Palette.Signal);
        Statement = words.Paragraph("", new TextStyle(20), Palette.TextHi);
    }

    public Text Statement { get; }
    public bool ShowAnimationComplete { get; private set; }
    public bool Hidden => _Fade is { TargetFraction: 0, CurrentFraction: 0 };
    public bool Visible => _Fade is { TargetFraction: 1, CurrentFraction: 1 };

    /// <summary>The statement of an unknown character is shown without portrait and name.</summary>
    public void ShowStatement(DialogStatement statement)
    {
        var avatar = _DialogAvatarConfig.GetAvatar(statement.Avatar);
        _Portrait.Shown(avatar is not null);
        _AvatarName.Shown(avatar is not null);
        if (avatar is not null)
        {
            _Avatar.IconName = avatar.Icon;
            _AvatarName.Says(avatar.AvatarLocalizationKey);
        }

        Statement.Value = LocalizedString.GetValue(statement.StatementLocalizationKey);
        _Fade.SetTargetFraction(1);
        this.StartFiberSafe(Type(), ref _CurrentShowTask);
    }

    public void HideStatement()
    {
        this.StopFiberSafe(ref _CurrentShowTask);
        ShowAnimationComplete = false;
        _Fade.SetTargetFraction(0);
    }

    /// <summary>
    /// Reveals the letters one by one. The whole text is laid out from the start, so no tag is cut in half and no word jumps to another
    /// line.
    /// </summary>
    IEnumerator Type()
    {
        ShowAnimationComplete = false;
        Statement.VisibleLetters = 0;
        yield return Wait.Until(() => Visible);
        double start = App.Clock.RealTime;
        for (int letters = Markup.Strip(Statement.Value).Length; Statement.VisibleLetters < letters;)
        {
            Statement.VisibleLetters = 1 + (int)((App.Clock.RealTime - start) / SymbolAnimationDelay);
            yield return Wait.NextFrame;
        }

        ShowAnimationComplete = true;
    }
}
