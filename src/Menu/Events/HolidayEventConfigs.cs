namespace Zeph.Events;

/// <summary>What each holiday event looks like.</summary>
[NotBuilt, ContentKind]
public sealed class HolidayEventConfigs : DataAsset;
