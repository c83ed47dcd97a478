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
/// Opens the letters of whoever runs the server, in the player's language if they are written in it, and takes in what is attached.
/// </summary>
public sealed class LetterService : ILoadableService, IUnloadableService
{
    [Dependency] readonly BackendMailingService _Mail = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly IWindowsService _Windows = null!;

    VantorSystemLanguage Language => _Localization.CurrentLocale switch
    {
        "zh_CN" => VantorSystemLanguage.ChineseSimplified,
        "zh_TW" => VantorSystemLanguage.ChineseTraditional,
        _ => Enum.TryParse(_Localization.CurrentLanguage.ToString(), out VantorSystemLanguage own) ? own : VantorSystemLanguage.English,
    };

    public void Load() => _Mail.Subscribe<LocalizedMessage>(Show);

    public void Unload() => _Mail.Unsubscribe<LocalizedMessage>(Show);

    void Show(LocalizedMessage letter)
    {
        if (letter.Gift is var (code, function, parameter))
            SharedLogicCommand.PromoModule.UsePromo(code, function, parameter);

        var texts = letter.Message ?? [];
        var text = Array.Find(texts, each => each.Locale == Language)
            ?? Array.Find(texts, each => each.Locale == VantorSystemLanguage.English)
            ?? texts.FirstOrDefault();
        if (text is null)
            return;

        string title = string.IsNullOrEmpty(text.Title) ? _Localization.Get("ChangeLog/Title") : Markup.Escape(text.Title);
        var setup = new DialogWindow.SetupData(title, Markup.Escape(text.Text ?? ""), ShowCancel: false);
        _Windows.ScheduleWindowOpening(typeof(DialogWindow), WindowsParameters.Default, setup);
    }
}
