using Quill.Localization;
using TamberLib;
using Zeph.Settings.Views;

namespace Zeph.Settings;

/// <summary>Lists the available languages, each under its own name.</summary>
public sealed class LanguageSettingsController : IDisposable
{
    readonly ILocalization _Localization;
    readonly StringRadioGroupView _View;

    public LanguageSettingsController(ILocalization localization, LocalizationSettings settings, StringRadioGroupView view)
    {
        _Localization = localization;
        _View = view;
        string[] locales = [.. settings.AvailableLanguage.Select(LocalizationService.GetLanguageName)];
        view.SetAvailableVariants(locales);
        view.SetTitles([.. settings.AvailableLanguage.Select(language => settings.OwnNames[language])]);
        view.SetValue(localization.CurrentLocale);
        view.OnChoose += OnChoose;
    }

    public void Dispose() => _View.OnChoose -= OnChoose;

    void OnChoose(string locale) => _Localization.CurrentLocale = locale;
}
