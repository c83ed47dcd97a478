namespace Zeph.Events.Holidays;

/// <summary>The colours of the palette under "menu/holiday_event/preview".</summary>
public enum PreviewColorId { Red, Green, Violet, Orange }

/// <param name="EventName">The id of one event, or that of a holiday for all of its years.</param>
public sealed record HolidayEventConfig(string EventName = "", PreviewColorId PreviewColorId = PreviewColorId.Red);

/// <summary>What each holiday event looks like.</summary>
[ContentKind]
public sealed class HolidayEventConfigs : DataAsset
{
    public List<HolidayEventConfig> Events { get; init; } = [];
    public HolidayEventConfig DefaultConfig { get; init; } = new();
}
