using Quill.Localization;
using TamberLib.Progress.HolidayEvents;
using Vantor.Interface;
using Zeph.Bundles;
using Zeph.Localization;
using Zeph.Rendering.Previews;
using Zeph.UI;

namespace Zeph.Tests.Events;

public sealed class HolidayContentTests
{
    [Fact]
    [Trait("Checks", "content")]
    public void Every_type_of_holiday_has_all_that_its_screens_show() =>
        Findings.AssertNone([.. Enum.GetValues<HolidayType>().SelectMany(FaultsOf)]);

    static IEnumerable<string> FaultsOf(HolidayType type)
    {
        string token = new HolidayEventDef { Type = type }.TokenLook, icon = GameIcons.OfItem(token);
        (string File, string Key)[] texts =
        [
            ("Progress", Constants.MenuStringKeys.GetPreviewEventName(type)),
            ("Progress", Constants.MenuStringKeys.GetEventPanelHeader(type)),
            ("Events", Constants.SharedStringKeys.GetItemNameKey(token)),
        ];
        foreach (var (file, key) in texts)
        {
            string path = $"{TextTable.FolderOf(LocalizationService.English)}/{file}";
            if (!ContentFiles.Shipped.Read<TextTable>(path).Texts.ContainsKey(key))
                yield return Findings.MissingText(path + ContentFiles.DataEnding, key);
        }

        if (!Icons.Has(icon))
            yield return $"content/Interface/Icons.json: there is no icon '{icon}' for the tokens of {type}";
        if (Palette.OfGood(icon) is null)
            yield return $"content/Interface/Style.json: goods: there is no colour for '{icon}', the tokens of {type}";

        if (!ContentFiles.Shipped.Read<ValuableLooks>("Config/ValuableLooks").Looks.ContainsKey(token))
            yield return $"content/Config/ValuableLooks.json: there is no look of '{token}'; raise PreviewConfig.json's version too";

        string look = $"HolidayEvents/{type}{ContentFiles.DataEnding}";
        if (ContentFiles.Shipped.Find(look) is null)
            yield return $"content/{look} is missing: it names the loading screen's picture, the weather and the decoration";
        else if (ContentFiles.Shipped.Read<HolidayEventResources>($"HolidayEvents/{type}") is not { LoadingScreen: not null, Weather: not null })
            yield return $"content/{look}: it needs a loadingScreen and a weather";
    }
}
