using TamberLib.Progress.HolidayEvents;
using Zeph.Models.Holidays;

namespace Zeph.Bundles;

/// <summary>The changes for a holiday, in <c>content/HolidayEvents</c> under the name of its type.</summary>
[ContentKind]
public sealed class HolidayEventResources : DataAsset
{
    /// <summary>The path of the loading screen's picture, a shot of the gallery's scene "holiday".</summary>
    public string? LoadingScreen { get; init; }

    /// <summary>The port's weather during the holiday.</summary>
    public string? Weather { get; init; }

    /// <summary>The decorations that hang and float in the home port, if any.</summary>
    public HarbourDecoration? Decoration { get; init; }

    /// <summary>Null without an event.</summary>
    public static HolidayEventResources? Of(HolidayEventDef? holiday) =>
        holiday is null ? null : Resources.Load<HolidayEventResources>($"HolidayEvents/{holiday.Type}");
}
