using Quill.Online.Backend;
using Quill.Services;
using Quill.UI.Windows;
using TamberLib.Backend;
using TamberLib.Commands;
using TamberLib.Localization;
using Vantor.Interface;
using VantorDI;
using Zeph.UI.Windows;

namespace Zeph.Social.Announcements;

/// <summary>
/// Opens the letters of whoever runs the server, in the player's language if they are written in it. Each waits until the one before it
/// has been read, so that what is attached is shown in between; the backend sends a letter again whose gift was not taken. What has not
/// been read when the player leaves the port opens at the return.
/// </summary>
public sealed class LetterService : ILoadableService, IUnloadableService
{
    [Dependency] readonly BackendMailingService _Mail = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly IWindowsService _Windows = null!;

    readonly Queue<LocalizedMessage> _Unread = [];
    LocalizedMessage? _Open;
    string? _WindowId;

    VantorSystemLanguage Language => _Localization.CurrentLocale switch
    {
        "zh_CN" => VantorSystemLanguage.ChineseSimplified,
        "zh_TW" => VantorSystemLanguage.ChineseTraditional,
        _ => Enum.TryParse(_Localization.CurrentLanguage.ToString(), out VantorSystemLanguage own) ? own : VantorSystemLanguage.English,
    };

    public void Load() => _Mail.Subscribe<LocalizedMessage>(Receive);

    public void Unload()
    {
        _Mail.Unsubscribe<LocalizedMessage>(Receive);
        if (_Open is not null)
            _Mail.Return(_Open);
        foreach (var letter in _Unread)
            _Mail.Return(letter);
        _Unread.Clear();
        _Windows.CloseWindow(_WindowId);
    }

    void Receive(LocalizedMessage letter)
    {
        _Unread.Enqueue(letter);
        if (_Open is null)
            OpenNext();
    }

    void OpenNext()
    {
        (_Open, _WindowId) = (null, null);
        while (_Open is null && _Unread.TryDequeue(out var letter))
        {
            _Open = Show(letter) ? letter : null;
            if (letter.Gift is not var (code, function, parameter))
                continue;
            SharedLogicCommand.PromoModule.UsePromo(code, function, parameter);
            letter.CustomRewards = null;
        }
    }

    /// <summary>False for one without a text.</summary>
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
        _WindowId = _Windows.ScheduleWindowOpening(typeof(DialogWindow), WindowsParameters.Default, setup, _ => OpenNext());
        return true;
    }
}
