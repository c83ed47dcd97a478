namespace Zeph.Lifecycle;

/// <summary>Where satellites keep station.</summary>
[NotBuilt, ContentKind]
public sealed class SatelliteZoneConfig : DataAsset;
