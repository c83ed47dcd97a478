using Quill.Settings;
using Quill.Toolbox;
using TamberLib;
using Zeph.Items;
using Zeph.Settings;
using Zeph.Toolbox;

namespace Zeph.UI;

/// <summary>Writes distances of the world in the unit that the player has chosen.</summary>
public sealed class DistanceService
{
    public const float KmToMileCoef = 0.6213712f;

    [Dependency] readonly ISettingsService _SettingsService = null!;
    [Dependency] readonly ILocalization _Localization = null!;

    public bool UsesMiles => _SettingsService.GetValue<bool>(SettingNames.UnitMeasurementMilli).Value;

    /// <summary>Changes whenever the format of distances changes.</summary>
    public (bool, string) Style => (UsesMiles, _Localization.CurrentLocale);

    /// <summary>In kilometres or miles.</summary>
    public float GetShownDistance(float distance) => distance.GetDistance() * (UsesMiles ? KmToMileCoef : 1);

    public string GetDistanceText(float distance, string format = "F2") =>
        _Localization.Format(UsesMiles ? "Units/Miles" : "Units/Kilometres", GetShownDistance(distance).ToString(format, App.Current.Interface.Numbers));

    /// <summary>Writes what is too short for kilometres or miles.</summary>
    public string GetLengthText(float metres) =>
        _Localization.Format(UsesMiles ? "Units/Feet" : "Units/Metres", GetShownLength(metres).ToSpacedString());

    /// <summary>In whole metres or feet.</summary>
    public int GetShownLength(float metres) => Maths.RoundToInt(metres * (UsesMiles ? ShownUnits.FeetPerMetre : 1));
}
