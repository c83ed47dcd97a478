using Quill.Composition;
using Quill.Online.Backend;
using Quill.Services;
using Quill.Toolbox;
using Quill.UI.Windows;
using TamberLib;
using TamberLib.Remote.Backend;
using TamberLib.State.Commands;
using Zeph.Online;
using Zeph.Online.Matchmaking;
using Zeph.Shell.Port;
using Zeph.UI.Windows;

namespace Zeph.Social.Announcements;

/// <summary>
/// Shows the letters of the server's operators, in the player's language if it is available. Each letter waits until the home screen is
/// free, so that it does not interrupt the player, and its gift is shown before the next letter. Only its button marks a letter as read:
/// until then it comes again, even after a restart.
/// </summary>
public sealed class LetterService : ILoadableService, IUnloadableService
{
    [Dependency] readonly BackendMailingService _Mail = null!;
    [Dependency] readonly UnreadLetters _UnreadLetters = null!;
    [Dependency] readonly OnlineSession _Session = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    string? _WindowId;

    VantorSystemLanguage Language => _Localization.CurrentLocale switch
    {
        "zh_CN" => VantorSystemLanguage.ChineseSimplified,
        "zh_TW" => VantorSystemLanguage.ChineseTraditional,
        _ => Enum.TryParse(_Localization.CurrentLanguage.ToString(), out VantorSystemLanguage own) ? own : VantorSystemLanguage.English,
    };

    bool IsHomeScreenFree => _UIPanelService is { ShortcutsLocked: false } && _UIPanelService.IsCurrentState<PortUIState>()
        && !_CompositionRoot.SwitchInProgress && !_UIWindowsService.AnyWindow && !App.Current.Input.IsTyping && !LastMatch.WasCutOff;

    /// <summary>While its button leads back to a battle, the home screen must show that.</summary>
    KeptMatch LastMatch => field ??= new KeptMatch(_Session.Server);

    public void Load()
    {
        _Mail.Subscribe<LocalizedMessage>(_UnreadLetters.Add);
        _VantorEventProvider.OnUpdate += OpenNext;
    }

    public void Unload()
    {
        _VantorEventProvider.OnUpdate -= OpenNext;
        _Mail.Unsubscribe<LocalizedMessage>(_UnreadLetters.Add);
        _UIWindowsService.CloseWindow(_WindowId);
    }

    void OpenNext()
    {
        if (_WindowId is not null || _UnreadLetters.First is not { } letter || !IsHomeScreenFree)
            return;
        if (!Show(letter))
            _UnreadLetters.Remove(letter);
        if (letter.Gift is not var (code, function, parameter))
            return;
        SharedLogicCommand.PromoModule.UsePromo(code, function, parameter);
        letter.CustomRewards = null;
        _UnreadLetters.Save();
    }

    /// <summary>Returns false for a letter without a text.</summary>
    bool Show(LocalizedMessage letter)
    {
        var texts = letter.Message ?? [];
        var text = Array.Find(texts, each => each.Locale == Language)
            ?? Array.Find(texts, each => each.Locale == VantorSystemLanguage.English)
            ?? texts.FirstOrDefault();
        if (text is null)
            return false;

        string title = string.IsNullOrEmpty(text.Title) ? _Localization.Get("ChangeLog/Title") : Markup.Escape(text.Title);
        var setup = new DialogWindow.SetupData(title, Markup.Escape(text.Text ?? ""), ShowCancel: false);
        var parameters =
            WindowsParameters.Default with { BackButtonSupported = false, BackgroundButtonSupported = false, OpensUnasked = true };
        _WindowId = _UIWindowsService.ScheduleWindowOpening<DialogWindow, DialogWindow.WindowResult, DialogWindow.SetupData>(
            parameters, setup, result => OnClosed(letter, result));
        return true;
    }

    void OnClosed(LocalizedMessage letter, DialogWindow.WindowResult result)
    {
        _WindowId = null;
        if (result == DialogWindow.WindowResult.Ok)
            _UnreadLetters.Remove(letter);
    }
}
