using TamberLib.Progress.HolidayEvents;
using Zeph.Models.Holidays;

namespace Zeph.Bundles;

/// <summary>What a holiday changes, in <c>content/HolidayEvents</c> under the name of its type.</summary>
[ContentKind]
public sealed class HolidayEventResources : DataAsset
{
    /// <summary>The path of the loading screen's picture, a shot of the gallery's scene "holiday".</summary>
    public string? LoadingScreen { get; init; }

    /// <summary>The port's weather meanwhile.</summary>
    public string? Weather { get; init; }

    /// <summary>What hangs and floats about the home port, if anything.</summary>
    public HarbourDecoration? Decoration { get; init; }

    /// <summary>Null without an event.</summary>
    public static HolidayEventResources? Of(HolidayEventDef? holiday) =>
        holiday is null ? null : Resources.Load<HolidayEventResources>($"HolidayEvents/{holiday.Type}");
}
