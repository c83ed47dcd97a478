using TamberLib;

namespace Quill.Localization;

/// <summary>A text that is looked up again only when the language has changed. This also works for arguments of other texts.</summary>
public sealed class LocalizedString(string key)
{
    readonly ILocalization _Localization = LocalizationService.Current;
    string? _CachedLocale;
    string _CachedValue = "";

    public string Key => key;

    public string Value
    {
        get
        {
            if (_CachedLocale != _Localization.CurrentLocale)
            {
                _CachedValue = _Localization.Get(key);
                _CachedLocale = _Localization.CurrentLocale;
            }

            return _CachedValue;
        }
    }

    public static string GetValue(string key) => LocalizationService.Current.Get(key);

    public override string ToString() => Value;
}
