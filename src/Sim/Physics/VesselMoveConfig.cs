namespace Zeph.Physics;

/// <summary>How vessels answer to engine and rudder.</summary>
[NotBuilt, ContentKind]
public sealed class VesselMoveConfig : DataAsset;
