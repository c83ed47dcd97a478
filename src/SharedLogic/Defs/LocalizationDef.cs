namespace TamberLib.Defs;

/// <summary>
/// One text in all languages, as a package from the backend brings it. The game's own texts stand in <c>content/Texts</c>.
/// </summary>
public sealed class LocalizationDef
{
    public string? Id;
    public string? en_US, ru_RU, fr_FR, it_IT, de_DE, es_ES, es_MX, ja_JP, ko_KR;
    public string? pt_PT, pt_BR, zh_CN, zh_TW, tr_TR, id_ID, hi_IN, ar_SA, th_TH;
}
